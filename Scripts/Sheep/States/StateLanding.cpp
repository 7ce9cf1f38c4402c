/*
 * Brings a sheep down to earth: BeginState sets off the clip, dust, laughter and sound,
 * AfterUpdateState lets the sideways slide die away, and GoOn picks what comes next. forceX and
 * the two flags must be set before the state begins; from the first update on, forceX holds the
 * current speed of the slide instead. EndState raises the play value, puts the body part back and
 * reports the throw to the needs.
 */
#include "Scripts/Sheep/States/StateLanding.h"

#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/AI/PlanMoveRandomly.h"
#include "Scripts/Sheep/Flock/FlockInView.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/SideObstacle.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateLaughing.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/WorldConstraints.h"

class TutorialHappyStars;

const ComponentClass<StateLanding> StateLanding::registered = StateClass<StateLanding>("StateLanding");

void StateLanding::BeginState(ISheepState* previousState)
{
    mMover = Get<SheepMover>();
    const AnimationData& clip = playLightningAnimation ? Animations::FullLandingLightning : Animations::FullLanding;
    mSheepAnimationController->ForcePlayAnimation(clip);
    mDuration = mSheepAnimationController->GetAnimationDuration(clip) - 0.1f;
    // The slide starts at half the speed handed in. The dust raised below still uses the full
    // forceX, which isn't overwritten until the first update.
    mStartForce = forceX * 0.5f;
    mBody = GetSheepPart<SheepPartBody>();
    if (mBody)
        mDefaultbodyPosition = mBody->transform()->localPosition();
    RaiseDust();
    MakeOthersLaugh();
    PlayLandingSound(previousState);
}

void StateLanding::EndState(ISheepState*)
{
    // Read before success is reported, so that nothing set off by the report can change the
    // answer.
    const bool starsWait = TutorialSystem::GetTutorialState<TutorialHappyStars>() == Tutorial::TutorialState::kStateAvailable;
    mFlockSheep->playValue += PLAY_VALUE_CHANGE;
    FlockInView::Follow(*object());
    if (mBody)
        mBody->transform()->setLocalPosition(mDefaultbodyPosition);
    OnStateSucceded();
    if (starsWait)
        Get<PlanController>()->ResetTimeToNextPlan();
    if (auto* needs = Get<SheepNeedHandler>())
        needs->OnNeedSolved(SheepNeedSolution::Solution::kThrow);
}

void StateLanding::RaiseDust() const
{
    const bool baby = mSheepAnimationController->isBaby();
    const Vector3 place = transform()->position() + Vector3(forceX * (baby ? 0.05f : 0.1f), 0.15f, -0.05f);
    SceneObject* dust = ObjectPool::Spawn(ObjectPool::ObjectType::kSheepDustParticle, place, baby ? 1 : 0);
    if (auto* mark = dust ? dust->Get<SaveGameObjectPool>() : nullptr)
        mark->save = false;
}

void StateLanding::MakeOthersLaugh() const
{
    const Vector3 position = transform()->position();
    for (PlanController* other : Get<PlanController>()->FindAvailableController(2, position))
    {
        const bool looksLeft = other->transform()->localScale().x >= 0;
        // A sheep facing left ignores a landing to its right, and one facing right ignores a
        // landing to its left, so laughter comes from those that look towards it.
        if (looksLeft == (position.x >= other->transform()->position().x))
            continue;
        other->InterruptPlan(ClassInfo::Of<StateLaughing>());
        other->GetSheep()->mood += 5;
    }
}

void StateLanding::PlayLandingSound(const ISheepState* previousState) const
{
    using Type = SheepSoundController::SheepSoundType;
    // A null previous state fails this cast and the one below, and so counts as a plain landing
    // without progress.
    const bool rolled = dynamic_cast<const StateRoll*>(previousState);
    Get<SheepSoundController>()->PlaySound(rolled ? Type::kRollImpact : Type::kLanded);
    if (dynamic_cast<const StateFalling*>(previousState))
        AchievementManager::AddProgress(Achievements::SHEEP_IMPACT, 1);
}

void StateLanding::AfterUpdateState()
{
    // Once SetBack returns true the start force is gone, and the slide doesn't resume.
    if (forceX != 0 && SideObstacle::SetBack(*mMover, forceX))
        mStartForce = 0;
    // Fades over one second: a forceX of 4 handed in starts the slide at 2, gives 1.5 after 0.25
    // seconds and 0 from 1 second on.
    forceX = mStartForce * (1 - Clamp01(mTimer));
    mMover->SetDirection(Vector3(forceX, 0, 0));
    mTimer += Time::DeltaTime();
    if (mTimer >= mDuration)
        GoOn();
}

void StateLanding::GoOn()
{
    PlanController* plans = Get<PlanController>();
    const Vector3 place = transform()->position();
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    // The bounds are flat, so their y is compared with the sheep's z. A sheep outside them is sent
    // on a random walk before its intention is considered; with no world constraints it counts as
    // inside.
    if (world && (place.x < world->worldMin.x || place.x >= world->worldMax.x || place.z < world->worldMin.y || place.z > world->worldMax.y))
        plans->StartNewPlan<PlanMoveRandomly>();
    else if (guessIntentionWhenLanded)
        plans->StartGuessIntention();
    else
        mSheepStateMachine->EndState();
}
