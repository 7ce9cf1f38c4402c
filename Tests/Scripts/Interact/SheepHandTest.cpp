// A finger on a real sheep.

#include "Engine/Core/Time.h"
#include "Scripts/Animation/Animations.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepInputHandler.h"
#include "Scripts/Items/SheepTargetProp.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/CollisionController.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"
#include "Scripts/Sheep/States/StateUserInputRoll.h"
#include "Scripts/Sheep/States/StateWatchAround.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
// Puts a sheep from the prefab bundle on flat ground at (0, 0, 4) and leaves it idle. The tests
// steer finger 1 in frames of 0.02 seconds, so a step of 12 pixels is a speed of 600 pixels a
// second. Speed matters as much as distance here: it decides between lifting and moving into the
// depth, and between dropping and throwing.
class SheepHandTest : public TouchTest
{
protected:
    SheepHandTest()
    {
        AssetBundleManager* bundles = AssetBundleManager::instance();
        bundles->Initialze();
        Steps(2);
        const auto loading = bundles->LoadBundle("prefabs");
        // Loading goes on while frames pass; the limit of 100 keeps a bundle that never finishes
        // from hanging the test.
        for (int frame = 0; !loading->isDone() && frame < 100; ++frame)
            Steps(1);
        Animations::Init();

        camera->transform()->setPosition({ 0, 5.25f, -12.5f });
        camera->transform()->setEulerAngles({ 12, 0, 0 });
        camera->Get<Camera>()->setFieldOfView(25);
        SceneObject* ground = SceneObject::Create("World");
        ground->Add<WorldConstraints>();
        // Level ground at 0, so that a sheep's y is its height above the ground.
        ground->Add<WorldGenerator>()->maxHeight = 0;

        SceneObject* object = Copy(bundles->GetAssetFromBundle<SceneObject>("prefabs", "prefab_sheep_man"));
        object->transform()->setPosition({ 0, 0, 4 });
        // GetOrAdd keeps a component that the prefab brings along and adds it otherwise, so none
        // is there twice.
        handler = object->GetOrAdd<ModularInputHandler>();
        object->GetOrAdd<SheepStateMachine>();
        object->GetOrAdd<SheepEventController>();
        object->GetOrAdd<CollisionController>();
        object->GetOrAdd<SheepMover>();
        object->GetOrAdd<PlanController>();
        input = object->GetOrAdd<SheepInputHandler>();
        object->setLayer(Layers::Number("RaycastOnly"));
        sheep = object->Get<SheepStateMachine>();
        Steps(2, 0.02);
        // Forced after the first frames, so that each test starts from the same state whatever the
        // sheep has begun by itself.
        sheep->Force<StateIdle>();
        Steps(1, 0.02);
    }
    Vector3 Place() const { return sheep->transform()->position(); }
    // A point 0.4 above the feet, on the body. It follows the sheep, so it has to be asked again
    // before each new press.
    Vector2 Middle() const { return Camera::Game()->WorldToScreen(Place() + Vector3(0, 0.4f, 0)); }
    // Finger 1; each step takes a fiftieth of a second. Answers where the finger is then.
    static Vector2 Drag(Vector2 finger, Vector2 step, int steps)
    {
        for (int i = 0; i < steps; ++i)
        {
            ScriptedInput::MoveFinger(1, finger += step);
            Steps(1, 0.02);
        }
        return finger;
    }

    Ref<ModularInputHandler> handler;
    Ref<SheepStateMachine> sheep;
    Ref<SheepInputHandler> input;
};
}

TEST_F(SheepHandTest, StaysOnTheGroundWhileItIsOnlyHeld)
{
    const Vector3 place = Place();
    Press(1, Middle());
    // 40 steps of 0.1 are 4 pixels each way in 0.8 seconds: too little to count as carrying, so
    // the sheep just looks.
    Drag(Middle(), { 0.1f, 0.1f }, 40);
    EXPECT_TRUE(sheep->Is<StateUserInputLook>());
    EXPECT_LT(Distance(Place(), place), 0.01f);
    Lift(1);
    EXPECT_FALSE(sheep->Is<StateFalling>());
    EXPECT_EQ(handler->inputMode, ModularInputHandler::InputMode::kModeNone);
}

