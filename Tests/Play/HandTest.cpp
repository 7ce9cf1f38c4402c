// Fingers, mouse and pad on the real pasture.

#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/Fingertip.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/WorldConstraints.h"
#include "Tests/Play/Player.h"

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>

namespace
{
// Plays the running game with scripted fingers and checks what a hand does to sheep, things and
// the view. The fixture starts play and clears the pasture of adult sheep, so a test meets just
// those it spawns itself. A test then presses, moves and lifts fingers through ScriptedInput, lets
// frames pass through the player, and reads the outcome from transforms, states, sprites and the
// camera. A finger stays down until it is lifted, so a test that presses one has to end the
// gesture too. When the test is over, the fixture fails it for problems gathered on the way.
class HandTest : public testing::Test
{
protected:
    HandTest()
    {
        EXPECT_TRUE(player.StartPlaying());
        ObjectPool& pool = ObjectPool::GetInstance();           // nobody else stands in front of the finger
        for (SceneObject* sheep : pool.GetObjectsInPasture(ObjectPool::ObjectType::kSheepAdult))
            pool.TryToPoolObject(sheep, true);
        // Takes what was reported while starting and drops it, so that the destructor judges only
        // what comes after.
        player.TakeProblems();
    }
    // Runs after the test's body, so a reported problem fails a test whose own expectations all
    // held. Comparing with an empty vector makes the failure print the problems themselves.
    ~HandTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    SceneObject* NewSheep(Vector3 place)
    {
        SceneObject* sheep = ObjectPool::Spawn(ObjectPool::ObjectType::kSheepAdult, place);
        // Callers read the sheep's position after these frames, so it may differ a little from the
        // place they asked for.
        player.Frames(10);
        return sheep;
    }
    // And holds it there.
    void Carry(const SceneObject* thing, Vector2 to)
    {
        const Vector2 start = player.PlaceOf(thing);
        // Finger 1 is still down on return, so the caller has to lift it.
        ScriptedInput::PressFinger(1, start);
        for (int i = 1; i <= 60; ++i)
        {
            // Sixty equal steps with a frame after each make a drag instead of a jump: a way of
            // 600 pixels goes at 10 a frame. Counting from 1 makes the last step 60 / 60, which
            // ends on the target itself.
            ScriptedInput::MoveFinger(1, Lerp(start, to, static_cast<float>(i) / 60));
            player.Frames(1);
        }
    }
    // It stands somewhere on the pasture and can be touched again.
    static void ExpectWell(SceneObject* sheep)
    {
        // A failed ASSERT leaves only this helper, not the calling test. It has to come first, as
        // the lines below dereference the sheep.
        ASSERT_TRUE(sheep && sheep->activeInTree());
        const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
        const Vector3 place = sheep->transform()->position();
        // The distance between a place and its clamped self tells how far it lies outside the
        // bounds. Up to 1.5 is accepted, so a sheep just beyond the edge still passes.
        EXPECT_LT(Distance(place, world->ClampToBounds(place)), 1.5f) << place.x << " " << place.y << " " << place.z;
        EXPECT_NEAR(place.y, sheep->Get<SheepMover>()->groundHeight(), 0.1f);
        // The two checks differ: no finger holds it now, and it would also accept the next one.
        EXPECT_FALSE(sheep->Get<ModularInputHandler>()->HasUserInput());
        EXPECT_TRUE(sheep->Get<ModularInputHandler>()->WantsToClaim());
    }

    Player player;
};
}

