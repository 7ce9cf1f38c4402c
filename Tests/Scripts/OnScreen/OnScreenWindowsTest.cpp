// The developer windows and the pad's way through them.

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Time.h"
#include "Engine/Dev/DevGui.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Window.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/OnScreen/OnScreenButton.h"
#include "Scripts/OnScreen/OnScreenFrameRate.h"
#include "Scripts/OnScreen/OnScreenLog.h"
#include "Scripts/OnScreen/OnScreenTime.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"
#include "Tests/Engine/Core/TestScene.h"

namespace
{
// Writes down which button was pressed and when it was opened or closed, so a test can read the
// order from two strings. It draws nothing: the pad finds its way through the links between the
// elements.
class TwoButtons : public OnScreenWindow
{
public:
    OnScreenButton left{ "Left", [this] { pressed += "l"; } };
    OnScreenButton right{ "Right", [this] { pressed += "r"; } };
    std::string pressed;
    std::string events;

    std::string windowTitle() const override { return "Two"; }
    void OnWindowOpened() override { events += "open "; }
    void OnWindowClosed() override { events += "close "; }

protected:
    // The link makes the two buttons neighbours for left and right, and firstSelected is where the
    // pad enters the window. Showing it here is undone during the start, which the first test sees
    // as "open close ".
    void Created() override
    {
        OnScreenElement::Link(left, right);
        firstSelected = &left;
        setShow(true);
    }
    void DrawWindow() override {}
};

// The global objects are reset before the manager is made, so none from an earlier test gets in
// its way. The screen has a fixed size, as the tests calculate with its height of 720.
class OnScreenTest : public EngineTest
{
protected:
    OnScreenTest()
    {
        Logging::SetQuiet(true);
        Screen::SetSize(1280, 720);
        GlobalGameObjects::ResetAllGameObjects();
        manager = SceneObject::Create("Developer")->Add<OnScreenWindowManager>();
    }
    ~OnScreenTest() override { Logging::SetQuiet(false); }
    // Each window gets its own object and one frame, in which it starts and is hidden.
    template <class Window> static Window* New()
    {
        auto* window = SceneObject::Create("Window")->Add<Window>();
        Steps(1);
        return window;
    }
    OnScreenWindowManager* manager;
};
}

TEST_F(OnScreenTest, OnlyShownWindowsKeepPressesFromTheGame)
{
    auto* window = New<TwoButtons>();
    EXPECT_EQ(window->events, "open close ") << "a window starts hidden";
    EXPECT_GE(window->rect.x, 0);
    EXPECT_LE(window->rect.xMax(), 1280);
    // The rectangle counts from the top of the screen, the places of the input from the bottom. A
    // place 100 below the top is therefore 720 - 100 = 620.
    window->rect = { 100, 50, 200, 100 };
    const Vector2 inside(150, 720 - 100);
    EXPECT_FALSE(manager->InputIsOnWindow(inside));
    window->setShow(true);

    // The window covers x from 100 to 300 and y from 50 to 150. The left and top edges belong to
    // it, the right and bottom ones don't, so 299 and 149 are the last inside. The final place has
    // a y of 100, which would be a hit if nobody turned it round.
    const std::pair<Vector2, bool> cases[] = {
        { inside, true }, { { 100, 720 - 50 }, true }, { { 299, 720 - 149 }, true }, { { 300, 720 - 100 }, false }, { { 150, 720 - 150 }, false }, { { 150, 100 }, false },
    };
    for (const auto& [place, isOn] : cases)
        EXPECT_EQ(manager->InputIsOnWindow(place), isOn) << place.x << " " << place.y;

    // A place in the top left corner, where the main window appears. It counts only while that
    // window is shown.
    const Vector2 onMain(30, 720 - 30);
    EXPECT_FALSE(manager->InputIsOnWindow(onMain));
    manager->GamepadInputToggleWindows();
    EXPECT_TRUE(manager->InputIsOnWindow(onMain));
    EXPECT_TRUE(window->show());
    // The second toggle closes the other windows as well, not just the main one.
    manager->GamepadInputToggleWindows();
    EXPECT_FALSE(manager->HasVisibleWindows(true)) << "everything is closed";
    // The manager has to forget a destroyed window, or it would ask one that no longer exists.
    DestroyNow(window->object());
    EXPECT_FALSE(manager->InputIsOnWindow(inside));
}

