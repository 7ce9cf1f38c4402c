/*
 * Moves a sheep through the air and decides how the flight ends. Each frame AfterUpdateState first
 * looks for obstacles, then for the ground, and only if neither has started another state does it
 * pose ears and body and pass the force to the mover. Obstacles beside the sheep stop it; those
 * below make it bounce, ride a trampoline or roll down a ramp. The force is shared by all of these
 * steps, so their order matters.
 */
#include "Scripts/Sheep/States/StateFalling.h"

#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/ItemCollider.h"
#include "Scripts/Items/Toys/TrampolineController.h"
#include "Scripts/Sheep/CollisionController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/SideObstacle.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateCrashed.h"
#include "Scripts/Sheep/States/StateLanding.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/TargetState.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class ChallengeBabyTrampoline;
class ChallengeCollectHappystarSingle;
class ChallengeRampStart;
class ChallengeSheepImpact;
class ChallengeThrowSheep;
class TutorialThrowSheep;

const ComponentClass<StateFalling> StateFalling::registered = StateClass<StateFalling>("StateFalling");

static constexpr float kFastEnoughToRoll = 3;
static constexpr float kSlowestSlide = 1.5f;                    // off what it fell onto
static constexpr int kMaximumBounces = 5;                       // between two things; then it slips past them
static constexpr float kNewbornSeconds = 6;

void StateFalling::BeginState(ISheepState* previousState)
{
    // Only a sheep that was carried has a swing to lose. After any other state mSwing keeps no
    // body from here, and SwingBack has nothing to do.
    if (const auto* carried = dynamic_cast<const StateUserInputMove*>(previousState))
        mSwing = carried->GetSwing();
    mSheepAnimationController->ForcePlayAnimation(Animations::FullFalling);
    mMover = Get<SheepMover>();
    mInputHandler = Get<ModularInputHandler>();
    mEars = { GetSheepPart<SheepPartEarLeft>(), GetSheepPart<SheepPartEarRight>() };
    mLastPosition = mStartPosition = transform()->position();
    mMover->SetDirection(Vector3(0, 0.001f, 0));                // it doesn't stand any more
    ListenToCollisions();
    Get<CollisionController>()->ActivateIncreasedCollider();
}

void StateFalling::EndState(ISheepState*)
{
    const Vector3 position = transform()->position();
    const Vector3 mark = position + Checkmark::OFFSET_SHEEP;
    ChallengeController::OnChallengeProgress<ChallengeCollectHappystarSingle>(mark);
    TutorialSystem::FinishTutorial<TutorialThrowSheep>(0, false, mark);
    // Counts as a throw only if it came down more than 3 units from where it started, height
    // included.
    if (Distance(position, mStartPosition) > 3)
        ChallengeController::OnChallengeProgress<ChallengeThrowSheep>(mark);
    mMover->StopMovement();
    // SwingBack moved the legs by hand, so they have to be put back by hand.
    if (mSwing.legs)
    {
        mSwing.legs->transform()->setLocalPosition({});
        mSwing.legs->transform()->setLocalRotation({});
    }
    force = {};
    Get<CollisionController>()->DeactivateIncreasedCollider();
}

void StateFalling::AfterUpdateState()
{
    // True means that another state has been forced. Nothing below may touch the sheep then, or it
    // would disturb that state.
    if (CheckCollision())
        return;
    // Near the ground but over an obstacle it doesn't land: BounceOff has to bring it clear of the
    // thing first.
    if (mMover->groundDistance() < 0.1f && !mObstacleY)
        return TouchDown();
    TrailEars();
    SwingBack();
    mLastPosition = transform()->position();

    // The air takes half a unit per second off the sideways speed every second: from 2 to 1 takes
    // two seconds.
    force.x = MoveTowards(force.x, 0, 0.5f * Time::DeltaTime());
    // The push upwards goes out once, before it is cleared. That holds for the first frame and for
    // the 3 that BounceOff sets during CheckCollision.
    mMover->SetDirection(force);
    force.y = 0;                                                // from now on gravity alone counts
    mSheepEventController->Throw("OnSheepFalling");
}