TEST_F(SheepHandTest, IsPutDownWhereTheFingerPoints)
{
    // The sheep isn't put back in between; each way starts where the one before has ended, which
    // is why the feet are measured anew.
    for (const Vector2 step : { Vector2(-3, 1), Vector2(3, -3), Vector2(2, 2), Vector2(0, -2) })
    {
        const Vector2 feet = Camera::Game()->WorldToScreen(Place());
        Vector2 finger = Middle();
        Press(1, finger);
        finger = Drag(finger, step, 20);
        // 0.4 seconds of rest before letting go, or the sheep would be thrown and land elsewhere.
        Drag(finger, {}, 20);
        Lift(1);
        Steps(100, 0.02);
        // The finger grips the body, but the feet are compared: they have to move by the finger's
        // whole way, for the first step (-60, 20) pixels. The 20 pixels of tolerance leave room
        // for landing and for a sheep that stirs afterwards.
        EXPECT_LT(Distance(Vector2(Camera::Game()->WorldToScreen(Place())), feet + step * 20), 20) << step.x << ", " << step.y;
    }
}

TEST_F(SheepHandTest, AFastFingerLiftsItAndASlowOneCarriesItIntoTheDepth)
{
    Vector2 finger = Middle();
    Press(1, finger);
    // 180 pixels at 600 a second: all of it becomes height, and the depth stays at 4.
    finger = Drag(finger, { 0, 12 }, 15);
    EXPECT_TRUE(sheep->Is<StateUserInputMove>());
    EXPECT_GT(Place().y, 1.5f);
    EXPECT_NEAR(Place().z, 4, 0.01f);
    // Resting for 0.2 seconds turns the release into a drop, which the falling state shows by
    // guessIntentionWhenLanded.
    finger = Drag(finger, {}, 10);
    Lift(1);
    const auto* fall = dynamic_cast<StateFalling*>(sheep->GetCurrentState());
    ASSERT_TRUE(fall && fall->guessIntentionWhenLanded) << "dropped, not thrown";
    Steps(100, 0.02);
    // The second half needs a sheep on the ground, so there is no point in going on without that.
    ASSERT_LT(Place().y, 0.1f);

    finger = Middle();
    const float depth = Place().z;
    Press(1, finger);
    // The same direction at 50 pixels a second leads away from the camera instead of up.
    finger = Drag(finger, { 0, 1 }, 50);
    EXPECT_GT(Place().z, depth + 0.3f);
    EXPECT_LT(Place().y, 1);
    // 60 pixels down after 50 up: the finger ends 10 below its start. The sheep comes nearer than
    // it was at first and hangs in the air.
    Drag(finger, { 0, -3 }, 20);
    EXPECT_LT(Place().z, depth) << "it can't be pressed into the ground";
    EXPECT_GT(Place().y, 0.5f);
}

TEST_F(SheepHandTest, IsThrownByAFling)
{
    const Vector2 finger = Middle();
    Press(1, finger);
    // Let go in full motion, 1250 pixels a second to the right, without a rest before it.
    Drag(finger, { 25, 8 }, 12);
    const Vector3 start = Place();
    Lift(1);
    const auto* fall = dynamic_cast<StateFalling*>(sheep->GetCurrentState());
    ASSERT_TRUE(fall && !fall->guessIntentionWhenLanded);
    Steps(10, 0.02);
    // 0.8 units in little more than 0.2 seconds, so it keeps flying after the finger has gone; the
    // throw stays in its plane of depth.
    EXPECT_GT(Place().x, start.x + 0.8f);
    EXPECT_NEAR(Place().z, start.z, 0.01f);
}