TEST_F(OnScreenTest, ASecondManagerLeavesAtOnce)
{
    auto* window = New<TwoButtons>();
    SceneObject::Create("Another")->Add<OnScreenWindowManager>();
    Steps(1);
    // The first manager stays in charge and still knows the window that was made before the second
    // one came.
    EXPECT_EQ(OnScreenWindowManager::instance(), manager);
    window->setShow(true);
    EXPECT_TRUE(manager->HasVisibleWindows(false));
}

TEST_F(OnScreenTest, ThePadGoesThroughListAndWindow)
{
    auto* first = New<TwoButtons>();
    auto* second = New<TwoButtons>();
    manager->GamepadInputClick();
    EXPECT_FALSE(first->show()) << "nothing is on screen";

    manager->GamepadInputToggleWindows();
    // More steps than there are windows, and the choice still ends on the second one.
    for (int i = 0; i < 5; ++i)
        manager->GamepadInputDown();
    manager->GamepadInputClick();
    EXPECT_TRUE(second->show());
    // A click in the list shows the window and moves the focus to its first control.
    EXPECT_TRUE(second->left.gamepadActive());
    // The right button has no neighbour on its right, so the second step changes nothing. Had it
    // gone round to the left one, the result would be "lr".
    manager->GamepadInputRight();
    manager->GamepadInputRight();
    manager->GamepadInputClick();
    manager->GamepadInputLeft();
    manager->GamepadInputClick();
    EXPECT_EQ(second->pressed, "rl");
    const float x = second->rect.x;
    manager->GamepadInputDrag({ 1, 0 });
    EXPECT_GE(second->rect.x, x);

    // Closes the window with the focus and gives the focus back to the list.
    manager->GamepadInputHide();
    EXPECT_FALSE(second->show());
    EXPECT_TRUE(manager->IsMainWindowShown());
    manager->GamepadInputClick();
    EXPECT_TRUE(first->show()) << "the list begins anew";
    // Moves the focus to the right button first, so that choosing the window again has something
    // to take back.
    manager->GamepadInputRight();
    manager->GamepadInputHighlightMainWindow();
    manager->GamepadInputClick();
    EXPECT_TRUE(first->left.gamepadActive());
    EXPECT_FALSE(first->right.gamepadActive()) << "one control has the focus";

    manager->SetGamePadInput(true);
    manager->GamepadInputHighlightMainWindow();
    // With the focus on the main window this closes that one and switches the pad's input off.
    manager->GamepadInputHide();
    EXPECT_FALSE(manager->IsMainWindowShown());
    EXPECT_FALSE(manager->GamePadInput());
    EXPECT_TRUE(first->show()) << "the others stay";
}

TEST_F(OnScreenTest, FrameRateAndTimeFollowTheirButtons)
{
    auto* rate = New<OnScreenFrameRate>();
    EXPECT_EQ(Time::TargetFrameRate(), -1);
    rate->GamepadSelect();
    // Reads the rate after the display has had its say and a frame has passed, so the chosen rate
    // must outlast both.
    const auto press = [&] {
        rate->GamepadInputClick();
        Window::FollowDisplay();                // the game's own window came to the front, say
        Steps(1);
        return Time::TargetFrameRate();
    };
    EXPECT_EQ(press(), 60);
    rate->GamepadInputDown();
    for (int i = 0; i < 4; ++i)
        rate->GamepadInputRight();
    EXPECT_EQ(press(), 30);
    // Back on the first button, which works as a switch: one press takes the limit away, the next
    // sets 60 again and not the 30 from before.
    rate->GamepadInputUp();
    EXPECT_EQ(press(), -1);
    EXPECT_EQ(press(), 60) << "it always starts there";

    auto* time = New<OnScreenTime>();
    time->GamepadSelect();
    time->GamepadInputClick();
    EXPECT_EQ(Time::Scale(), 0);
    for (int i = 0; i < 4; ++i)
        time->GamepadInputDown();
    time->GamepadInputClick();
    EXPECT_EQ(Time::Scale(), 5);
    // The scale is global, so the tests that follow would run at five times the speed.
    Time::SetScale(1);
}

