// Sliders, switches and scrollbars: what they look like and whom they tell.

#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/World/CustomMeshGeneration/Scrollbar.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/CustomMeshGeneration/Toggle.h"
#include "Tests/Engine/Core/TestScene.h"

// Adds a slider, switch or scrollbar to an empty object, sets values and compares the sizes and
// places of the parts it creates with worked-out numbers. The parts are child objects found by
// their path, so their names belong to what is tested. Callbacks write into local variables, which
// shows what a listener hears and how often.
class InterfaceWidgetsTest : public EngineTest
{
protected:
    InterfaceWidgetsTest()
    {
        widget = SceneObject::Create("Widget");
        Sprite* picture = Sprite::FromTexture(new Texture(Image(30, 30)));
        look = { .backgroundSprite = picture, .foregroundSprite = picture, .thumbSprite = picture, .thumbIcon = picture };
    }
    // The path must lead to an existing child with a StretchBox, as the result is used unchecked.
    const StretchBox* Box(const char* path) const { return widget->Find(path)->Get<StretchBox>(); }
    Vector3 PlaceOf(const char* path) const { return widget->Find(path)->transform()->localPosition(); }

    SceneObject* widget;
    Slider::Look look;
};

TEST_F(InterfaceWidgetsTest, SlidersFillUpToTheirThumb)
{
    // No value in the table is -1, so a listener that is never called is noticed.
    float heard = -1;
    auto* slider = widget->Add<Slider>();
    slider->Init({}, { 4, 0.5f }, 100, 0.1f, look, 1, 0, 1, 0.5f, nullptr, [&](float value) { heard = value; });
    struct
    {
        // The thumb runs evenly from 0.5 to 3.6, so at one half it is at (0.5 + 3.6) / 2 = 2.05.
        // The filling takes its share of the width of 4, but at 0 it keeps 0.6 and doesn't vanish.
        // 7 is clamped to 1, and listeners hear the 1.
        float set, value, filling, thumb;
    } cases[] = { { 0, 0, 0.6f, 0.5f }, { 0.5f, 0.5f, 2, 2.05f }, { 1, 1, 4, 3.6f }, { 7, 1, 4, 3.6f } };
    for (const auto& c : cases)
    {
        slider->SetValue(c.set);
        EXPECT_EQ(slider->GetValue(), c.value);
        EXPECT_EQ(heard, c.value);
        EXPECT_FLOAT_EQ(Box("StretchBox/Filling")->width(), c.filling) << c.set;
        EXPECT_FLOAT_EQ(PlaceOf("StretchBox/ThumbContainer").x, c.thumb) << c.set;
        // The part that can be grabbed has to move along with the part that is seen.
        EXPECT_NEAR(slider->GetThumbColliderBounds().center.x, c.thumb, 0.001f) << c.set;
    }
}

TEST_F(InterfaceWidgetsTest, SwitchesMoveTheirThumb)
{
    std::vector<bool> heard;
    auto* toggle = widget->Add<Toggle>();
    toggle->Init({}, { 2, 0.5f }, 100, 0.1f, look, true, nullptr, [&](bool value) { heard.push_back(value); });
    EXPECT_FLOAT_EQ(Box("StretchBox/Filling")->width(), 2);
    EXPECT_FLOAT_EQ(PlaceOf("StretchBox/Thumb").x, 2 - 0.95f * 1.2f);
    toggle->SetValue(false);
    // Switched off, the filling keeps a width of 0.2.
    EXPECT_FLOAT_EQ(Box("StretchBox/Filling")->width(), 0.2f);
    EXPECT_FLOAT_EQ(PlaceOf("StretchBox/Thumb").x, -0.012f);
    // Init already reports the starting value; SetValue then reports the change.
    EXPECT_EQ(heard, (std::vector<bool>{ true, false }));

    // The switch can no longer be clicked, and its thumb is made transparent but still exists.
    toggle->UpdateButtonToggle(false);
    EXPECT_FALSE(widget->Get<BoxCollider>()->enabled());
    EXPECT_EQ(Box("StretchBox/Thumb")->GetColor().a, 0);
}

TEST_F(InterfaceWidgetsTest, ScrollbarsShowHowMuchIsSeen)
{
    // The bar is 2 high. Of a content of 8 it shows a quarter, so the thumb is 2 * 2 / 8 = 0.5.
    // For 40 that would be 0.1, which is raised to 0.3; for 1 it would be 4, which is cut to the
    // full 2.
    const std::pair<float, float> cases[] = { { 8, 0.5f }, { 40, 0.3f }, { 1, 2 } };        // length of the content, of the thumb
    for (const auto& [length, thumb] : cases)
    {
        widget = SceneObject::Create("Widget");
        int told = 0;
        auto* bar = widget->Add<Scrollbar>();
        bar->Init({ 0.3f, 2 }, length, 100, 0.05f, look.backgroundSprite, {}, look.thumbSprite, {}, nullptr, [&](float) { ++told; });
        EXPECT_FLOAT_EQ(bar->GetThumbSize(), thumb);
        // Value 0 is at the top: the thumb's lower end starts at 2 - thumb and sinks to 0. A thumb
        // as long as the bar has no way to go, so it stays at 0.
        EXPECT_FLOAT_EQ(PlaceOf("StretchBox/Thumb").y, 2 - thumb);
        bar->SetValue(2, false);
        EXPECT_EQ(bar->GetValue(), 1);
        bar->SetValue(0.5f, true);
        EXPECT_EQ(told, 2);
        EXPECT_FLOAT_EQ(PlaceOf("StretchBox/Thumb").y, (2 - thumb) / 2);
    }
}
