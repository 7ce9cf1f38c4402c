/*
 * Drives buttons, sliders, switches and redirecting handlers with scripted fingers, mouse and pad,
 * and checks what they report. One fixture holds a button on a panel and counts its clicks; the
 * other places a bare widget whose screen position is known in pixels. The scripted devices are
 * set first and a step lets the widgets react, so the order of moves and steps in a test matters.
 * Interface units are 360 pixels wide here, which most of the distances below rest on.
 */
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/Texture.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputModules/RedirectInputModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/World/CustomMeshGeneration/Toggle.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
class ButtonsTest : public TouchTest
{
protected:
    ButtonsTest()
    {
        handler = Panel({ 0, 0 });
        button = handler->object()->Add<ButtonInputHandler>();
        button->OnInputEnd.Add([this] { ++clicks; });
        // One step lets the new button start before the first press.
        Steps(1);
        middle = OnScreen(handler);
    }
    // Reading the count also clears it, so a second call reports just the clicks since the first.
    int Clicks() { return std::exchange(clicks, 0); }
    float Size() const { return button->transform()->localScale().x; }

    Ref<ModularInputHandler> handler;
    Ref<ButtonInputHandler> button;
    Vector2 middle;
    int clicks = 0;
};
}

TEST_F(ButtonsTest, ClickWhenTheFingerIsLiftedOnThem)
{
    // At 160 pixels per inch a centimetre is about 63 pixels. A way of 0.7 is then 44 pixels and
    // still clicks after the return, while 0.8 is 50 pixels and gives the click up for good, even
    // if the finger comes back.
    constexpr float centimetre = 160 / 2.54f;
    struct
    {
        const char* what;
        std::vector<Vector2> way;
        int clicks;
    } cases[] = {
        { "a tap", {}, 1 },
        { "a short way and back", { { 0.7f, 0 }, { 0, 0 } }, 1 },
        { "a long way and back", { { 0, 0.8f }, { 0, 0 } }, 0 },
        { "lifted beside it", { { 0, 0.74f } }, 0 },
    };
    // The flat box is 72 by 36 pixels, so a finger lifted 0.74 centimetres (47 pixels) above the
    // middle is well off it.
    handler->Get<BoxCollider>()->setSize({ 0.2f, 0.1f, 0 });
    for (auto& c : cases)
    {
        Press(1, middle);
        for (const Vector2 step : c.way)
        {
            ScriptedInput::MoveFinger(1, middle + step * centimetre);
            Steps(1);
        }
        Lift(1);
        EXPECT_EQ(Clicks(), c.clicks) << c.what;
    }
    // The camera must not get a press that began on the button, not even one that ended without a
    // click.
    EXPECT_TRUE(pan->log.empty());
}

TEST_F(ButtonsTest, SwellUnderTheFingerAndNeverGrow)
{
    Press(1, middle);
    Steps(3);
    EXPECT_NEAR(Size(), 1.2f, 0.001f);
    Lift(1);
    Steps(3);
    EXPECT_NEAR(Size(), 1, 0.001f);
    // The short steps cut the swelling and shrinking off halfway. If a press took the size of that
    // moment as the normal one, the button would grow with the taps.
    for (int i = 0; i < 20; ++i)
    {
        ScriptedInput::PressFinger(1, middle);
        Steps(1, 0.03);
        ScriptedInput::LiftFinger(1);
        Steps(1, 0.03);
    }
    Steps(3);
    EXPECT_NEAR(Size(), 1, 0.001f);

    Press(1, middle);
    Steps(3);
    // Drops the clicks of the taps above, so that the count below belongs to the press that is
    // taken away.
    Clicks();
    master->BlockAllInputs(true);
    Steps(3);
    EXPECT_NEAR(Size(), 1, 0.001f) << "the press was taken away";
    EXPECT_EQ(Clicks(), 0);
}

TEST_F(ButtonsTest, MayOnlyListen)
{
    // The click now comes with the press instead of the lift, and the camera receives the same
    // press as well.
    button->UseHitAction(true);
    Press(1, middle);
    EXPECT_EQ(Clicks(), 1);
    EXPECT_EQ(pan->TakeLog(), Log{ "begin 1" });
    Lift(1);
    EXPECT_EQ(Clicks(), 0);

    button->UseHitAction(false);
    // A button whose collider is off must not claim presses.
    button->Get<Collider>()->setEnabled(false);
    EXPECT_FALSE(button->WantsToClaim());
}

TEST_F(ButtonsTest, LieBeforeTheGameAndCanHaveFurtherParts)
{
    EXPECT_EQ(handler->GetPriority(), InputHandler::PRIORITY_HUD_DEFAULT);
    SceneObject* label = SceneObject::Create("Label");
    label->setLayer(Layers::Number("UI"));
    // The label's centre is 0.2 units, or 72 pixels, above the button's middle. The finger starts
    // at 34, inside the half height of 36, and moves 38 pixels, too short a way to lose the click.
    // So the outcome depends on whether the label belongs to the button.
    label->transform()->setPosition({ 0, 200.2f, 3 });
    auto* box = label->Add<BoxCollider>();
    box->setSize({ 0.1f, 0.1f, 0 });
    const Vector2 besides = GlobalGameObjects::UICamera()->WorldToScreen(label->transform()->position());
    for (int expected : { 0, 1 })
    {
        Press(1, middle + Vector2(0, 34));
        ScriptedInput::MoveFinger(1, besides);
        Lift(1);
        EXPECT_EQ(Clicks(), expected);
        button->AddObject(box);
    }
    // The added collider goes away without being taken out of the button, which must still work
    // with its own.
    DestroyNow(label);
    Tap(middle);
    EXPECT_EQ(Clicks(), 1);
}