TEST_F(SheepHandTest, IsNeverLeftHanging)
{
    // Ways in which a carried sheep can lose its finger without a plain release. After each it has
    // to come down, lose its highlight and be ready to be taken again.
    struct
    {
        const char* how;
        std::function<void()> cut;
    } cases[] = {
        { "the finger is lost", [] { ScriptedInput::LoseFinger(1); } },
        { "the press is taken away", [this] { master->ReleaseAllInputs(false); } },
        { "everything is blocked", [this] { master->BlockAllInputs(true); } },
        { "the game pauses while it is thrown",
            [this] {
                // Finger moves and release all fall into frames in which game time stands still;
                // time runs on only afterwards.
                Time::SetScale(0);
                Drag(Middle(), { 30, 30 }, 5);
                Lift(1);
                Time::SetScale(1);
            } },
    };
    for (auto& c : cases)
    {
        const Vector2 finger = Middle();
        Press(1, finger);
        Drag(finger, { 0, 10 }, 12);
        ASSERT_TRUE(sheep->Is<StateUserInputMove>()) << c.how;
        c.cut();
        bool cameDown = false;                                  // a happy one may jump afterwards
        // Five seconds. Touching the ground once is enough, since the last frame alone could catch
        // the sheep in a jump.
        for (int i = 0; i < 250; ++i)
        {
            Steps(1, 0.02);
            cameDown |= Place().y < 0.1f;
        }
        EXPECT_TRUE(cameDown) << c.how;
        EXPECT_TRUE(handler->WantsToClaim()) << c.how;
        EXPECT_EQ(highlights->GetHighlightedObject(input), nullptr);
        // Undoes what the cases leave behind: the block, a finger that may still be down, the
        // state and the place. Otherwise the next press would not begin like the first.
        master->BlockAllInputs(false);
        ScriptedInput::LiftFinger(1);
        sheep->Force<StateIdle>();
        sheep->transform()->setPosition({ 0, 0, 4 });
        Steps(5, 0.02);
    }
}

TEST_F(SheepHandTest, UsesTheToyThatItIsSetDownOn)
{
    // A toy whose use is easy to recognise: it sends the sheep into StateWatchAround, and isFree
    // decides whether it may be used.
    struct Swing : SheepTargetProp, Highlightable
    {
        Swing() { UseActionScript = ClassInfo::Of<StateWatchAround>(); }
        bool CanBeUsed(Vector3) const override { return isFree; }
        int GetHighlightMask() const override { return HighlightProperties::HIGHLIGHT_TOYS; }
        bool isFree = true;
    };
    ModularInputHandler* box = Box({ 0.5f, 1, 4 });
    Record(box);
    auto* swing = box->object()->Add<Swing>();
    // Without its collider the box can't catch the finger meant for the sheep; it still has to be
    // found as a toy.
    box->Get<Collider>()->setEnabled(false);
    for (bool isFree : { true, false })
    {
        swing->isFree = isFree;
        const Vector2 finger = Middle();
        Press(1, finger);
        // 75 pixels up, then a rest, so that the sheep is set down and not thrown.
        Drag(Drag(finger, { 0, 15 }, 5), {}, 10);
        // Holds for the occupied toy too: the highlight doesn't depend on CanBeUsed, the release
        // does.
        EXPECT_EQ(highlights->GetHighlightedObject(input), box);
        Lift(1);
        EXPECT_EQ(sheep->Is<StateWatchAround>(), isFree);
        EXPECT_EQ(sheep->Is<StateFalling>(), !isFree);
        Steps(100, 0.02);
        sheep->Force<StateIdle>();
        Steps(2, 0.02);
    }
}

