/*
 * Turns the sheep into a ball that rolls until it gets too slow, hits something or leaves the
 * world. force has to be set beforehand; BeginState scales it, hides the body and puts a ball
 * prefab in its place. Each frame AfterUpdateState reads what HandleCollisions left in mCrashed
 * and mCollidesWithRamp, moves the sheep, compares its recent speed with a minimum and, once
 * crashed, forces StateLanding with the force that is left. EndState undoes the swap and pays out
 * the play value, the solved need and the challenges.
 */
#include "Scripts/Sheep/States/StateRoll.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/Ticker.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/InteractiveProp.h"
#include "Scripts/Items/Prop.h"
#include "Scripts/Items/RollTarget.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/CollisionController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Flock/FlockInView.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/SheepSprite.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/SideObstacle.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateCrashed.h"
#include "Scripts/Sheep/States/StateLanding.h"
#include "Scripts/Sheep/States/StateUserInputRoll.h"
#include "Scripts/Sheep/WoolSpriteProvider.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ColorZones/ColorizableSheep.h"
#include "Scripts/World/WorldConstraints.h"

class ChallengeCollectHappystarSingle;
class ChallengeFarRoll;
class ChallengeHitSheep;
class ChallengeParrotRoll;
class ChallengeRamp;
class ChallengeSheepRoll;
class TutorialRollSheep;

const ComponentClass<StateRoll> StateRoll::registered = StateClass<StateRoll>("StateRoll");

using Hat = BaseAnimationController::Hat;
using HatType = BaseAnimationController::HatType;

static constexpr float kRim = 0.03f;                            // free around the picture of the ball
static constexpr float kLegs = 0.42f;                           // how far its legs stick out
static constexpr float kRampSpeed = 3;                          // upwards
static constexpr float kMoment = 9.5f * Ticker::kTick;          // seconds of the way that tell how fast it is

template <class Challenge> static void Report(const SceneObject& sheep)
{
    ChallengeController::OnChallengeProgress<Challenge>(sheep.transform()->position() + Checkmark::OFFSET_SHEEP);
}

static void SolveNeed(const SceneObject& sheep, SheepNeedSolution::Solution solution)
{
    if (auto* needs = sheep.Get<SheepNeedHandler>())
        needs->OnNeedSolved(solution);
}

// ---------------------------------------------------------------- Beginning and end

void StateRoll::BeginState(ISheepState* previousState)
{
    mSheepMover = Get<SheepMover>();
    mChild = GetSheepPart<SheepPartBody>();
    // For a baby the parent is hidden instead. mChild keeps whichever it was, because EndState has
    // to switch on the same object.
    if (mChild && mSheepAnimationController->isBaby())
        mChild = mChild->parent();
    if (mChild)
        mChild->setActive(false);
    ListenToCollisions();

    // After a pull, force.x is a drag length, and dividing by the longest drag makes it a share.
    // Half a drag gives a push of 0.5: a force midway between minimum and maximum, and an
    // animation speed of 1.5. From any other state the share is expected directly.
    const auto* pulled = dynamic_cast<const StateUserInputRoll*>(previousState);
    const float push = std::abs(force.x) / (pulled ? pulled->GetMaxDragLength() : 1);
    force = { Sign(force.x) * Lerp(MINIMUM_FORCE, MAXIMUM_FORCE, push), 0, 0 };
    CreateBall(1.25f + 0.5f * push);

    mLastPosX = transform()->position().x;
    mSheepMover->TurnAround(force.x > 0, true);
    RefreshColors();
    Get<SheepSoundController>()->PlaySound(SheepSoundController::SheepSoundType::kRolling);
    // EndState has to undo this, or the sheep would keep the larger collider.
    Get<CollisionController>()->ActivateIncreasedCollider();
    ISheepStateExtendable::BeginState(previousState);
}