void StateFalling::TouchDown()
{
    // At 4 it rolls on with a force of 0.4; at exactly 3 or less it lands.
    if (std::abs(force.x) > kFastEnoughToRoll)
        return mSheepStateMachine->Force<StateRoll>([&](StateRoll& roll) { roll.force.x = force.x * 0.1f; });
    mSheepStateMachine->Force<StateLanding>([&](StateLanding& landing) {
        landing.forceX = force.x;
        landing.guessIntentionWhenLanded = guessIntentionWhenLanded;
    });
}

void StateFalling::TrailEars()
{
    // Points back to where the sheep came from, so that the ears trail behind. A mirrored sheep
    // has its x turned round, because the ears turn with it.
    Vector3 way = mLastPosition - transform()->position();
    if (transform()->localScale().x < 0)
        way.x = -way.x;
    const float angle = std::atan2(way.y, way.x) * Maths::kRadiansToDegrees;
    for (const Ref<SceneObject>& ear : mEars)
        if (ear)
        {
            // Falling by (1, -1) gives a way of (-1, 1) and an angle of 135 degrees. An ear that
            // points right takes it as it is, one that points left gets half a turn more, 315.
            const bool pointsLeft = ear->transform()->localScale().x > 0;
            ear->transform()->setEulerAngles({ 12, 0, pointsLeft ? angle + 180 : angle });
        }
}

// The clip has just put the body where it belongs. A lamb's legs hang beside it.
void StateFalling::SwingBack()
{
    if (!mSwing.body)
        return;
    const float side = transform()->worldScale().x < 0 ? -1.f : 1.f;
    // The tilt goes at a steady 120 degrees per second, so 60 are gone after half a second. The
    // lag shrinks by a share of what is left, quickly at first and then ever more slowly.
    mSwing.tilt = MoveTowards(mSwing.tilt, 0, 120 * Time::DeltaTime());
    mSwing.lag = Lerp(mSwing.lag, Vector3::zero(), 8 * Time::DeltaTime());
    Transform* body = mSwing.body->transform();
    body->Rotate(Vector3::forward(), mSwing.tilt * side);
    body->setLocalPosition(body->localPosition() + Vector3(mSwing.lag.x * side, mSwing.lag.y));
    if (mSwing.legs)
    {
        mSwing.legs->transform()->setLocalPosition(body->localPosition());
        mSwing.legs->transform()->setLocalRotation(body->localRotation());
    }
}

void StateFalling::HandleCollisions(const std::vector<CollisionInformation>& collisions)
{
    // One that lies there already can't be crashed, so KnockOver returns false and lasting contact
    // doesn't count again.
    for (const CollisionInformation& contact : collisions)
        if (StateCrashed::KnockOver(contact.gameObject))
            ChallengeController::OnChallengeProgress<ChallengeSheepImpact>(1, true, NO_ITEM,
                transform()->position() + Checkmark::OFFSET_SHEEP);
}

// ---------------------------------------------------------------- What lies in the way

bool StateFalling::CheckCollision()
{
    const Vector3 position = transform()->position();
    const float width = mInputHandler->colliderSize().x;
    const Vector3 center = position + Vector3(mInputHandler->averageColliderCenter().x, 0);
    float x = position.x;
    mObstacleY.reset();
    for (Collider* obstacle : Physics::Sphere(center, width, Layers::MaskOf(LayerID::CollisionObject3D)))
    {
        // Rays at both edges and the middle start 2 above the feet and end at their height. So
        // they find tops that the sheep has sunk into, even if only one side is over them.
        for (const float offset : { width / 2, -width / 2, 0.f })
        {
            Hit hit;
            if (obstacle->Ray({ center + Vector3(offset, 2), Vector3::down() }, 2, hit) && HandleCollisionOnTopOfObstacle(hit))
                return true;
        }
        // Without sideways speed there is nothing to stop. From the sixth bounce on the sides no
        // longer count, or it could hop between two things forever.
        if (force.x == 0 || mBounces > kMaximumBounces)
            continue;
        if (const auto stop = SideObstacle::FindStop(*obstacle, center, width, force.x))
        {
            x = *stop;
            // A sheep stopped on its way right gets -1, so BounceOff later sends it left. The
            // cleared force also skips the side check for the remaining obstacles.
            mWayOff = -Sign(force.x);
            force.x = 0;
        }
    }
    // Height is only ever raised here, to the highest top found; x is where the side stopped it,
    // or unchanged.
    mMover->Place({ x, std::max(position.y, mObstacleY.value_or(position.y)), position.z });
    return false;
}

