// The developers' smaller tools.

#include "ColliderEditor/ColliderCreator.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/SphereCollider.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/DebugStuff/DebugOutput.h"
#include "Scripts/DebugStuff/GamePadInputLogger.h"
#include "Scripts/DebugStuff/Screenshot.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Tests/Engine/Core/TestScene.h"
#include "VR/DummySheepVR.h"

#include <cstdlib>
#include <filesystem>

namespace
{
class ToolsTest : public EngineTest
{
protected:
    ToolsTest()
    {
        Logging::SetQuiet(true);
        Screen::SetSize(800, 600);
        ScriptedInput::Reset();
        GlobalGameObjects::ResetAllGameObjects();
        SceneObject* eye = SceneObject::Create("Camera");
        eye->setTag("MainCamera");
        eye->transform()->setPosition({ 0, 0, -10 });
        camera = eye->Add<Camera>();
        camera->setOrthographic(true);
        camera->setSize(3);
    }
    // The log is shared by all tests, so it mustn't stay quiet after this one.
    ~ToolsTest() override { Logging::SetQuiet(false); }
    Camera* camera;
};

// Collects what is logged for as long as it lives. The listener keeps a pointer to this object, so
// it has to be removed in the destructor, or the next line would be written to memory that's gone.
class Lines
{
public:
    std::vector<std::string> texts;
    Lines() : mToken(Logging::OnLine().Add([this](const LogLine& line) { texts.push_back(line.text); })) {}
    ~Lines() { Logging::OnLine().Remove(mToken); }

private:
    EventToken mToken;
};
}

// ---------------------------------------------------------------- Polygons around pictures

namespace
{
class OutlineTest : public ToolsTest
{
protected:
    // The pictures exist before the tool is added, so that it finds them when it starts. They lie
    // off the centre and have a collider, neither of which the tool leaves so.
    OutlineTest()
    {
        for (const char* name : { "Barrow", "Barrel" })
        {
            SceneObject* object = SceneObject::Create(name);
            object->Add<SpriteRenderer>();
            object->Add<SphereCollider>();
            object->transform()->setPosition({ 3, 3, 3 });
            pictures.push_back(object);
        }
        tool = camera->object()->Add<ColliderCreator>();
        Steps(2);
    }
    Vector2 OnScreen(Vector2 place) const { return camera->WorldToScreen(place); }
    void Click(Vector2 place, int button = 0) const { Drag(place, place, button); }
    void Drag(Vector2 from, Vector2 to, int button = 0) const
    {
        // A step follows each movement and each press. Otherwise the tool would see both in the
        // same frame, and the drag would begin at its end.
        ScriptedInput::MoveMouse(OnScreen(from));
        Steps(1);
        ScriptedInput::PressMouse(button);
        Steps(2);
        ScriptedInput::MoveMouse(OnScreen(to));
        Steps(2);
        ScriptedInput::ReleaseMouse(button);
        Steps(2);
    }
    // The tool's window is 300 wide and 590 high, 5 from the upper left; its buttons lie at its lower end.
    static void PressWindow(float fromBelow)
    {
        // The mouse counts from the bottom of the screen. 590 of height and 5 above it leave 5 of
        // the 600 below the window.
        ScriptedInput::MoveMouse({ 150, 5 + fromBelow });
        ScriptedInput::PressMouse();
        Steps(2);
        ScriptedInput::ReleaseMouse();
        Steps(2);
    }
    // Which corner lies there, counted from the first; -1: none.
    int CornerAt(Vector2 place) const { return tool->GetHoveredPointId(place, 0.01f); }

    std::vector<SceneObject*> pictures;
    ColliderCreator* tool;
};
}

