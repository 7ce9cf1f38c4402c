// Windows for developers, worked with mouse and finger. No picture is needed for it.

#include "Engine/Dev/DevGui.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Tests/Engine/Core/TestScene.h"

namespace
{
// Draws one window per frame from the fields window, drag and content, which tests change between
// steps. Input goes in through ScriptedInput and takes effect when Steps runs the next frames.
class DevGuiTest : public EngineTest
{
protected:
    DevGuiTest()
    {
        Screen::SetSize(800, 600);
        ScriptedInput::Reset();
        mDrawing = DevGui::OnDraw().Add([this] { DevGui::Window(1, "Window", window, drag, content); });
    }
    // The handler holds this, so it has to be removed before the fixture is gone. The base class
    // stops the engine only after that.
    ~DevGuiTest() override { DevGui::OnDraw().Remove(mDrawing); }

    // From the upper left, like the windows.
    static Vector2 FromTop(float x, float y) { return { x, static_cast<float>(Screen::Height()) - y }; }
    // Rectangles of the gui count y downwards and the mouse counts it upwards: on a screen 600
    // high, a middle at y 150 is pointed at with 450.
    static Vector2 MiddleOf(const Rect& rect) { return FromTop(rect.center().x, rect.center().y); }
    // Press, move and release each get frames of their own, so the gui sees them one after the
    // other. With a way of zero this is a plain click.
    static void Drag(Vector2 from, Vector2 way)
    {
        ScriptedInput::MoveMouse(from);
        ScriptedInput::PressMouse();
        Steps(2);
        ScriptedInput::MoveMouse(from + way);
        Steps(2);
        ScriptedInput::ReleaseMouse();
        Steps(2);
    }

    Rect window{ 100, 50, 300, 200 };
    DevGui::Drag drag = DevGui::Drag::kAnywhere;
    std::function<void()> content = [] {};

private:
    EventToken mDrawing;
};
}

TEST_F(DevGuiTest, ButtonsArePressedWithMouseAndFinger)
{
    int presses[3] = {};
    Rect places[3];
    // All three have the same text, so a press must be matched by more than the label. The first
    // two share a row, and the third has a line to itself.
    content = [&] {
        DevGui::BeginRow(2);
        for (int i = 0; i < 3; ++i)
        {
            if (i == 2)
                DevGui::EndRow();
            presses[i] += DevGui::Button("Same", 30);
            places[i] = DevGui::LastRect();
        }
    };
    Steps(2);
    EXPECT_EQ(places[0].y, places[1].y);
    EXPECT_FLOAT_EQ(places[0].width, places[1].width);
    EXPECT_GT(places[1].x, places[0].xMax());
    EXPECT_GT(places[2].y, places[0].yMax());
    // A button alone on its line takes the full width, so it ends where the second one of the row
    // ends.
    EXPECT_FLOAT_EQ(places[2].xMax(), places[1].xMax());

    ScriptedInput::PressFinger(0, MiddleOf(places[1]));
    Steps(2);
    ScriptedInput::LiftFinger(0);
    Steps(2);
    EXPECT_EQ(presses[1], 1);
    Drag(MiddleOf(places[2]), {});
    EXPECT_EQ(presses[2], 1);
    EXPECT_EQ(presses[0], 0);
    // 300 downwards is beyond the window's lower edge at 250, so the button is let go outside.
    Drag(MiddleOf(places[0]), { 0, -300 });
    EXPECT_EQ(presses[0], 0) << "let go elsewhere";
    EXPECT_EQ(window, Rect(100, 50, 300, 200)) << "a press on a button drags nothing";
}

TEST_F(DevGuiTest, WindowsAreDraggedWhereTheyMayBe)
{
    const Vector2 title = FromTop(250, 55);
    const Vector2 inside = FromTop(250, 200);
    const struct
    {
        DevGui::Drag drag;
        Vector2 from;
        bool moves;
    } cases[] = {
        { DevGui::Drag::kAnywhere, inside, true }, { DevGui::Drag::kAnywhere, title, true },    { DevGui::Drag::kTitle, title, true },
        { DevGui::Drag::kTitle, inside, false },   { DevGui::Drag::kNowhere, title, false },    { DevGui::Drag::kAnywhere, FromTop(90, 60), false },
    };
    for (const auto& c : cases)
    {
        drag = c.drag;
        window = { 100, 50, 300, 200 };
        Steps(2);
        Drag(c.from, { 30, -20 });
        // The mouse goes 20 down, which is -20 for it but +20 for the window: y 50 becomes 70.
        EXPECT_EQ(window, c.moves ? Rect(130, 70, 300, 200) : Rect(100, 50, 300, 200)) << static_cast<int>(c.drag) << " " << c.from.y;
    }
}

TEST_F(DevGuiTest, WindowsGrowWithTheirContent)
{
    content = [] {
        DevGui::Button("A button with much more text than a window of this width has room for", 30);
        DevGui::Space(300);
    };
    Steps(5);
    EXPECT_GT(window.height, 330);
    EXPECT_GT(window.width, DevGui::BoxWidth("A button with much more text than a window of this width has room for"));
    const Rect grown = window;
    Steps(5);
    // Once the content fits, more frames must not make the window creep any larger.
    EXPECT_EQ(window, grown);
}

TEST_F(DevGuiTest, WhatIsTooLongIsScrolled)
{
    Vector2 position;
    Rect area;
    Rect last;
    Rect below;
    content = [&] {
        DevGui::BeginScroll(position);
        for (int i = 0; i < 20; ++i)
            DevGui::Button("Row", 30);
        last = DevGui::LastRect();
        DevGui::EndScroll();
        area = DevGui::LastRect();
        DevGui::Button("Below", 30);
        below = DevGui::LastRect();
    };
    Steps(3);
    // Twenty rows of 30 need at least 600, yet the window stays at 200, because a scrolled part
    // does not push it open as plain content does.
    EXPECT_EQ(window.height, 200) << "the rest is hidden";
    EXPECT_LT(below.yMax(), window.yMax());
    EXPECT_GT(below.y, area.yMax());
    // The last row is still laid out, only far below the visible part.
    EXPECT_GT(last.y, window.yMax());

    position.y = 100;
    const float before = last.y;
    Steps(3);
    EXPECT_FLOAT_EQ(last.y, before - 100);
    // Far too much on purpose: the gui writes the furthest possible position back into the
    // variable.
    position.y = 10000;
    Steps(3);
    EXPECT_LE(last.yMax(), area.yMax() + 1);
    EXPECT_LT(position.y, 600) << "the end";

    // The wheel is turned with the mouse over the scrolled part. From the end, a positive turn
    // leads back towards the start.
    ScriptedInput::MoveMouse(MiddleOf(area));
    const float end = position.y;
    ScriptedInput::TurnWheel(1);
    Steps(3);
    EXPECT_LT(position.y, end);
}
