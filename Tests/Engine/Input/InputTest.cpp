/*
 * Plays scripted fingers, keys, mouse and pads and checks what the game gets to see of them.
 * ScriptedInput queues what happens, a step of the engine hands it to Input, and Pads::Update does
 * the same for pads, so nothing queued is visible before that. Events that can share a frame are
 * merged and the others wait for the next, so that no short press is lost. Focus and visibility
 * are different: their hooks run during the call itself.
 */
#include "Engine/Platform/ScriptedInput.h"
#include "Tests/Engine/Core/TestScene.h"

#include <sstream>

namespace
{
class InputTest : public EngineTest
{
protected:
    // "0 began 10,20" for every finger, in order.
    static std::string Fingers()
    {
        // Indexed by the phase's number, so the words must stay in the order of the enum.
        static const char* const phases[] = { "began", "moved", "still", "ended", "cancelled" };
        std::ostringstream text;
        for (const Touch& touch : Input::Touches())
            text << touch.fingerId << " " << phases[static_cast<int>(touch.phase)] << " " << touch.position.x << "," << touch.position.y << "; ";
        return text.str();
    }
    // Reports after exactly one frame; each call in a test is therefore one frame further on.
    static std::string NextFingers()
    {
        Steps(1);
        return Fingers();
    }
};
}

TEST_F(InputTest, FingersBeginAndEndForOneFrameEach)
{
    ScriptedInput::PressFinger(0, { 10, 20 });
    // Pressed, but no frame has taken it up yet.
    EXPECT_EQ(Fingers(), "");
    EXPECT_EQ(NextFingers(), "0 began 10,20; ");
    EXPECT_EQ(NextFingers(), "0 still 10,20; ");
    ScriptedInput::MoveFinger(0, { 12, 20 });
    // Moves within a frame become one, and only the last place, 15, is seen.
    ScriptedInput::MoveFinger(0, { 15, 20 });
    ScriptedInput::PressFinger(1, { 50, 50 });
    EXPECT_EQ(NextFingers(), "0 moved 15,20; 1 began 50,50; ");
    ScriptedInput::MoveFinger(0, { 16, 20 });
    // The move to 16 and the lift fit into one frame: the finger ends where it was last.
    ScriptedInput::LiftFinger(0);
    ScriptedInput::CancelFinger(1);
    EXPECT_EQ(NextFingers(), "0 ended 16,20; 1 cancelled 50,50; ");
    EXPECT_EQ(NextFingers(), "");

    ScriptedInput::PressFinger(0, { 1, 1 });
    Steps(1);
    // Unlike lifting or cancelling, this leaves no last phase to see: the finger is just missing
    // from the next frame.
    ScriptedInput::LoseFinger(0);
    EXPECT_EQ(NextFingers(), "") << "some devices forget a finger";
}

TEST_F(InputTest, WhatHappensBetweenTwoFramesIsSpreadOverSeveral)
{
    // Four events need three frames. The move can't join the press, or the finger would seem to
    // come down at 30; it joins the lift instead. The second press waits until the first touch has
    // ended, as it has the same number.
    ScriptedInput::PressFinger(0, { 10, 20 });
    ScriptedInput::MoveFinger(0, { 30, 20 });
    ScriptedInput::LiftFinger(0);
    ScriptedInput::PressFinger(0, { 40, 40 });
    EXPECT_EQ(NextFingers(), "0 began 10,20; ") << "seen where it came down";
    EXPECT_EQ(NextFingers(), "0 ended 30,20; ");
    EXPECT_EQ(NextFingers(), "0 began 40,40; ");

    ScriptedInput::PressKey(KeyCode::kEscape);
    ScriptedInput::ReleaseKey(KeyCode::kEscape);
    // The click must be seen at 5,5, where the button went down. The move to 9,9 therefore waits
    // and comes with the release.
    ScriptedInput::MoveMouse({ 5, 5 });
    ScriptedInput::PressMouse(1);
    ScriptedInput::MoveMouse({ 9, 9 });
    ScriptedInput::ReleaseMouse(1);
    Steps(1);
    EXPECT_TRUE(Input::KeyDown(KeyCode::kEscape) && Input::Key(KeyCode::kEscape) && !Input::KeyUp(KeyCode::kEscape));
    EXPECT_TRUE(Input::ButtonDown(1) && Input::Button(1) && !Input::ButtonUp(1));
    EXPECT_EQ(Input::MousePosition(), Vector2(5, 5));
    // The release held back from the first frame arrives here, for keys and buttons alike.
    Steps(1);
    EXPECT_TRUE(!Input::KeyDown(KeyCode::kEscape) && !Input::Key(KeyCode::kEscape) && Input::KeyUp(KeyCode::kEscape));
    EXPECT_TRUE(!Input::ButtonDown(1) && !Input::Button(1) && Input::ButtonUp(1));
    EXPECT_EQ(Input::MousePosition(), Vector2(9, 9));
    Steps(1);
    EXPECT_FALSE(Input::KeyUp(KeyCode::kEscape) || Input::ButtonUp(1));
}

TEST_F(InputTest, TheMouseShowsWheelAndLastPointer)
{
    // There is no mouse until one is used; turning the wheel is enough.
    EXPECT_FALSE(Input::MousePresent());
    ScriptedInput::TurnWheel(1);
    ScriptedInput::TurnWheel(2);
    Steps(1);
    EXPECT_TRUE(Input::MousePresent());
    // Turns within a frame add up: 1 + 2 = 3, at 0.1 each. In the next frame the axis is 0 again.
    EXPECT_FLOAT_EQ(Input::Axis("Mouse ScrollWheel"), 0.3f);
    ScriptedInput::MoveMouse({ 100, 100 });
    Steps(1);
    EXPECT_EQ(Input::Axis("Mouse ScrollWheel"), 0);
    ScriptedInput::PressFinger(0, { 7, 8 });
    Steps(1);
    // The mouse's position follows a finger as well, though its button doesn't.
    EXPECT_EQ(Input::MousePosition(), Vector2(7, 8));
    EXPECT_FALSE(Input::Button(0)) << "a finger is no click";
    // Numbers outside the known buttons are simply not pressed.
    EXPECT_FALSE(Input::Button(7) || Input::ButtonDown(-1));
}