TEST_F(OutlineTest, OnePictureIsSeenAtATime)
{
    EXPECT_TRUE(pictures[0]->active());
    EXPECT_FALSE(pictures[1]->active());
    // The tool has moved the picture to the centre. From the other one it took the old collider
    // but not the sprite, which is what the outline is drawn around.
    EXPECT_EQ(pictures[0]->transform()->position(), Vector3());
    EXPECT_EQ(pictures[1]->Get<SphereCollider>(), nullptr);
    EXPECT_NE(pictures[1]->Get<SpriteRenderer>(), nullptr);
    ScriptedInput::MoveMouse({ 150, 600 - 5 - 72 });        // the second button
    ScriptedInput::PressMouse();
    Steps(2);
    ScriptedInput::ReleaseMouse();
    Steps(2);
    EXPECT_TRUE(pictures[1]->active());
    EXPECT_FALSE(pictures[0]->active());
}

TEST_F(OutlineTest, CornersAreSetMovedInsertedAndRemoved)
{
    // Before a collider is begun, a click in the view must not set a corner.
    Click({ 0, 0 });
    EXPECT_EQ(CornerAt({ 0, 0 }), -1) << "not yet";
    PressWindow(23);                                        // "Create Collider"
    for (const Vector2 corner : { Vector2(0, 0), Vector2(2, 0), Vector2(2, 2), Vector2(0, 2) })
        Click(corner);
    EXPECT_EQ(CornerAt({ 0, 2 }), 3);

    // This lies on the side between corners 1 and 2. The new one has to come between them, so it
    // becomes 2 and those behind it move up: the last goes from 3 to 4.
    Click({ 2, 1 });
    EXPECT_EQ(CornerAt({ 2, 1 }), 2) << "inserted into the side";
    EXPECT_EQ(CornerAt({ 0, 2 }), 4);
    // This lies between the last corner and the first, where there's nothing to insert before.
    // It's added at the end, which gives the same outline.
    Click({ 0, 1 });
    EXPECT_EQ(CornerAt({ 0, 1 }), 5) << "the side that closes it takes none";
    // The press is 0.05 beside the corner and still takes hold of it, instead of inserting another
    // one into the side.
    Drag({ 2, 1.05f }, { 3, 1 });
    EXPECT_EQ(CornerAt({ 3, 1 }), 2);
    EXPECT_EQ(CornerAt({ 2, 1 }), -1);

    // The right button removes the corner under the mouse, and those behind it move down by one.
    Click({ 3, 1 }, 1);
    EXPECT_EQ(CornerAt({ 3, 1 }), -1);
    EXPECT_EQ(CornerAt({ 0, 1 }), 4);
    // With no corner under the mouse, the right button takes back the latest.
    Click({ 1, -1 }, 1);
    EXPECT_EQ(CornerAt({ 0, 1 }), -1) << "the last one goes";

    // Saving ends the outline: its corners are gone, and clicks set none until the next is begun.
    PressWindow(53);                                        // "Save Collider"
    EXPECT_EQ(CornerAt({ 0, 0 }), -1);
    Click({ 1, 1 });
    EXPECT_EQ(CornerAt({ 1, 1 }), -1) << "an object is chosen first";
}

TEST_F(OutlineTest, TheWheelMovesTheView)
{
    ScriptedInput::TurnWheel(-1);
    Steps(1);
    EXPECT_FLOAT_EQ(camera->size(), 4);
    // Ten turns of 1 from a size of 4 would end at -6, and a camera with no size or less shows
    // nothing.
    for (int i = 0; i < 10; ++i)
    {
        ScriptedInput::TurnWheel(1);
        Steps(1);
    }
    EXPECT_GT(camera->size(), 0);
    camera->setSize(3);
    Steps(1);
    // The camera is at -10, so a depth of 10 is the plane of the pictures.
    const Vector3 before = camera->ScreenToWorld({ 500, 300, 10 });
    // The picture should follow the mouse, so the camera goes the other way: the same spot on the
    // screen now shows what was 1 further left and 0.5 further down.
    Drag({ 1, 0 }, { 2, 0.5f }, 2);
    EXPECT_EQ(camera->ScreenToWorld({ 500, 300, 10 }), before - Vector3(1, 0.5f, 0));
}