void StateRoll::EndState(ISheepState* nextState)
{
    TutorialSystem::FinishTutorial<TutorialRollSheep>(0, false, transform()->position() + Checkmark::OFFSET_SHEEP);
    Report<ChallengeSheepRoll>(*object());
    Report<ChallengeCollectHappystarSingle>(*object());
    // At once: whatever comes next looks for the one body of the sheep, and the ball has one too.
    DestroyNow(mRollSheep);
    if (mChild)
        mChild->setActive(true);
    mSheepMover->StopMovement();
    // Standing, it is wider than the ball: it would climb what it ran into.
    if (mCrashed && mSheepMover->isGrounded())
        SideObstacle::SetBack(*mSheepMover, mSheepMover->IsFlipped() ? 1.f : -1.f);
    mFlockSheep->playValue += PLAY_VALUE_CHANGE;
    FlockInView::Follow(*object());
    if (auto* handler = Get<ModularInputHandler>(); handler && !handler->HasUserInput())
        handler->inputMode = ModularInputHandler::InputMode::kModeNone;
    RefreshColors();
    Get<SheepSoundController>()->StopSound();
    Get<CollisionController>()->DeactivateIncreasedCollider();
    SolveNeed(*object(), SheepNeedSolution::Solution::kRoll);
    ISheepStateExtendable::EndState(nextState);
}

// Called when body and ball have changed places, at both ends of the roll.
void StateRoll::RefreshColors() const
{
    if (auto* colors = Get<ColorizableSheep>())
        colors->UpdateSprites();
}

// ---------------------------------------------------------------- The ball

void StateRoll::CreateBall(float animationSpeed)
{
    const bool baby = mSheepAnimationController->isBaby();
    auto* ball = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", baby ? "prefab_sheep_baby_roll" : "prefab_sheep_man_roll");
    // The movement doesn't use the ball, so without a prefab the roll still runs its course.
    if (!ball)
        return;
    mRollSheep = Copy(ball, transform()->position(), Quaternion::Euler(12, 0, 0), object());
    mRollSheep->transform()->setLocalScale(Vector3::one());
    if (!baby)
        mRollSheep->transform()->setLocalPosition(mRollSheep->transform()->localPosition() + Vector3(-0.25f, 0));

    Animator* animator = mRollSheep->InChildren<Animator>();
    animator->setSpeed(animationSpeed);
    if (baby)
        animator->Play("babyanimation_roll");
    else
        ShowWool(*animator);
    ShowFace();
    SetColor();
}

void StateRoll::ShowWool(Animator& animator) const
{
    const WoolSizeController::WoolSize size = Get<WoolSizeController>()->GetWoolSize();
    const bool hasWool = size != WoolSizeController::WoolSize::kSizeNone;
    SheepSprite* body = mRollSheep->Only<SheepPartBody>()->Get<SheepSprite>();
    // Without a picture for this size the prefab's sprite and height stay.
    if (Sprite* picture = GlobalGameObjects::WoolSpriteProvider()->GetRollSpriteForWoolSize(size))
    {
        body->spriteRenderer()->setSprite(picture);
        Transform* ball = body->transform()->parent();          // lies on the ground, however large it is
        // The centre lies half a picture above the ground, less the rim: a half height of 0.6
        // gives 0.57. With 0.4 it would be 0.37, so the legs decide and it is 0.42.
        ball->setLocalPosition({ ball->localPosition().x, std::max(picture->bounds().extents.y - kRim, kLegs), 0 });
    }
    if (hasWool)
        body->transform()->setLocalPosition(body->transform()->localPosition() + Vector3(0, 0, -0.0001f));
    animator.Play(hasWool ? "man_roll_wooled" : "roll_naked");
}

// It's still the same sheep, and its hat stays on.
void StateRoll::ShowFace() const
{
    const Hat hat = mSheepAnimationController->GetHatSprite();
    const HatType type = mSheepAnimationController->GetHatType();
    const bool baby = mSheepAnimationController->isBaby();
    if (!baby)
    {
        const bool female = mFlockSheep->gender() == FlockSheep::SheepGender::Female;
        mRollSheep->FindNamed("eyes_female")->setActive(female);
        mRollSheep->FindNamed("eyes_male")->setActive(!female);
    }
    mRollSheep->FindNamed("ears")->setActive(type != HatType::kHelmet);
    // With no hat, or no front view of it, the prefab's hat sprite is left alone.
    const HatSpriteProvider* pictures = type == HatType::kNone ? nullptr : GlobalGameObjects::HatSpriteProvider();
    if (!pictures)
        return;
    const HatSpriteProvider::HatSprites& views = (baby ? pictures->GetBabyHatSprites(hat) : pictures->GetHatSprites(hat)).front;
    if (const auto view = views.find(HatSpriteAnimationData::HatOrientation::kFront); view != views.end())
        mRollSheep->FindNamed("hat")->Get<SpriteRenderer>()->setSprite(view->second);
}