TEST_F(HandTest, ASheepIsTappedCarriedToTheEdgeAndThrown)
{
    SceneObject* sheep = NewSheep({ 0, 0, 3 });
    const Vector3 start = sheep->transform()->position();
    player.Tap(sheep);
    player.Frames(2);
    EXPECT_LT(Distance(sheep->transform()->position(), start), 0.1f) << "a tap doesn't move it";

    Vector2 finger = player.PlaceOf(sheep);
    ScriptedInput::PressFinger(1, finger);
    // Changes the finger it captured by reference, so a second drag goes on where the first one
    // ended.
    const auto drag = [&](Vector2 step, int frames) {
        for (int i = 0; i < frames; ++i)
        {
            ScriptedInput::MoveFinger(1, finger += step);
            player.Frames(1);
        }
    };
    // 55 steps of (10, 8) take the finger 550 pixels to the right and 440 up, with the sheep in
    // hand.
    drag({ 10, 8 }, 55);
    const auto* machine = sheep->Get<SheepStateMachine>();
    EXPECT_TRUE(machine->Is<StateUserInputMove>());
    const float view = Camera::Game()->transform()->position().x;
    // The finger rests during this wait, so a shift of the view comes from holding the sheep at
    // the edge and not from dragging on.
    player.Wait(2);
    EXPECT_GT(Camera::Game()->transform()->position().x, view + 1) << "the camera follows at the edge";
    // The view has moved meanwhile, so the sheep must have moved through the world to be still
    // within 150 pixels of the finger.
    EXPECT_LT(Distance(player.PlaceOf(sheep), finger), 150);

    // 300 pixels to the left in 12 frames, and then the finger lifts without a rest, so the sheep
    // leaves the hand with speed. Its x is read just before that, which keeps the drag itself out
    // of the check on the flight.
    drag({ -25, 5 }, 12);
    const float x = sheep->transform()->position().x;
    ScriptedInput::LiftFinger(1);
    player.Frames(2);
    EXPECT_TRUE(machine->Is<StateFalling>());
    player.Wait(10);
    EXPECT_LT(sheep->transform()->position().x, x - 1);
    ExpectWell(sheep);
}

TEST_F(HandTest, AStillFingerTakesThingsAlongWithTheViewAndThrowsNone)
{
    // The height is the finger's y on the screen: the sheep is held near the bottom, the apple far
    // up.
    const struct { ObjectPool::ObjectType thing; float height; } cases[] = { { ObjectPool::ObjectType::kSheepAdult, 10 }, { ObjectPool::ObjectType::kFruitApple, 600 } };
    for (const auto& [type, height] : cases)
        for (const float side : { -1.f, 1.f })
        {
            SCOPED_TRACE(NameOf(type) + (side < 0 ? " to the left" : " to the right"));
            // The view starts on the side away from the one to test, at 3 for the left and at -3
            // for the right, which leaves it room to move.
            GlobalGameObjects::CameraController()->SetPosition({ -3 * side, 5.25f, -12.5f });
            SceneObject* thing = ObjectPool::Spawn(type, Helper::ProjectScreenToWorldPositionWithFixedY({ 640, 130 }, 0));
            player.Frames(10);
            // Gives x = 40 on the left and 1240 on the right, each 40 pixels from the border of a
            // view 1280 wide.
            const Vector2 finger(640 + 600 * side, height);
            Carry(thing, finger);
            const float view = Camera::Game()->transform()->position().x;
            player.Wait(1);
            // The factor makes one check serve both directions: on the left a shift of -1.5 counts
            // as 1.5.
            EXPECT_GT(side * (Camera::Game()->transform()->position().x - view), 1);
            EXPECT_NEAR(player.PlaceOf(thing).x, finger.x, 40);
            // Read while the view has been carrying the thing along. If that motion counted as the
            // hand's speed, the thing would fly off on lifting and end more than 0.3 away.
            const float x = thing->transform()->position().x;
            ScriptedInput::LiftFinger(1);
            player.Wait(0.5f);
            EXPECT_NEAR(thing->transform()->position().x, x, 0.3f);
            ObjectPool::GetInstance().TryToPoolObject(thing, true);
        }
}