// ---------------------------------------------------------------- Sliders and switches

namespace
{
class WidgetTouchTest : public TouchTest
{
protected:
    WidgetTouchTest()
    {
        widget = SceneObject::Create("Widget");
        widget->setLayer(Layers::Number("UI"));
        // The left end is 180 pixels left of the screen's centre, at 460. Along(0.25) is therefore
        // 550, and the extra 18 pixels in height meet the middle of a bar 0.1 units high.
        widget->transform()->setPosition({ -0.5f, 200, 5 });
        Sprite* picture = Sprite::FromTexture(new Texture(Image(30, 30)));
        look = { .backgroundSprite = picture, .foregroundSprite = picture, .thumbSprite = picture, .thumbIcon = picture };
    }
    // A part of the way from the left end to the right one, in pixels.
    Vector2 Along(float part) const { return { 640 - 180 + 360 * part, 360 + 18 }; }

    Ref<SceneObject> widget;
    Slider::Look look;
};
}

TEST_F(WidgetTouchTest, SlidersFollowTheFingerTheMouseAndThePad)
{
    auto* slider = widget->Add<Slider>();
    slider->Init({}, { 1, 0.1f }, 5000, 0.01f, look, 0.2f, 0, 1, 0.5f, nullptr, [](float) {});
    Steps(2);
    Press(1, Along(0.25f));
    EXPECT_NEAR(slider->GetValue(), 0.25f, 0.001f);
    // A finger beyond the right end leaves the value at its maximum of 1.
    ScriptedInput::MoveFinger(1, Along(2));
    Steps(1);
    EXPECT_EQ(slider->GetValue(), 1);
    Lift(1);

    slider->SetValue(0.5f);
    const float middle = GlobalGameObjects::UICamera()->WorldToScreen(slider->GetThumbColliderBounds().center).x;
    // The mouse grabs the thumb 10 pixels beside its centre. The value must stay near 0.5 instead
    // of jumping to the pointer.
    ScriptedInput::MoveMouse({ middle + 10, Along(0).y });
    ScriptedInput::PressMouse();
    Steps(1);
    const float grabbed = slider->GetValue();
    EXPECT_NEAR(grabbed, 0.5f, 0.02f) << "the thumb stays under the mouse";
    // The thumb's way is 288 pixels, less than the 360 of the bar, so 28.8 pixels add a tenth.
    ScriptedInput::MoveMouse({ middle + 10 + 28.8f, Along(0).y });
    Steps(1);
    EXPECT_NEAR(slider->GetValue(), grabbed + 0.1f, 0.01f);
    ScriptedInput::ReleaseMouse();
    Steps(1);

    const int pad = ScriptedInput::AttachPad("Pad");
    Steps(2);
    GamePadDevice& device = *GamePadController::GetGamePad(0);
    // Remembers who holds the pad before the slider takes it, because the back button has to
    // return it to the same holder.
    InputHandler* cursor = device.GetClaimee();
    widget->Get<ModularInputHandler>()->HitControllerInput(0);
    slider->SetValue(0.2f);
    ScriptedInput::SetPad(pad, PadStick::kDPad, { 1, 0 });
    // Holding the direction for five steps moves the value from 0.2 to 0.7, a tenth per step.
    Steps(5);
    EXPECT_NEAR(slider->GetValue(), 0.7f, 0.01f);
    widget->Get<ModularInputHandler>()->OnBackButtonPressed();
    EXPECT_EQ(device.GetClaimee(), cursor);
}

TEST_F(WidgetTouchTest, ASwitchFlipsOnceWithEachPress)
{
    auto* toggle = widget->Add<Toggle>();
    toggle->Init({}, { 1, 0.1f }, 5000, 0.01f, look, false, nullptr, [](bool) {});
    Steps(2);
    for (bool expected : { true, false })
    {
        Press(1, Along(0.5f));
        // Moving along the switch while it is held must not flip it a second time.
        ScriptedInput::MoveFinger(1, Along(0.7f));
        Steps(2);
        Lift(1);
        EXPECT_EQ(toggle->GetValue(), expected);
    }
}

TEST_F(ButtonsTest, AreClickedThroughWhatStandsForThem)
{
    // The arrow is 108 pixels from the button both ways, too far for a tap on it to reach the
    // button directly.
    ModularInputHandler* arrow = Panel({ 0.3f, 0.3f });
    auto* redirect = arrow->object()->Add<RedirectInputModule>();
    Steps(1);
    Tap(OnScreen(arrow));
    EXPECT_EQ(Clicks(), 0) << "it has no target yet";
    redirect->SetTarget(handler->object());
    Tap(OnScreen(arrow));
    EXPECT_EQ(Clicks(), 1);
    // This object has nothing that takes presses, so it is refused as a target.
    redirect->SetTarget(SceneObject::Create("Nothing to press"));
    Tap(OnScreen(arrow));
    EXPECT_EQ(Clicks(), 1) << "the old target stays";
}