// ---------------------------------------------------------------- The log

TEST_F(OnScreenTest, TheLogKeepsTheNewestMessages)
{
    auto* log = New<OnScreenLog>();
    log->GamepadSelect();
    // Two steps to the right reach the button that clears, and one to the left ends on the button
    // before it. From there the steps work again, since there is nothing further right.
    const auto clear = [&] {
        log->GamepadInputRight();
        log->GamepadInputRight();
        log->GamepadInputClick();
        log->GamepadInputLeft();
    };
    clear();
    EXPECT_EQ(log->windowTitle(), "Log (0)");
    LogInfo("this one has NO LOG in it");
    LogInfo("no log");
    // Just one of the two messages is kept, so the filter tells them apart.
    EXPECT_EQ(log->windowTitle(), "Log (1)");
    for (int i = 0; i < 120; ++i)
        LogInfo("message");
    // 121 messages have come in by now, and the log holds 100.
    EXPECT_EQ(log->windowTitle(), "Log (100)");
    // The focus is still where clear left it, on the button that turns saving off and, further
    // down, on again.
    log->GamepadInputClick();
    clear();
    LogInfo("nobody saves it");
    EXPECT_EQ(log->windowTitle(), "Log (0)");
    log->GamepadInputClick();
    LogInfo("kept");
    // The messages belong to no single window, so they outlast this one.
    DestroyNow(log->object());
    EXPECT_EQ(New<OnScreenLog>()->windowTitle(), "Log (1)") << "the next window has it too";
}

TEST_F(OnScreenTest, AMessageIsRemovedWithThePad)
{
    auto* log = New<OnScreenLog>();
    log->setShow(true);
    log->GamepadSelect();
    log->GamepadInputClick();                       // unfolds it
    for (const char* text : { "first", "second", "third" })
        LogInfo(text);
    // The new messages need a few frames before the pad can reach them.
    Steps(3);
    const std::string before = log->windowTitle();
    log->GamepadInputDown();                        // the messages
    log->GamepadInputLeft();                        // the "x" of the newest
    // Leads from there to the "x" of the next message, which the click then removes.
    log->GamepadInputDown();
    log->GamepadInputClick();
    EXPECT_EQ(log->windowTitle(), before) << "until the next frame";
    Steps(1);
    EXPECT_NE(log->windowTitle(), before);
    // Another click right after the removal, when the control that had the focus may be gone.
    log->GamepadInputClick();
    Steps(1);
    log->GamepadInputDown();
    log->GamepadInputLeft();
    LogInfo("a new one while another has the focus");
    // Far more than the 100 that are kept, so the message with the focus is thrown out. The click
    // after it must cope with that; the test passes by getting through.
    for (int i = 0; i < 200; ++i)
        LogInfo("and it is pushed out");
    log->GamepadInputClick();
    Steps(2);
}

TEST_F(OnScreenTest, LongLinesAreWrapped)
{
    // The widest line allowed, measured with the same function that checks the lines below.
    const float width = DevGui::BoxWidth("twelve chars");
    const auto wrap = [&](const std::string& text) { return OnScreenLog::LogMessage::Wrap(text, width); };
    // Texts that fit come back unchanged, with their own line breaks and empty lines.
    for (const char* text : { "", "short", "two\nlines", "one\n\nthree" })
        EXPECT_EQ(wrap(text), text);
    // Both other kinds of line ending become a single "\n".
    EXPECT_EQ(wrap("one\r\ntwo\rthree"), "one\ntwo\nthree");

    // The two bytes near the end are one letter, and a break must not come between them.
    const std::string text = "a line that is far too long for it, with an \xc3\xa4 in it";
    std::string joined;
    for (const std::string& line : Text::Split(wrap(text), "\n", false))
    {
        EXPECT_FALSE(line.empty());
        EXPECT_LE(DevGui::BoxWidth(line), width);
        joined += line;
    }
    // Wrapping adds line breaks and takes nothing away, not even the spaces where it breaks.
    EXPECT_EQ(joined, text);
    // Nothing fits into a negative width, so each line still takes one letter; otherwise the
    // wrapping would make no progress.
    EXPECT_EQ(OnScreenLog::LogMessage::Wrap("ab", -5), "a\nb") << "it ends";
}