TEST_F(HandTest, ASheepHeldAtTheFenceIsntThrownBackByTheView)
{
    GlobalGameObjects::CameraController()->SetPosition({ 1.5f, 5.25f, -12.5f });
    SceneObject* sheep = NewSheep(Helper::ProjectScreenToWorldPositionWithFixedY({ 640, 200 }, 0));
    Carry(sheep, { 1250, 300 });
    player.Wait(1);
    const float fence = GlobalGameObjects::WorldConstraints()->worldMax.x;
    // The finger is further out, but the sheep is stopped at the bound itself, hence the exact
    // comparison. The view doesn't stop with it, as the next check shows.
    EXPECT_FLOAT_EQ(sheep->transform()->position().x, fence);
    const float view = Camera::Game()->transform()->position().x;
    player.Frames(6);
    EXPECT_GT(Camera::Game()->transform()->position().x, view + 0.1f) << "it goes on";
    ScriptedInput::LiftFinger(1);
    player.Wait(0.5f);
    // The view was moving while the sheep stood still in the world, so the sheep slid across the
    // screen under a resting finger. That must not turn into a throw when the finger lifts.
    EXPECT_NEAR(sheep->transform()->position().x, fence, 0.3f);
}

TEST_F(HandTest, TheViewGoesAfterASheepAndThenFollowsTheHandAgain)
{
    const Transform& view = *Camera::Game()->transform();
    for (const float start : { -7.1f, -6.8f })                  // at the pasture's left end, and beside it
    {
        SCOPED_TRACE(start);
        GlobalGameObjects::CameraController()->SetPosition({ start, 5.25f, -12.5f });
        player.Frames(2);
        SceneObject* sheep = NewSheep(Helper::ProjectScreenToWorldPositionWithFixedY({ 640, 200 }, 0));
        Vector2 finger = player.PlaceOf(sheep);
        player.Throw(finger, finger + Vector2(50, 25));         // far, but not to the other end
        // It has to leave the view first, beyond x = 1280. Without this step the wait for x < 1200
        // would be over at once, with the sheep still where it was thrown from.
        ASSERT_TRUE(player.WaitUntil([&] { return player.PlaceOf(sheep).x > 1280; }, 8));
        EXPECT_TRUE(player.WaitUntil([&] { return player.PlaceOf(sheep).x < 1200; }, 8)) << "it isn't lost";
        player.Wait(2);
        const float before = view.position().x;
        finger = player.PlaceOf(sheep);
        ScriptedInput::PressFinger(1, finger);
        // Moves by 10 pixels a frame and stops near the left border. From 640 the last place sent
        // is 30, because 20 ends the loop.
        for (; finger.x > 20; finger.x -= 10)
        {
            ScriptedInput::MoveFinger(1, finger);
            player.Frames(1);
        }
        player.Wait(2);
        EXPECT_LT(view.position().x, before - 2) << "nothing holds it back";
        ScriptedInput::LiftFinger(1);
        player.Wait(3);
        ObjectPool::GetInstance().TryToPoolObject(sheep, true);
    }
}

TEST_F(HandTest, NobodyIsLeftStandingOnAStove)
{
    SceneObject* sheep = NewSheep({ 0, 0, 5 });
    const Vector2 finger = player.PlaceOf(sheep);
    ScriptedInput::PressFinger(0, finger);
    player.Frames(2);
    // Lifts the sheep by 200 pixels in a single move; the frames after it give the sheep time to
    // follow.
    ScriptedInput::MoveFinger(0, finger + Vector2(0, 200));
    player.Frames(20);
    Vector3 below = sheep->transform()->position();
    // Subtracting its distance from the ground gives the point straight beneath the hanging sheep,
    // so the stove appears right under it.
    below.y -= sheep->Get<SheepMover>()->groundDistance();
    ObjectPool::Spawn(ObjectPool::ObjectType::kPropStove, below);
    player.Frames(20);
    // The finger is still down here, so the sheep has to leave the carried state by itself, before
    // anyone lets go.
    ASSERT_FALSE(sheep->Get<SheepStateMachine>()->Is<StateUserInputMove>()) << "it doesn't rest on the stove";
    ScriptedInput::LiftFinger(0);
    player.Frames(2);
    EXPECT_TRUE(sheep->Get<SheepStateMachine>()->Is<StateFalling>());
}