TEST_F(ToolsTest, AMeshIsWrittenAsText)
{
    Mesh mesh;
    mesh.vertices = { { 1, 2, 3 }, { 0, 0.5f, 0 }, { -1, 0, 0 } };
    mesh.normals = { { 0, 0, 1 }, { 0, 0, 1 }, { 1, 0, 0 } };
    mesh.uv = { { 0, 0 }, { 0.25f, 1 }, { 1, 0 } };
    mesh.triangles = { 0, 1, 2 };
    Material material;
    material.setName("wood");
    SceneObject* object = SceneObject::Create("Box");
    auto* filter = object->Add<MeshFilter>();
    filter->setSharedMesh(&mesh);
    object->Add<MeshRenderer>()->setSharedMaterial(&material);
    // The x of a vertex changes its sign: 1 2 3 is written as -1 2 3. Corners are counted from 1,
    // so the triangle 0, 1, 2 becomes 1, 2, 3, each with the same number for place, picture
    // coordinate and normal.
    EXPECT_EQ(ColliderCreator::MeshToString(*filter),
        "g Box\nv -1 2 3\nv 0 0.5 0\nv 1 0 0\n\nvn 0 0 1\nvn 0 0 1\nvn 1 0 0\n\nvt 0 0\nvt 0.25 1\nvt 1 0\n\nusemtl wood\nusemap wood\nf 1/1/1 2/2/2 3/3/3\n");
}

// ---------------------------------------------------------------- Screenshots, frames, pads

TEST_F(ToolsTest, AKeySavesOnePictureBesideTheData)
{
    const std::string data = testing::TempDir() + "screenshots";
    const std::string before = Files::DataFolder();
    const char* language = std::getenv("LC_ALL");
    // A copy, because the pointer from getenv may not be valid any more after setenv. The folder
    // has the month's name in it, and only a fixed language makes that "Dec".
    const std::string languageBefore = language ? language : "";
    setenv("LC_ALL", "C", 1);
    Files::SetDataFolder(data);
    Date::SetNow(Date(2026, 12, 18, 14, 5, 9));
    camera->object()->Add<Screenshot>();
    Steps(1);
    ScriptedInput::PressKey(KeyCode::kF1);
    Steps(3);
    Bytes bytes;
    ASSERT_TRUE(Files::Read(data + "/Screenshots/Dec_18/screenshot_14-05-09.png", bytes));
    EXPECT_EQ(Image::Decode(bytes)->width(), 800);

    // A later time gives another file name. A second picture would therefore be counted, and not
    // just replace the first.
    Date::SetNow(Date(2026, 12, 18, 14, 5, 10));
    Steps(3);
    EXPECT_EQ(Files::List(data, ".png", true).size(), 1u) << "the key is still held";
    // No other camera is left to take a picture with.
    camera->setEnabled(false);
    ScriptedInput::PressKey(KeyCode::kMenu);
    Steps(2);
    EXPECT_EQ(Files::List(data, ".png", true).size(), 1u) << "there's nothing to see";

    Date::SetNow(Date::Min());
    std::filesystem::remove_all(data);
    Files::SetDataFolder(before);
    language ? setenv("LC_ALL", languageBefore.c_str(), 1) : unsetenv("LC_ALL");
}

TEST_F(ToolsTest, FramesOfTheLastSecondAreCounted)
{
    // Static, so that the lambda can use it without a capture. It keeps its value between runs and
    // is therefore set separately.
    static double now;
    now = 100;
    Time::SetSource([] { return now; });
    camera->object()->setTag("UI_Camera");
    auto* output = SceneObject::Create("Output")->Add<DebugOutput>();
    Steps(1);
    TextBox* text = output->object()->FindNamed("FPS_Display")->Get<TextBox>();
    EXPECT_FALSE(text->object()->active());
    output->ToggleDisplay();
    EXPECT_EQ(text->text(), "1 FPS");
    const auto play = [](int frames) {
        for (int i = 0; i < frames; ++i)
        {
            // An eighth of a second has no rounding error in binary, so exactly 8 frames fall into
            // each second.
            now += 0.125;
            Steps(1);
        }
    };
    // These are two and a half seconds. All the frames together would give 20 or more, so the
    // older ones must have been dropped.
    play(20);
    EXPECT_EQ(text->text(), "8 FPS");
    // Frames that pass while the display is hidden don't count, and when it's shown again the
    // counting starts over at 1.
    output->ToggleDisplay();
    play(3);
    EXPECT_FALSE(text->object()->active());
    output->ToggleDisplay();
    EXPECT_EQ(text->text(), "1 FPS");
    Time::SetSource(nullptr);
}

