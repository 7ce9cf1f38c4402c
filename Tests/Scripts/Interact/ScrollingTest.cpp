/*
 * Scrolls a list behind a window by finger, scrollbar, mouse wheel and a button lying on the list,
 * and measures how far the list has moved up from its place at y = 200. The fixture ties the parts
 * into a circle: the area moves the list and reports to the bar, and the bar's callback forces the
 * area's position. A scroll of 0 is the start of the list and 1 its end. Scroll positions carry
 * over from one drag to the next within a test, so later expected values build on earlier ones.
 */
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/Texture.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollableButton.h"
#include "Scripts/World/CustomMeshGeneration/Scrollbar.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
// A window one unit high in the middle of the screen, before a list that is one unit longer; 360 pixels are a unit.
class ScrollingTest : public TouchTest
{
protected:
    ScrollingTest()
    {
        window = Panel({ 0, 0 }, { 1, 1, 0 });
        list = SceneObject::Create("List");
        list->transform()->setPosition({ 0, 200, 0 });

        area = window->object()->Add<ScrollAreaModule>();
        Sprite* box = Sprite::FromTexture(new Texture(Image(9, 9)));
        SceneObject* bar = SceneObject::Create("Scrollbar");
        bar->setLayer(Layers::Number("UI"));
        // This is the bar's lower left corner: with a size of 0.1 by 1 it stands just right of the
        // window and spans the same height.
        bar->transform()->setPosition({ 0.6f, 199.5f, 0 });
        scrollbar = bar->Add<Scrollbar>();
        scrollbar->Init({ 0.1f, 1 }, 2, InputHandler::PRIORITY_HUD_POPUPS, 0.02f, box, {}, box, {}, nullptr, [this](float value) { area->ForcePosition(value); });

        area->Init(*list, ScrollAreaModule::ScrollDirection::kScrollVertical, 0.5f, 1, scrollbar, false);
        Steps(1);
    }
    // From the middle of the window up, so many pixels in each frame.
    void Drag(Vector2 from, std::initializer_list<float> steps, bool letGo = true)
    {
        Press(1, from);
        for (const float step : steps)
        {
            ScriptedInput::MoveFinger(1, from += Vector2(0, step));
            Steps(1, 0.02);
        }
        if (letGo)
            Lift(1);
    }
    float Scrolled() const { return list->transform()->position().y - 200; }

    const Vector2 middle = { 640, 360 };
    Ref<ModularInputHandler> window;
    Ref<SceneObject> list;
    Ref<ScrollAreaModule> area;
    Ref<Scrollbar> scrollbar;
};
}

TEST_F(ScrollingTest, TheListFollowsTheFingerAndTheBarFollowsTheList)
{
    // Three steps of 60 are 180 pixels, half a unit; the frames of 0 let the finger come to rest.
    Drag(middle, { 60, 60, 60, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0 });
    Steps(5, 0.02);
    EXPECT_NEAR(Scrolled(), 0.5f, 0.01f);           // it rested before it was let go: no glide
    EXPECT_NEAR(scrollbar->GetValue(), 0.5f, 0.01f);

    Drag(middle, { 10, 20, 7 });                    // a flick
    // 0.5 is left from the first drag and 37 / 360 is the finger's own way; the 0.05 on top has to
    // come from gliding.
    EXPECT_GT(Scrolled(), 0.5f + 37 / 360.f + 0.05f);
}

TEST_F(ScrollingTest, BeyondItsEndsItSpringsBack)
{
    // 300 pixels down would make -0.83, but the list stops at -0.5 for as long as the finger holds
    // it.
    Drag(middle, { -100, -100, -100 }, false);
    Steps(1);
    EXPECT_NEAR(Scrolled(), -0.5f, 0.01f);
    Lift(1);
    Steps(100, 0.02);
    EXPECT_NEAR(Scrolled(), 0, 0.01f);
    Drag(middle, { 100, 100, 100, 100, 100 });
    Steps(100, 0.02);
    EXPECT_NEAR(Scrolled(), 1, 0.01f);
}

TEST_F(ScrollingTest, TheBarIsDraggedToo)
{
    area->PauseUpdate(true);
    const struct
    {
        // The finger's height on the bar counts, not the way it has moved: 270 gives (540 - 270) /
        // 360 = 0.75, and 700 is cut to the top end.
        float y;
        float scrolled;
    } places[] = { { 180, 1 }, { 270, 0.75f }, { 540, 0 }, { 700, 0 } };
    Press(1, { 640 + 0.65f * 360, 360 });
    for (const auto& place : places)
    {
        // At x = 900 the finger has left the bar, which ends at 892, but still drags it.
        ScriptedInput::MoveFinger(1, { 900, place.y });
        Steps(2);
        EXPECT_NEAR(Scrolled(), place.scrolled, 0.01f) << place.y;
    }
    Lift(1);
}

TEST_F(ScrollingTest, TheWheelMovesWhatIsUnderTheMouse)
{
    area->PauseUpdate(true);                                // as a page does until it's first scrolled
    const auto turn = [&](Vector2 mouse, float notches) {
        ScriptedInput::MoveMouse(mouse);
        ScriptedInput::TurnWheel(notches);
        Steps(60, 0.02);
        return Scrolled();
    };
    // x = 100 is left of the window, which begins at 460.
    EXPECT_EQ(turn({ 100, 360 }, -1), 0);
    EXPECT_NEAR(turn(middle, -1), 0.2f, 0.01f);
    // Ten notches of 0.2 would make 2; the list ends at 1.
    EXPECT_NEAR(turn(middle, -9), 1, 0.001f);
    EXPECT_NEAR(turn(middle, 2), 0.6f, 0.01f);
    // The bar's value counts the other way: 1 - 0.6.
    EXPECT_NEAR(scrollbar->GetValue(), 0.4f, 0.01f);
}

TEST_F(ScrollingTest, ButtonsOnTheListMoveItAndEndAtItsEdge)
{
    int clicks = 0;
    ModularInputHandler* button = Panel({ 0, 0.5f });       // its upper half is above the window
    button->transform()->SetParent(list);
    button->SetPriority(InputHandler::PRIORITY_HUD_POPUPS + 1);
    button->object()->Add<ButtonInputHandler>()->OnInputEnd.Add([&] { ++clicks; });
    button->object()->Add<ScrollableButton>()->scrollArea = area;
    Steps(1);
    Tap({ 640, 360 + 0.45f * 360 });
    EXPECT_EQ(clicks, 1);
    // Still on the button, which reaches up to 0.6, but above the window's edge at 0.5.
    Tap({ 640, 360 + 0.55f * 360 });
    EXPECT_EQ(clicks, 1);

    // A press that begins on the button scrolls the list as one on the window does, and no longer
    // counts as a click.
    Drag({ 640, 360 + 0.45f * 360 }, { 60, 60, 60, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0 });
    EXPECT_EQ(clicks, 1);
    EXPECT_NEAR(Scrolled(), 0.5f, 0.01f);
    EXPECT_FALSE(window->HasUserInput());

    ModularInputHandler* lower = Panel({ 0, -0.5f });
    lower->transform()->SetParent(list);
    // Its middle was put on the window's lower edge at 199.5, so half of it is cut off. At 199.7
    // its own lower edge is at 199.6, a tenth inside the window.
    area->MoveOnScreen(*lower, 0, 0.1f, 0, 0);
    EXPECT_NEAR(lower->transform()->position().y, 199.7f, 0.01f);
}