TEST_F(InputTest, PadsChangeOnlyInTheirUpdate)
{
    std::string heard;
    Pads::OnAttached().Add([&](const std::shared_ptr<Pad>& pad) { heard += "+" + pad->name(); });
    Pads::OnDetached().Add([&](const std::shared_ptr<Pad>& pad) { heard += "-" + pad->name(); });
    const int number = ScriptedInput::AttachPad("Blue");
    // Attaching is queued too: the list and the handlers wait for the update.
    EXPECT_TRUE(Pads::Devices().empty());
    Pads::Update();
    ASSERT_EQ(Pads::Devices().size(), 1u);
    const std::shared_ptr<Pad> pad = Pads::Devices().front();
    EXPECT_TRUE(pad->isRecognised());

    // Pressed and released before one update: the first update shows 1 and the next one 0, so a
    // short tap is heard. The trigger's 0.2 and 0.7 are both pressure and merge into 0.7.
    ScriptedInput::SetPad(number, PadControl::kAction1, 1);
    ScriptedInput::SetPad(number, PadControl::kAction1, 0);
    ScriptedInput::SetPad(number, PadControl::kLeftTrigger, 0.2f);
    ScriptedInput::SetPad(number, PadControl::kLeftTrigger, 0.7f);
    ScriptedInput::SetPad(number, PadStick::kLeft, { 0.5f, 1 });
    ScriptedInput::SetPadAxis(number, 3, -0.4f);
    ScriptedInput::SetPadButton(number, 12, true);
    EXPECT_EQ(pad->Value(PadControl::kAction1), 0);
    Pads::Update();
    EXPECT_TRUE(pad->Value(PadControl::kAction1) == 1 && pad->Changed(PadControl::kAction1));
    EXPECT_TRUE(pad->Value(PadControl::kLeftTrigger) == 0.7f && pad->Changed(PadControl::kLeftTrigger));
    EXPECT_EQ(pad->Stick(PadStick::kLeft), Vector2(0.5f, 1));
    // The names count pads from 1. A pad that isn't there reads as 0.
    EXPECT_EQ(Input::Axis("joystick 1 analog 3"), -0.4f);
    EXPECT_EQ(Input::Axis("joystick 2 analog 3"), 0);
    EXPECT_TRUE(Input::Button("Joystick Button 12"));
    EXPECT_FALSE(Input::Button("Joystick Button 11"));
    Pads::Update();
    EXPECT_TRUE(pad->Value(PadControl::kAction1) == 0 && pad->Changed(PadControl::kAction1));
    // With nothing left in the queue, an update clears what the last one marked as changed.
    Pads::Update();
    EXPECT_FALSE(pad->Changed(PadControl::kAction1) || pad->Changed(PadControl::kLeftTrigger));

    ScriptedInput::DetachPad(number);
    Pads::Update();
    EXPECT_TRUE(Pads::Devices().empty());
    // The pointer held here keeps the pad alive after it has left the list. It then reads as at
    // rest, though its trigger was last at 0.7.
    EXPECT_FALSE(pad->isAttached());
    EXPECT_EQ(pad->Value(PadControl::kLeftTrigger), 0);
    EXPECT_EQ(heard, "+Blue-Blue");
}

namespace
{
// Hooks append their words here in the order they are called. The tests take the text out with
// std::exchange, so each check sees only what is new.
std::string gHeard;
class Listener : public Behaviour
{
    void AppPaused(bool paused) override { gHeard += paused ? "paused " : "resumed "; }
    void AppFocus(bool focused) override { gHeard += focused ? "focus " : "nofocus "; }
};
}

TEST_F(InputTest, AHiddenWindowIsTheBackground)
{
    // Shared by the whole program, so an earlier test may have left text in it.
    gHeard.clear();
    SceneObject::Create("listener")->Add<Listener>();
    ScriptedInput::PressFinger(0, { 1, 1 });
    ScriptedInput::PressKey(KeyCode::kA);
    Steps(1);

    ScriptedInput::SetFocus(false);                     // another window: the game goes on
    EXPECT_EQ(std::exchange(gHeard, {}), "nofocus ");
    EXPECT_EQ(NextFingers(), "0 still 1,1; ");
    ScriptedInput::SetShown(false);
    // Said twice but heard once: only a change calls the hook.
    ScriptedInput::SetShown(false);
    EXPECT_EQ(std::exchange(gHeard, {}), "paused ");
    // Focus gained while hidden is held back, so the game hears that it resumed before it hears of
    // the focus.
    ScriptedInput::SetFocus(true);                      // the system may tell of the focus first
    ScriptedInput::SetShown(true);
    EXPECT_EQ(std::exchange(gHeard, {}), "resumed focus ");
    EXPECT_EQ(NextFingers(), "0 cancelled 1,1; ") << "nobody hears of fingers lifted in the background";
    EXPECT_FALSE(Input::Key(KeyCode::kA));
    // This time the window had the focus, so hiding it takes that away first and then pauses.
    ScriptedInput::SetShown(false);
    EXPECT_EQ(std::exchange(gHeard, {}), "nofocus paused ");
}