void StateRoll::SetColor() const
{
    // Hidden parts get the material too; only wool takes the colour of the wool.
    for (SheepSprite* sprite : mRollSheep->AllInChildren<SheepSprite>(Inactive::Include))
    {
        sprite->spriteRenderer()->setSharedMaterial(mSheepAnimationController->sharedMaterial());
        if (sprite->spriteType == SheepSprite::SheepSpriteType::kWool)
            sprite->spriteRenderer()->setColor(mSheepAnimationController->GetWoolColor());
    }
}

// ---------------------------------------------------------------- A frame

void StateRoll::AfterUpdateState()
{
    // Frames without time, as in a pause, are skipped whole, so that they neither measure a speed
    // nor use up a ramp contact.
    if (Time::DeltaTime() == 0)
        return;
    if (UpdateExtension())
        return mSheepStateMachine->EndState();

    mTimeActive += Time::DeltaTime();
    CountFarRoll();
    // Has to come before Move, which clears mCollidesWithRamp; the other way round no ramp would
    // ever be noticed.
    LeaveRamp();
    Move();
    mSheepEventController->Throw("OnSheepRolling");

    const float speed = std::abs(GetMovementDelta());
    if (IsLeavingWorld())
    {
        mCrashed = true;
        // Repeats with each frame that it rolls on outside: a force of 10 becomes 2, then 0.4.
        force.x *= 0.2f;
    }
    // Early on, mDelta covers too little of the way to judge by, so slowness counts only after
    // 11.5 ticks.
    if (speed < MIN_SPEED && mTimeActive > kMoment + 2 * Ticker::kTick)
        mCrashed = true;
    // A sheep that crashes in the air goes on until it touches the ground or hardly moves
    // sideways.
    if (mCrashed && (mSheepMover->isGrounded() || speed < 0.001f))
        return mSheepStateMachine->Force<StateLanding>([&](StateLanding& landing) { landing.forceX = force.x; });
    RecordFrame();
}

void StateRoll::CountFarRoll()
{
    // The timer passes 0 once and is then left alone, so one countdown reports one far roll.
    if (mFarRollTimer <= 0)
        return;
    mFarRollTimer -= Time::DeltaTime();
    if (mFarRollTimer <= 0)
        Report<ChallengeFarRoll>(*object());
}

void StateRoll::LeaveRamp()
{
    // A ramp is left when a frame without contact follows one with it. The reward comes here and
    // not on touching.
    if (mCollidedWithRampLastFrame && !mCollidesWithRamp)
    {
        mFlockSheep->mood += 5;
        Report<ChallengeRamp>(*object());
        SolveNeed(*object(), SheepNeedSolution::Solution::kRamp);
    }
    mCollidedWithRampLastFrame = mCollidesWithRamp;
}

// The mover multiplies sideways motion by the walking speed.
void StateRoll::Move()
{
    // A force.x of 6 with a mover speed of 2 is handed over as 3, which the mover makes 6 again.
    const float sideways = force.x / mSheepMover->speed;
    // Used up here: HandleCollisions must set it again for the next frame, or the lift ends. On a
    // ramp the force doesn't fade.
    const bool onRamp = std::exchange(mCollidesWithRamp, false);
    if (!onRamp)
        force.x = MoveTowards(force.x, 0, SPEED_DECREASE_VALUE * Time::DeltaTime());
    mSheepMover->SetDirection(Vector3(sideways, onRamp ? kRampSpeed : 0, 0));
}

void StateRoll::RecordFrame()
{
    const float x = transform()->position().x;
    const float deltaX = x - std::exchange(mLastPosX, x);
    mMovedDistance += std::abs(deltaX);
    // A start at rest isn't recorded, as its zero would pull the measured speed down; later
    // standstills count.
    if (deltaX == 0 && mDelta.empty())
        return;                                                 // it moves from the next frame on
    mDelta.push_back({ deltaX, Time::DeltaTime() });
    // The oldest frame goes as long as the others still cover kMoment. With frames of one tick ten
    // remain: eleven less one leave 10 ticks, ten less one only 9. The newest stays in any case,
    // since 0 is below kMoment.
    while (SumOfDeltas().time - mDelta.front().time >= kMoment)
        mDelta.pop_front();
}

