// How the pad goes through menus and dialogs.
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
class PadMenusTest : public TouchTest
{
protected:
    PadMenusTest() : pad(ScriptedInput::AttachPad("Pad")) { Steps(2); }

    static GamepadUIBaseInputHandler* Menu() { return SceneObject::Create("Menu")->Add<GamepadUIBaseInputHandler>(); }
    // Writes its name down when it's pressed.
    ModularInputHandler* Button(GamepadUIBaseInputHandler* menu, const char* name, Vector2 place)
    {
        ModularInputHandler* button = Panel(place);
        button->object()->setName(name);
        button->object()->SetParent(menu->object());
        // Appends the name, so a press that counts twice or reaches two buttons shows up in the
        // text as well.
        button->object()->Add<ButtonInputHandler>()->OnInputEnd.Add([this, name] { pressed += name; });
        return button;
    }
    static std::string Framed(const GamepadUIBaseInputHandler* menu)
    {
        const InputHandler* framed = menu->GetHighlightedInputHandler();
        // An empty text stands for no frame at all, so a comparison fails instead of following a
        // null pointer.
        return framed ? framed->name() : "";
    }
    void Push(Vector2 way, int frames = 1) const
    {
        ScriptedInput::SetPad(pad, PadStick::kLeft, way);
        Steps(frames);
        // The stick goes back to rest for a frame, so that the next push counts as a new one and
        // not as the same one held.
        ScriptedInput::SetPad(pad, PadStick::kLeft, {});
        Steps(1);
    }
    void PressA() const
    {
        ScriptedInput::SetPad(pad, PadControl::kAction1, 1);
        Steps(1);
        ScriptedInput::SetPad(pad, PadControl::kAction1, 0);
        Steps(1);
    }
    static GamePadDevice& Device() { return *GamePadController::GetGamePad(0); }

    int pad;
    std::string pressed;
};
}

TEST_F(PadMenusTest, TheFrameGoesToWhatLiesAhead)
{
    GamepadUIBaseInputHandler* menu = Menu();
    Button(menu, "middle", { 0, 0 });
    Button(menu, "right", { 0.5f, 0 });
    Button(menu, "far", { 1, 0 });
    Button(menu, "up", { 0, 0.5f });
    Button(menu, "aside", { -0.08f, -0.8f });
    ModularInputHandler* passedOver = Button(menu, "passed over", { 0, 0.2f });
    // It lies between "middle" and "up", so the push upwards below would stop here if it were
    // offered.
    passedOver->offerToGamepad = false;
    Steps(1);
    menu->Activate();
    Steps(2);
    EXPECT_EQ(Framed(menu), "middle") << "the first one";
    // Each step starts where the last one ended. The second push to "far" finds nothing further on
    // and leaves the frame alone, a slightly slanted push still goes straight back, and "aside" is
    // reached although it isn't exactly below.
    const struct
    {
        Vector2 push;
        const char* framed;
    } steps[] = { { { 1, 0 }, "right" }, { { 1, 0 }, "far" }, { { 1, 0 }, "far" }, { { -1, 0 }, "right" }, { { -1, 0.1f }, "middle" }, { { 0, 1 }, "up" },
        { { 0, -1 }, "middle" }, { { 0, -1 }, "aside" } };
    for (const auto& step : steps)
    {
        Push(step.push);
        EXPECT_EQ(Framed(menu), step.framed) << step.push.x << ", " << step.push.y;
        // Pressing after each move shows that the framed button, and no other, is the one that
        // gets the press.
        PressA();
        EXPECT_EQ(std::exchange(pressed, ""), step.framed);
    }
}

TEST_F(PadMenusTest, AHeldStickGoesOnAfterAMoment)
{
    GamepadUIBaseInputHandler* menu = Menu();
    for (int i = 0; i < 8; ++i)
        Button(menu, std::array{ "0", "1", "2", "3", "4", "5", "6", "7" }[static_cast<size_t>(i)], { 0.25f * static_cast<float>(i) - 0.9f, 0 });
    Steps(1);
    menu->Activate();
    Steps(2);
    // Held for two frames, the stick moves the frame by a single button.
    Push({ 1, 0 }, 2);
    EXPECT_EQ(Framed(menu), "1");
    // The first move comes at once and the repeats only after a pause, so eight frames take it
    // three buttons on, from "1" to "4".
    Push({ 1, 0 }, 8);                                  // ten frames a second
    EXPECT_EQ(Framed(menu), "4");
}

TEST_F(PadMenusTest, TheOneOnTopHasThePadAndGivesItBack)
{
    const InputHandler* cursor = Device().GetCursorInputHandler();
    // Remembered to check at the end that the time in the menus hasn't moved the cursor.
    const Vector2 place = Device().GetCursorScreenPosition(true);
    GamepadUIBaseInputHandler* menu = Menu();
    Button(menu, "menu", { 0, 0 });
    GamepadUIBaseInputHandler* dialog = Menu();
    Button(dialog, "dialog", { 0.5f, 0 });
    Steps(1);
    EXPECT_EQ(Device().GetClaimee(), cursor);
    menu->Activate();
    // The pad changes hands inside Activate, with no frame in between, and the menu activated last
    // has it.
    EXPECT_EQ(Device().GetClaimee(), menu);
    dialog->Activate();
    EXPECT_EQ(Device().GetClaimee(), dialog);
    Steps(1);
    PressA();
    EXPECT_EQ(pressed, "dialog");

    // Fingers take over; the press that brings the pad back presses nothing.
    Tap({ 5, 5 });
    EXPECT_FALSE(Device().IsActive());
    // This press only wakes the pad, which returns to the dialog. The text stays "dialog" and
    // isn't doubled.
    PressA();
    EXPECT_EQ(Device().GetClaimee(), dialog);
    EXPECT_EQ(pressed, "dialog");

    // Pulled out and plugged in again in the middle of it.
    ScriptedInput::DetachPad(pad);
    Steps(2);
    // Without a pad the dialog is let go, but it keeps its turn: a pad plugged in later goes to it
    // and not to the menu or the cursor.
    EXPECT_FALSE(dialog->HasUserInput());
    pad = ScriptedInput::AttachPad("Another");
    Steps(2);
    EXPECT_EQ(Device().GetClaimee(), dialog);

    // The dialog is destroyed without releasing its inputs first, and the menu below it still gets
    // the pad back. The menu then releases it in the regular way.
    DestroyNow(dialog->object());
    Steps(1);
    EXPECT_EQ(Device().GetClaimee(), menu);
    menu->ReleaseInputs();
    Steps(1);
    EXPECT_EQ(Device().GetClaimee(), cursor);
    EXPECT_EQ(Device().GetCursorScreenPosition(true), place);
}

TEST_F(PadMenusTest, AButtonThatGoesAwayLeavesTheFrameToAnother)
{
    GamepadUIBaseInputHandler* menu = Menu();
    // The default button gets the frame first, and it is the one that will be destroyed.
    menu->defaultInputHandler = Button(menu, "once", { 0, 0 });
    Button(menu, "stays", { 0.5f, 0 });
    Steps(1);
    menu->Activate();
    Steps(2);
    EXPECT_EQ(Framed(menu), "once");
    DestroyNow(menu->defaultInputHandler->object());
    // The stick isn't touched, so the menu has to find a new button for its frame by itself within
    // these frames.
    Steps(10);
    EXPECT_EQ(Framed(menu), "stays");
    PressA();
    EXPECT_EQ(pressed, "stays");
}