TEST_F(SheepHandTest, ThePadCarriesItAtItsHeight)
{
    const int pad = ScriptedInput::AttachPad("Pad");
    Steps(2, 0.02);
    // Claimed directly at the handler, with no button press in between; 0 is the pad's number
    // there.
    handler->ClaimControllerInput(0);
    EXPECT_TRUE(input->inputIsGamePad);
    const auto push = [&](Vector2 stick, int steps) {
        ScriptedInput::SetPad(pad, PadStick::kLeft, stick);
        Steps(steps, 0.02);
    };
    // A centred stick must not make the sheep drift.
    push({}, 20);
    EXPECT_LT(Distance(Place(), { 0, 0, 4 }), 0.1f);
    push({ 0.5f, 0.3f }, 20);
    EXPECT_GT(Place().x, 0.5f);
    EXPECT_GT(Place().z, 4.2f);
    EXPECT_LT(Place().y, 0.2f);
    const float depth = Place().z;
    // With the bumper held, the stick's vertical axis changes the height and no longer the depth.
    ScriptedInput::SetPad(pad, PadControl::kRightBumper, 1);
    push({ 0, 0.5f }, 20);
    EXPECT_GT(Place().y, 0.8f);
    EXPECT_NEAR(Place().z, depth, 0.01f);
    handler->ReleaseControllerInput(0);
    EXPECT_FALSE(input->inputIsGamePad);
    EXPECT_TRUE(sheep->Is<StateFalling>());
}

TEST_F(SheepHandTest, ItsTailIsPulledLikeARubberBand)
{
    using Mode = ModularInputHandler::InputMode;
    const Transform* tail = sheep->object()->Only<SheepPartTail>()->transform();
    const Vector3 rest = tail->localPosition();
    // Presses beside the tail's collider. The point is projected at the sheep's own depth, and the
    // finger's place is returned so that the pull can go on from there.
    const auto grab = [&](Vector3 beside) {
        const Vector3 touched = sheep->object()->Only<SheepPartTailCollider>()->transform()->position() + beside;
        const Vector2 finger = Camera::Game()->WorldToScreen({ touched.x, touched.y, Place().z });
        Press(1, finger);
        Steps(1, 0.02);
        return finger;
    };
    // Over 20 steps the ways are 60 pixels at the body, 10 at the tail, 240 upwards and 120
    // sideways. Only the last one stretches the tail far enough for a roll; the pull upwards lets
    // go of the tail and carries the sheep.
    struct { const char* how; Vector3 beside; Vector2 step; bool pulled, stretched, carried, rolls; } cases[] = {
        { "not at the tail", { -0.4f, 0 }, { 3, 0 }, false, false, true, false },
        { "a little", { -0.25f, 0 }, { 0.5f, 0 }, true, true, false, false },
        { "up and away", {}, { 0, 12 }, true, false, true, false },
        { "far", {}, { 6, 0 }, true, true, false, true },
    };
    for (const auto& c : cases)
    {
        sheep->transform()->setPosition({ 0, 0, 4 });
        sheep->Force<StateIdle>();
        // Turned the same way for each case, so that a pull to the right leads away from the body.
        sheep->Get<SheepMover>()->TurnAround(false, true);
        Steps(2, 0.02);
        const Vector2 finger = grab(c.beside);
        EXPECT_EQ(sheep->Is<StateUserInputRoll>(), c.pulled) << c.how;
        Drag(finger, c.step, 20);
        EXPECT_EQ(tail->localPosition().x > rest.x + 0.1f, c.stretched) << c.how;
        EXPECT_EQ(handler->inputMode == Mode::kModeSheepMove, c.carried) << c.how;
        Lift(1);
        Steps(1, 0.02);
        EXPECT_EQ(sheep->Is<StateRoll>(), c.rolls) << c.how;
        EXPECT_EQ(handler->inputMode, Mode::kModeNone) << c.how;
        // Compared exactly: the tail must be back at its place, not merely near it, or the offset
        // would grow with each pull.
        EXPECT_EQ(tail->localPosition(), rest) << c.how;
    }
    Steps(10, 0.02);
    EXPECT_LT(Place().x, -0.5f) << "away from the pull";
}