StateRoll::MovementDelta StateRoll::SumOfDeltas() const
{
    MovementDelta sum;
    for (const MovementDelta& delta : mDelta)
        sum = { sum.deltaX + delta.deltaX, sum.time + delta.time };
    return sum;
}

float StateRoll::GetMovementDelta() const
{
    // The result is signed, in units per second; with nothing recorded yet it is 0.
    const MovementDelta sum = SumOfDeltas();
    return sum.time > 0 ? sum.deltaX / sum.time : sum.deltaX;
}

bool StateRoll::IsLeavingWorld() const
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const float x = transform()->position().x;
    // Only the way outwards counts: a sheep that is outside but rolls back in isn't stopped.
    return world && ((force.x < 0 && x < world->worldMin.x) || (force.x > 0 && x > world->worldMax.x));
}

// ---------------------------------------------------------------- What it rolls into

void StateRoll::HandleCollisions(const std::vector<CollisionInformation>& collisions)
{
    if (mCrashed)
        return;
    // Whatever the sheep touched when it began to roll doesn't stop it.
    const bool isUnderWay = mMovedDistance > 0.15f && mTimeActive > Time::FixedStep();
    for (const CollisionInformation& contact : collisions)
    {
        const SceneObject* other = contact.gameObject;
        // Objects on the layer CollisionObject3D are the exception: they count from the start.
        if (!other || (!isUnderWay && other->layer() != LayerID::CollisionObject3D))
            continue;
        if (other->tag() == "Ramp")
            TouchRamp(*other);
        else if (Hits(contact))
        {
            mCrashed = true;
            // Landing gets no push after a hit. The rest of the list is still gone through, but
            // with no direction left only a contact that has just begun can hit.
            force.x = 0;
            if (StateCrashed::KnockOver(other))
                Report<ChallengeHitSheep>(*object());
            HitProp(*other);
        }
    }
}

void StateRoll::TouchRamp(const SceneObject& ramp)
{
    const Vector3 way = ramp.transform()->position() - transform()->position();
    // Only a ramp whose middle is still ahead and at most 0.5 away in depth lifts the sheep; past
    // the middle the lift ends.
    if (std::abs(way.z) <= 0.5f && Sign(way.x) == Sign(force.x))
        mCollidesWithRamp = true;
}

bool StateRoll::Hits(const CollisionInformation& contact) const
{
    // A new contact hits from any side, a lasting one only if its centre lies ahead by more than a
    // quarter of its width: with a width of 2, a centre 0.6 ahead stops the ball, one 0.4 ahead
    // doesn't.
    if (contact.collisionState != CollisionInformation::CollisionState::kUpdate)
        return contact.collisionState == CollisionInformation::CollisionState::kBegin;
    const float way = contact.center.x - transform()->position().x;
    return (force.x > 0 && way > contact.size.x / 4) || (force.x < 0 && way < -contact.size.x / 4);
}

void StateRoll::HitProp(const SceneObject& other) const
{
    const Prop* prop = other.InParents<Prop>();
    if (!prop)
        return;
    // Only the first of the three that fits reacts. The roll target learns whether the sheep is to
    // the right of the prop.
    if (auto* target = prop->InChildren<RollTarget>())
        target->Bounce(transform()->position().x > prop->transform()->position().x);
    else if (auto* interactive = prop->Get<InteractiveProp>())
        interactive->OnTapped();
    else if (auto* bounce = prop->Get<BounceOnTap>())
        bounce->TriggerBounce(false, 0.25f, 1.1f);

    // Counts whatever the prop did above, even nothing.
    if (prop->poolType == ObjectPool::ObjectType::kPropPinwheel)
        AchievementManager::AddProgress(Achievements::SHEEP_HIT_THE_FAN, 1);
    else if (prop->poolType == ObjectPool::ObjectType::kPropParrot)
        Report<ChallengeParrotRoll>(*object());
}