bool StateFalling::HandleCollisionOnTopOfObstacle(const Hit& hit)
{
    const Collider& obstacle = *hit.collider;
    const float sink = mSheepAnimationController->isBaby() ? 0 : 0.2f;
    const float ground = mMover->GetGroundHeight(hit.point);
    // A grown sheep sinks 0.2 into what it falls on, but the top stays at least 0.05 above the
    // ground. A hit at 1 over ground 0 gives 0.8; a hit at 0.1 gives 0.05 instead of -0.1.
    const float top = hit.point.y - std::min(sink, hit.point.y - ground - 0.05f);
    // Several rays and obstacles can report a top in one frame; the highest wins. It is noted even
    // if the feet are still above it, which keeps AfterUpdateState from landing.
    mObstacleY = std::max(top, mObstacleY.value_or(top));
    if (transform()->position().y >= top)
        return false;

    // The collider may sit on the trampoline itself or on a part that refers to its item. For any
    // other item the cast gives null.
    TrampolineController* trampoline = obstacle.Get<TrampolineController>();
    if (const ItemCollider* part = obstacle.Get<ItemCollider>(); part && !trampoline)
        trampoline = dynamic_cast<TrampolineController*>(part->item.get());
    if (trampoline && RideTrampoline(*trampoline))
        return true;
    if (obstacle.object()->tag() == "Ramp")
    {
        RollDownRamp(obstacle);
        return true;
    }
    BounceOff(trampoline);
    return false;
}

bool StateFalling::RideTrampoline(TrampolineController& trampoline)
{
    const Vector3 position = transform()->position();
    const bool towardsIt = Sign(force.x) == Sign(trampoline.transform()->position().x - position.x);
    // It has to drift towards the middle, slower than 1.5. At x 2 with the trampoline at 3, a
    // force of 1 can ride if CanBeUsed agrees, while 2 just bounces off.
    const bool rides = towardsIt && std::abs(force.x) < kSlowestSlide && trampoline.CanBeUsed(position);
    if (mSheepAnimationController->isBaby() && mFlockSheep->GetLifeTime() < kNewbornSeconds)
        ChallengeController::OnChallengeProgress<ChallengeBabyTrampoline>(position + Checkmark::OFFSET_SHEEP);
    if (rides)
    {
        // The trampoline names the class of the state to add. The cast is unchecked, so that class
        // must derive from TargetState.
        auto* ride = static_cast<TargetState*>(object()->AddByClass(trampoline.UseAction()));
        ride->target = &trampoline;
        mSheepStateMachine->ForceState(ride);
    }
    return rides;
}

void StateFalling::RollDownRamp(const Collider& ramp)
{
    const Vector3 position = transform()->position();
    const float fromMiddle = position.x - ramp.transform()->position().x;
    // A sheep faster than 0.5 keeps its direction at 0.5. A slower one rolls away from the middle:
    // 0.25 to the right of it gives 0.75, and one unit or more away gives 0.
    const float push = std::abs(force.x) > 0.5f ? 0.5f * Sign(force.x) : Clamp01(1 - std::abs(fromMiddle)) * Sign(fromMiddle);
    ChallengeController::OnChallengeProgress<ChallengeRampStart>(position + Checkmark::OFFSET_SHEEP);
    if (auto* needs = Get<SheepNeedHandler>())
        needs->OnNeedSolved(SheepNeedSolution::Solution::kRamp);
    mSheepStateMachine->Force<StateRoll>([&](StateRoll& roll) { roll.force.x = push; });
}

void StateFalling::BounceOff(TrampolineController* trampoline)
{
    // Only a sheep on its way down bounces, or one on the ground. While it rises out of the
    // obstacle, the same contact neither pushes nor counts again.
    if (mMover->direction().y < 0 || mMover->isGrounded())
    {
        mMover->ResetVelocity();
        force.y = 3;
        ++mBounces;
        if (trampoline)
            trampoline->StartBounce();
    }
    // Loses a fifth of its sideways speed but keeps at least 1.5, so that it gets off the thing: 4
    // becomes 3.2, and 1 becomes 1.5. One without speed goes the way of mWayOff.
    const float slide = std::max(std::abs(force.x) * 0.8f, kSlowestSlide);
    force.x = slide * (force.x == 0 ? mWayOff : Sign(force.x));
}