TEST_F(HandTest, TakenNearTheEdgeItIsPutDownThereOrPushedFurther)
{
    const Transform& view = *Camera::Game()->transform();
    for (const float side : { -1.f, 1.f })
        for (const bool isPushed : { false, true })
        {
            // The four rounds share one pasture. This pause keeps what the last round did to the
            // view out of the position read below.
            player.Wait(2);
            // 480 pixels from the middle, which is x = 160 on the left and 1120 on the right.
            const Vector3 place = Helper::ProjectScreenToWorldPositionWithFixedY({ 640 + side * 480, 200 }, 0);
            SceneObject* sheep = NewSheep(place);
            const float before = view.position().x;
            Vector2 finger = player.PlaceOf(sheep);
            ScriptedInput::PressFinger(1, finger);
            for (int i = 0; i < 60; ++i)                        // on the way its hand trembles
            {
                // A push goes outward in each frame, 60 times 2.3 or 138 pixels. Trembling goes
                // 5.5 out and 4 back in turn, so 30 pairs gain only 45 pixels although single
                // steps are larger. The view must follow the first and ignore the second.
                ScriptedInput::MoveFinger(1, finger += { side * (isPushed ? 2.3f : i % 2 ? -4 : 5.5f), 1 });
                player.Frames(1);
            }
            ScriptedInput::LiftFinger(1);
            player.Wait(1);
            const float moved = side * (view.position().x - before);
            // A shift between 0.2 and 0.5 fails either way, so the two cases stay clearly apart.
            EXPECT_TRUE(isPushed ? moved > 0.5f : std::abs(moved) < 0.2f) << "to the side " << side << " it moved " << moved;
            ObjectPool::GetInstance().TryToPoolObject(sheep, true);
        }
}

TEST_F(HandTest, WhatStandsBesideATrunkCanBeTouched)
{
    ObjectPool::Spawn(ObjectPool::ObjectType::kPropTree, Vector3(0, 0, 3));
    const SceneObject* flower = ObjectPool::Spawn(ObjectPool::ObjectType::kConsumableFlower, Vector3(0.6f, 0, 3.3f));
    player.Wait(3);
    // Asks which handler a finger at this place would reach, without pressing one.
    const auto touched = [&](Vector2 place) { return GlobalGameObjects::InputMaster()->HitTargets(place, {}, false, false); };
    EXPECT_EQ(touched(player.PlaceOf(flower)), flower->Get<InputHandler>());
    const Camera* camera = Camera::Game();
    // The second point has the flower's x but is 1.5 high, so the tree must still get touches
    // right above the flower.
    for (const Vector3 part : { Vector3(0, 0.4f, 3), Vector3(0.6f, 1.5f, 3) })
        EXPECT_TRUE(touched(camera->WorldToScreen(part))->Get<ItemSpawner>()) << "its trunk and its crown";
}