TEST_F(ToolsTest, WhatPadsDoIsWrittenDown)
{
    const int pad = ScriptedInput::AttachPad("Strange pad", false);
    Pads::SetUp();
    Pads::Update();
    SceneObject::Create("Logger")->Add<GamePadInputLogger>();
    Steps(1);
    // The listener comes after the first step, so that nothing logged at the start gets into the
    // list.
    const Lines lines;
    ScriptedInput::SetPadAxis(pad, 2, -0.5f);
    ScriptedInput::SetPadAxis(pad, 3, 0.1f);
    ScriptedInput::SetPadButton(pad, 7, true);
    // The logger sees the new values only once the pads have been updated, so this comes before
    // the step.
    Pads::Update();
    Steps(1);
    // The third axis moved by only 0.1, too little to be written down. The comparison is with the
    // whole list, so a line about it would fail.
    EXPECT_EQ(lines.texts, (std::vector<std::string>{ "axis : joystick 1 analog 2 -0.5", "button : Joystick Button 7" }));
}

// ---------------------------------------------------------------- The sheep that is only looked at

TEST_F(ToolsTest, ADummySheepTurnsAndWalks)
{
    // With a positive scale the sheep looks to the left. So it turns for a target at 3 but not for
    // one at -3, and with a negative scale it's the other way round.
    const struct
    {
        float scale;
        float target;
        bool turns;
    } cases[] = { { 1, 3, true }, { 1, -3, false }, { 1, 0, true }, { -1, 3, false }, { -1, -3, true } };
    for (const auto& c : cases)
    {
        auto* sheep = SceneObject::Create("Sheep")->Add<DummySheepVR>();
        Steps(1);
        // The sheep has begun to wander by itself in the first step. That has to end, or two
        // routines would move it at the same time.
        sheep->StopAllRoutines();
        sheep->transform()->setPosition({});
        sheep->transform()->setLocalScale({ c.scale, 1, 1 });
        sheep->StartRoutine(sheep->MoveToTarget({ c.target, 0, 1 }));
        Steps(100);
        // The scale is negative at the end if it was so before or the sheep has turned, but not if
        // both are true: -1 with a target at -3 ends positive.
        EXPECT_EQ(sheep->transform()->localScale().x < 0, (c.scale < 0) != c.turns) << c.scale << " " << c.target;
        EXPECT_LT(Distance(sheep->transform()->position(), { c.target, 0, 1 }), 0.23f);
        DestroyNow(sheep->object());
    }
}

TEST_F(ToolsTest, ADummySheepGrazesBesideTheGrass)
{
    SceneObject* grass = SceneObject::Create("Grass");
    for (const float side : { 2.f, -2.f })
    {
        grass->transform()->setPosition({ side, 0, 0 });
        auto* sheep = SceneObject::Create("Sheep")->Add<DummySheepVR>();
        Steps(1);
        sheep->StopAllRoutines();
        sheep->transform()->setPosition({});
        sheep->StartRoutine(sheep->EatGrass(grass->transform()));
        Steps(50);
        // It stops beside the grass and not on it: at 1.25 for grass at 2, which leaves 0.75
        // between them, and at -1.25 on the other side.
        EXPECT_NEAR(sheep->transform()->position().x, side * 1.25f / 2, 0.23f);
        EXPECT_EQ(sheep->transform()->localScale().x < 0, side > 0) << "it looks at it";
        DestroyNow(sheep->object());
    }
}