TEST_F(HandTest, ASheepBehindAnArrowCanBeTakenWhereItIsSentTo)
{
    SceneObject* flower = ObjectPool::Spawn(ObjectPool::ObjectType::kConsumableFlower, Vector3(0, 0, 2));
    player.Wait(2);
    // The returned number is kept because hiding the highlight at the end needs it.
    const int highlight = TutorialSystem::GetTutorialDisplay()->ShowHighlight(flower, "", TutorialElementArrow::Direction::kDown, 0.5f);
    player.Wait(1);
    SceneObject* sheep = NewSheep({ 0, 0, 4 });
    SceneObject* arrow = Scenes::Named("Arrow");
    const auto isHeld = [&] { return sheep->Get<ModularInputHandler>()->HasUserInput(); };
    const Camera* camera = Camera::Game();
    const auto bringBehindArrow = [&] {
        const Vector2 shift = camera->WorldToScreen(sheep->transform()->position());
        // A sheep's position and the place where it is touched are different points on the screen,
        // so the position is shifted by the gap between the two touch places. With the position at
        // (600, 200), its touch place at (600, 240) and the arrow at (700, 400), it goes to (700,
        // 360), and the touch place lands on the arrow. Depth 4 keeps it behind the flower at 2.
        sheep->transform()->setPosition(Helper::ProjectScreenToWorldPositionWithFixedZ(shift + player.PlaceOf(arrow) - player.PlaceOf(sheep), 4));
    };
    bringBehindArrow();
    const Vector2 finger = player.PlaceOf(arrow);
    ScriptedInput::PressFinger(1, finger);
    player.Frames(3);
    EXPECT_FALSE(isHeld()) << "a tap on the arrow is the flower's";
    // The same press goes on: only moving by (40, 20) makes it a drag and hands it over from the
    // arrow to the sheep behind.
    ScriptedInput::MoveFinger(1, finger + Vector2(40, 20));
    player.Frames(3);
    EXPECT_TRUE(isHeld());
    ScriptedInput::LiftFinger(1);
    player.Frames(3);

    const auto [low, high] = Fingertip::BoxOf(*arrow->Get<Collider>());
    // The part is a fraction of the arrow's box, from (0, 0) at its low corner to (1, 1) at its
    // high one.
    const auto isArrow = [&](Vector2 part) {
        return GlobalGameObjects::InputMaster()->HitTargets(low + (high - low) * part, {}, false, false) == arrow->Get<InputHandler>();
    };
    EXPECT_TRUE(isArrow({ 0.5f, 0.1f }) && isArrow({ 0.5f, 0.9f }) && isArrow({ 0.8f, 0.55f }));
    EXPECT_FALSE(isArrow({ 0.9f, 0.1f }) || isArrow({ 0.1f, 0.1f })) << "beside its tip there's something else to touch";

    // A flower that has petals to give waits for taps, not for sheep.
    auto& petals = *flower->Get<ItemSpawner>();
    petals.AllowResourceHarvest();
    // Five taps at most, so petals that never run out fail the expectation below instead of
    // hanging the test. The sheep is brought back before each tap, since it may have walked on.
    for (int i = 0; i < 5 && petals.canBeHarvested(); ++i)
    {
        bringBehindArrow();
        player.Tap(arrow);
    }
    EXPECT_FALSE(petals.canBeHarvested());
    TutorialSystem::GetTutorialDisplay()->HideHighlight(highlight);
}

TEST_F(HandTest, ACarriedSheepIsSeenBeforeTheCloudsAndAThrownOneAmongThem)
{
    SceneObject* sheep = NewSheep({ 0, 0, 3 });
    const auto* picture = sheep->FindNamed("wool_main")->Get<SpriteRenderer>();
    const auto isInSky = [&] {
        const Vector3 place = sheep->transform()->position();
        // The cloud layer's height depends on the depth, so it is asked for at the sheep's own z.
        // Half a unit beneath already counts as sky.
        return place.y > GlobalGameObjects::WorldConstraints()->GetCloudLayerHeight(place.z) - 0.5f;
    };
    Vector2 finger = player.PlaceOf(sheep) - Vector2(0, 30);    // by its feet it gets higher
    ScriptedInput::PressFinger(1, finger);
    bool wasCarriedBelow = false;
    for (int i = 0; i < 300 && !isInSky(); ++i)
    {
        // Climbs 25 pixels a frame and then waits at 715, within the screen's height of 720. From
        // 200 that takes 21 frames.
        ScriptedInput::MoveFinger(1, finger = { finger.x, std::min(finger.y + 25, 715.f) });
        player.Frames(1);
        // In the first frames the sheep may not be in the hand yet, and then its sorting order
        // says nothing about carrying.
        if (!sheep->Get<SheepStateMachine>()->Is<StateUserInputMove>())
            continue;
        wasCarriedBelow = true;
        ASSERT_EQ(picture->sortingOrder(), 16) << i;
    }
    // Without the first condition the loop could have ended with no frame in which the order was
    // checked.
    ASSERT_TRUE(wasCarriedBelow && isInSky());
    player.Frames(3);
    EXPECT_EQ(picture->sortingOrder(), 16);
    ScriptedInput::LiftFinger(1);
    player.Frames(2);
    ASSERT_TRUE(isInSky());
    EXPECT_EQ(picture->sortingLayer(), "Clouds");
    // One less than in the hand, and now within the clouds' own layer.
    EXPECT_EQ(picture->sortingOrder(), 15);
    player.Wait(5);
    EXPECT_EQ(picture->sortingLayer(), "Default");
    EXPECT_EQ(picture->sortingOrder(), 0);
}

TEST_F(HandTest, SheepSurviveWhateverFingersDo)
{
    std::vector<Ref<SceneObject>> flock;
    for (int i = 0; i < 6; ++i)
        flock.push_back(NewSheep({ static_cast<float>(i) * 2 - 5, 0, static_cast<float>(i % 3) + 2 }));

    // A fixed seed repeats the same gestures, so a failure can be played again.
    Random::Seed(6140);
    InputMaster* master = GlobalGameObjects::InputMaster();
    const int pad = ScriptedInput::AttachPad("Pad");
    const auto anywhere = [] { return Vector2(Random::Float(0, 1280), Random::Float(0, 720)); };
    for (int step = 0; step < 3000; ++step)
    {
        const int finger = Random::Int(0, 3);
        // The ranges weigh the gestures: 0 to 4 press on a sheep, 5 to 11 move, 12 to 14 lift, and
        // 15 to 18 are one rare event each. Above that only time passes. Nothing tracks which
        // fingers are down, so moves without a press and second presses are part of the mix.
        const int gesture = Random::Int(0, 20);
        if (gesture < 5)
            ScriptedInput::PressFinger(finger, player.PlaceOf(Random::Pick(flock)));
        else if (gesture < 12)
            ScriptedInput::MoveFinger(finger, anywhere());
        else if (gesture < 15)
            ScriptedInput::LiftFinger(finger);
        else if (gesture == 15)
            ScriptedInput::LoseFinger(finger);
        else if (gesture == 16)
            ScriptedInput::SetPad(pad, PadControl::kAction1, static_cast<float>(finger % 2));
        else if (gesture == 17)
            ScriptedInput::SetPad(pad, PadStick::kLeft, Random::InsideCircle(1));
        else if (gesture == 18)
            master->ReleaseAllInputs(finger != 0);
        for (const Ref<SceneObject>& sheep : flock)
            sheep->Get<FlockSheep>()->health.setValue(0);       // fingers make clouds flash, too
        player.Frames(Random::Int(1, 6));
    }
    // The random steps may end with fingers down, and the flock can't come to rest in a hand.
    for (int finger = 0; finger < 3; ++finger)
        ScriptedInput::LiftFinger(finger);
    ScriptedInput::DetachPad(pad);
    const auto closeDialogs = [&] {                             // that a finger opened when it came by
        // The comma waits first and looks afterwards, so a dialog that opens only after another
        // has closed is caught too. Ten rounds are the limit.
        for (int i = 0; i < 10 && (player.Wait(1), PopupQueue::GetCurrentPopup()); ++i)
            PopupQueue::CloseCurrentPopup();
    };
    closeDialogs();
    if (GlobalGameObjects::StateHandler()->GetState() == StateHandler::State::Menu)         // a finger led there
        EXPECT_TRUE(player.StartPlaying());
    player.Wait(20);
    closeDialogs();
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const auto isBack = [&](const SceneObject* sheep) {
        const Vector3 place = sheep->transform()->position();
        return Distance(place, world->ClampToBounds(place)) < 1 && place.y - sheep->Get<SheepMover>()->groundHeight() < 0.1f;
    };
    // The result isn't checked, as this only gives time. ExpectWell then judges each sheep and
    // shows which condition failed.
    player.WaitUntil([&] { return std::ranges::all_of(flock, isBack); }, 90);       // who was thrown far out walks back, some day; others jump for joy
    EXPECT_FALSE(master->HasActiveInputs());
    for (SceneObject* sheep : flock)
        ExpectWell(sheep);
}
