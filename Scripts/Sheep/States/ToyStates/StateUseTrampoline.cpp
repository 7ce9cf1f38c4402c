/*
 * Moves a sheep along computed arcs on a trampoline, with gravity off. UpdateRide advances the
 * jump timer, PlaceInJump turns it into a place, and EndJump starts the next jump or ends the
 * state. Taps set mModifier; 0.3 seconds into a jump UpdateModifier adds it to mBlend, from which
 * SetValues takes the length and height of the arc, and SetPhase the point in it to go on from.
 * Meanwhile a pooled sheep, a child of the real one, plays the clips; EndState and Destroyed both
 * give it back.
 */
#include "Scripts/Sheep/States/ToyStates/StateUseTrampoline.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Animation/BabyTrampolineAnimationController.h"
#include "Scripts/Animation/SheepTrampolineAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Items/Toys/TrampolineController.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Needs/PoisonHandler.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class ChallengePlayTrampoline;
class ChallengeSomersault;
class TutorialTrampoline;

const ComponentClass<StateUseTrampoline> StateUseTrampoline::registered = StateClass<StateUseTrampoline, StateUseToy>("StateUseTrampoline");

using enum ObjectPool::ObjectType;

static constexpr float kClothHeight = 0.3f;                     // above the trampoline's place
static constexpr float kOnSurface = 0.025f;                     // the part of the arc, at each end, on the cloth

static constexpr float kBelowClouds = 0.8f;                     // as high as a sheep jumps without meeting them on the screen

static const AnimationData& Clip(bool baby) { return baby ? Animations::BabyFullTrampoline : Animations::FullTrampolineBlend; }

// ---------------------------------------------------------------- On and off

void StateUseTrampoline::BeginState(ISheepState*)
{
    mTrampoline = FreeToy<TrampolineController>();
    if (!mTrampoline)
        return mSheepStateMachine->EndState();
    GetOn();
    StartRoutine(CreateTrampolineSheep());
    mTrampoline->SetUser(this);
    mDefaultPosition = mTrampoline->transform()->position() + Vector3(0, kClothHeight);
    mStartPosition = transform()->position();
    // Never below the cloth, even if the sheep got on from lower ground.
    mStartPosition.y = std::max(mStartPosition.y, mDefaultPosition.y);
    transform()->setPosition(mStartPosition);

    if (mSheepAnimationController->isBaby())
        mSheepAnimationController->PlayAnimation(Animations::BabyBodyIdle);
    else
        mSheepAnimationController->ForcePlayAnimation(Animations::BodyIdleSeparated);
    SetValues(0);
    // After SetValues, since its SetPhase has set the timer by the sheep's height. The first jump
    // has to start at zero.
    mJumpTimer = 0;
    mSheepMover->SetDirection(Vector3(0, 0.0001f));             // it doesn't stand any more
}

void StateUseTrampoline::EndState(ISheepState* nextState)
{
    if (!mTrampoline)
        return OnStateFailed();
    StateUseToy::EndState(nextState);
    GetOff();
    constexpr float highUp = 100;
    // During the ride this gets the sheep's own height, so 100 tells the trampoline that nothing
    // is near the cloth any more.
    mTrampoline->SetHeight(highUp);
    mTrampoline->SetUser(nullptr);
    BlendBoth(0);
    mTrampoline->StateEnded(mFinishState);
    RemoveTrampolineSheep();
    Report(mFinishState, SheepNeedSolution::Solution::kTrampoline);
}

void StateUseTrampoline::Destroyed()
{
    // The pooled sheep hangs below this one, so it goes back to the pool before its parent is
    // gone.
    RemoveTrampolineSheep();
    StateUseToy::Destroyed();
}

// ---------------------------------------------------------------- The sheep that is seen

Routine StateUseTrampoline::CreateTrampolineSheep()
{
    const bool baby = mSheepAnimationController->isBaby();
    mBody = GetWholeBody();
    // Spawned far away, and moved onto the sheep a frame later, in the same step that hides the
    // real body. So the two change places at once.
    mTrampolineSheep = ObjectPool::Spawn(kSheepTrampoline, Vector3(100, 100, 100), baby ? 1 : 0);
    if (!mTrampolineSheep)
        co_return;
    mTrampolineSheep->Get<SaveGameObjectPool>()->save = false;  // the real one is saved
    mTrampolineSheep->transform()->setLocalScale(transform()->localScale());
    mTrampolineSheep->SetParent(object());
    mTrampolineSheepAnimator = mTrampolineSheep->InChildren<Animator>();
    SetPhase();
    co_await NextFrame();
    if (!mTrampolineSheep)
        co_return;                                              // it has got off already

    DressTrampolineSheep();
    mTrampolineSheep->transform()->setLocalPosition({});
    if (mBody)
        mBody->setActive(false);
}

void StateUseTrampoline::DressTrampolineSheep() const
{
    auto* look = mTrampolineSheep->Get<BaseAnimationController>();
    look->SetSheepColor(mSheepAnimationController->GetWoolColorType(), true);
    look->SetHatSprite(mSheepAnimationController->GetHatSprite(), mSheepAnimationController->GetHatType());
    if (auto* grown = As<SheepTrampolineAnimationController>(look))
        grown->SetEyes(mFlockSheep->gender());
    if (auto* fumes = mTrampolineSheep->Get<PoisonHandler>())
        fumes->SetFlockSheep(mFlockSheep);
    if (auto* wool = mTrampolineSheep->Get<WoolSizeController>())
        wool->SetWoolSize(Get<WoolSizeController>()->GetWoolSize(), false);
}

// At once: whatever comes next looks for the parts of the one sheep.
void StateUseTrampoline::RemoveTrampolineSheep()
{
    ShowBeforeClouds(false);
    if (mBody)
        mBody->setActive(true);
    // A second call does no harm: the first one has cleared the reference, so the sheep isn't
    // pooled twice.
    if (!mTrampolineSheep)
        return;
    if (auto* fumes = mTrampolineSheep->Get<PoisonHandler>())
        fumes->SetFlockSheep(nullptr);
    ObjectPool::GetInstance().TryToPoolObject(std::exchange(mTrampolineSheep, nullptr), true);
}

// The player wants to see the somersault, not the cloud before it.
void StateUseTrampoline::ShowBeforeClouds(bool before)
{
    if (before != mIsBeforeClouds)
        Cloud::CloudMaster::DrawBeforeClouds(*object(), before);
    mIsBeforeClouds = before;
}

void StateUseTrampoline::BlendBoth(float value) const
{
    BlendToy(value);
    if (mTrampolineSheepAnimator)
        mTrampolineSheepAnimator->SetFloat(BaseAnimationController::animatorParameterHashToyBlending, value);
}

// ---------------------------------------------------------------- How high it jumps

void StateUseTrampoline::SetValues(float level)
{
    static const struct Level
    {
        float at;
        const AnimationData* clip;
        float height;
    } lamb[] = { { 0, &Animations::BabyFullTrampoline_01, 0.75f }, { 1, &Animations::BabyFullTrampoline_02, 3 } },
      grown[] = { { 0, &Animations::FullTrampoline_01, 1 }, { 0.5f, &Animations::FullTrampoline_02, 2.5f }, { 1, &Animations::FullTrampoline_03, 3.5f } };

    // Picks the two table rows around the level and blends between them. For a grown sheep at 0.7
    // these are the rows at 0.5 and 1: part is 0.4 and the height 2.5 + 0.4 * 1 = 2.9. Exactly 0.5
    // takes the lower pair with part 1, which gives the same 2.5 as the upper pair would.
    const Level* from = mSheepAnimationController->isBaby() ? lamb : level > 0.5f ? grown + 1 : grown;
    const Level* to = from + 1;
    const float part = Clamp01((level - from->at) / (to->at - from->at));
    const auto seconds = [&](const Level* of) { return mSheepAnimationController->GetAnimationDuration(*of->clip); };
    mDuration = Lerp(seconds(from), seconds(to), part);
    mHeight = Lerp(from->height, to->height, part);
    if (!mFinishState)
        SetPhase();
}

// The jump goes on from where the sheep is, in an arc of another height.
void StateUseTrampoline::SetPhase()
{
    // The inverse of the sine in PlaceInJump. At the lowest point the phase is 0.025 / 1.05, about
    // 0.024, and at the top 0.525 / 1.05 = 0.5. The clamp keeps asin defined when the new arc is
    // lower than the sheep already is. As asin yields only the rising half, this must not be
    // called while the sheep comes down.
    const float height = Clamp((transform()->position().y - mDefaultPosition.y) / mHeight, -1.f, 1.f);
    const float phase = (std::asin(height) + kOnSurface * Maths::kPi) / ((2 * kOnSurface + 1) * Maths::kPi);
    mJumpTimer = mDuration * phase;
    if (mTrampolineSheepAnimator)
        mTrampolineSheepAnimator->Play(mSheepAnimationController->GetAnimationHash(Clip(mSheepAnimationController->isBaby())), 0, phase);
}

void StateUseTrampoline::UpdateModifier()
{
    mUpdatedValues = true;
    // The first arc only brings the sheep to the centre, so no jump has ended before it.
    if (mJumpCounter > 0)
        mTrampoline->JumpEnded();
    mBlend = Clamp01(mBlend + mModifier);
    BlendBoth(mBlend);
    // Only after mBlend has taken the old modifier. From here on the loss is the default, so a
    // jump without a tap gets lower.
    SetModifier(TapState::kDefault);
    SetValues(mBlend);
    // An exact comparison works here, because Clamp01 returns 1 itself for anything above.
    if (mBlend == 1)
        ChallengeController::OnChallengeProgress<ChallengeSomersault>(transform()->position() + Checkmark::OFFSET_SHEEP);
}

// ---------------------------------------------------------------- The arc

float StateUseTrampoline::Ahead() const { return transform()->localScale().x >= 0 ? -1.f : 1.f; }

void StateUseTrampoline::UpdateRide()
{
    const float before = mJumpTimer;
    mTimer += Time::DeltaTime();
    mJumpTimer += Time::DeltaTime();
    // True in the one frame that crosses the mark, say from 0.28 to 0.31. A higher arc can set the
    // timer back below it, and then mUpdatedValues keeps the same jump from counting twice.
    const bool isRising = before < MAX_HEIGHT_FOR_SUCCESSFUL_TAP && mJumpTimer >= MAX_HEIGHT_FOR_SUCCESSFUL_TAP;
    if (isRising && !mUpdatedValues && !mFinishState)
        UpdateModifier();

    const float progress = mJumpTimer / mDuration;
    mSheepMover->Place(PlaceInJump(progress));
    ShowBeforeClouds(transform()->position().y > mDefaultPosition.y + kBelowClouds);
    // In the second half of the last jump the sheep comes down beside the trampoline, so it no
    // longer presses the cloth.
    if ((progress < 0.5f || !mFinishState) && IsCloseToCenter())
        mTrampoline->SetHeight(transform()->position().y);
    // The jump ends only in a frame after mFalling was set. If one long frame leaps from 0.4 to
    // 1.1, it sets the flag, and the next one ends the jump.
    if (progress >= 1 && mFalling)
        EndJump();
    else if (progress >= 0.5f)
        mFalling = true;
}

Vector3 StateUseTrampoline::PlaceInJump(float progress) const
{
    const float part = Clamp01(progress);
    Vector3 place = mDefaultPosition;
    // The first jump slides from where the sheep got on to the centre; later ones stay there until
    // the last.
    if (mJumpCounter == 0)
        place.x = Lerp(mStartPosition.x, mDefaultPosition.x, part);
    else if (mFinishState)
    {
        constexpr float way = 3;
        // Straight up for the first tenth, then ahead: 2.7 units by the end. Meanwhile the base of
        // the arc shifts evenly to the height of the landing place.
        place.x += way * Clamp01(progress - 0.1f) * Ahead();
        place.y += part * mGroundHeight;
    }
    // The sine runs a little past both ends of its half wave and is cut off at zero there. So the
    // sheep rests on the cloth for about the first and last 2.4 percent of a jump, and is at the
    // top at progress 0.5.
    place.y += mHeight * Clamp01(std::sin(Maths::kPi * (progress * (2 * kOnSurface + 1) - kOnSurface)));
    return place;
}

bool StateUseTrampoline::IsCloseToCenter() const
{
    constexpr float close = 0.25f;
    // Height is left out: a sheep high above the centre is close too.
    const Vector3 way = transform()->position() - mDefaultPosition;
    return way.x * way.x + way.z * way.z < close * close;
}

void StateUseTrampoline::EndJump()
{
    mFalling = false;
    // Checked before the time is, so the jump that StartLastJump prepares is still carried out in
    // full and ends here the next time.
    if (mFinishState)
        return mSheepStateMachine->EndState();
    if (mTimer > mStateDuration)
        StartLastJump();
    mJumpTimer = 0;
    mUpdatedValues = false;
    ++mJumpCounter;
    AchievementManager::AddProgress(Achievements::WOOLY_JUMPER, 1);
    ChallengeController::OnChallengeProgress<ChallengePlayTrampoline>(transform()->position() + Checkmark::OFFSET_SHEEP);
}

// Down to the ground ahead, or onto what stands there.
void StateUseTrampoline::StartLastJump()
{
    constexpr float way = 2.5f;
    constexpr float highest = 5;
    mFinishState = true;
    SetModifier(TapState::kDefault);
    Vector3 landing = mDefaultPosition + Vector3(way * Ahead(), 0);
    landing.y = mSheepMover->GetGroundHeight(landing);
    // Looks down from 5 units above the ground, so an obstacle up to that height is landed on;
    // without a hit the ground counts. With the cloth at 0.3 and ground at 0, mGroundHeight is
    // -0.3, and with a box 1 high there it is 0.7.
    if (Hit hit; Physics::Ray({ landing + Vector3(0, highest), Vector3::down() }, highest, Layers::MaskOf(LayerID::CollisionObject3D), hit))
        landing.y = hit.point.y;
    mGroundHeight = landing.y - mDefaultPosition.y;
}

// ---------------------------------------------------------------- Taps

void StateUseTrampoline::Tapped(Vector2 screenPos, ActivatedByInputMethod)
{
    mTrampoline->OnTapSuccess(screenPos, false, ActivatedByInputMethod::kTouch);
}

// One good tap counts for each jump, and after a bad one it only makes up for that.
void StateUseTrampoline::SetModifier(TapState tapState)
{
    // The last two cases read mTapState as the previous tap left it, so it is replaced only at the
    // end. A good tap after a bad one gives 0, and further good ones in the same jump change
    // nothing, as the state is then kTimedTap. A bad tap brings the loss whatever came before.
    if (tapState == TapState::kDefault)
        mModifier = mTrampoline->defaultLoss;
    else if (tapState == TapState::kBadTap)
        mModifier = mTrampoline->lossOnBadTap;
    else if (mTapState == TapState::kBadTap)
        mModifier = 0;
    else if (mTapState == TapState::kDefault)
        mModifier = mTrampoline->bonusOnTimedTap;
    mTapState = tapState;
}

bool StateUseTrampoline::OnTrampolineTapped()
{
    // In a jump of one second, taps before 0.3 and after 0.7 are in time. A tap just before
    // landing and one just after it count towards the same UpdateModifier, the one in the new
    // jump.
    const bool hasJustTakenOff = !mFalling && mJumpTimer < MAX_HEIGHT_FOR_SUCCESSFUL_TAP;
    const bool isAboutToLand = mFalling && IsCloseToCenter() && mDuration - mJumpTimer < MAX_HEIGHT_FOR_SUCCESSFUL_TAP;
    const bool isTimed = hasJustTakenOff || isAboutToLand;
    SetModifier(isTimed ? TapState::kTimedTap : TapState::kBadTap);
    // Even a bad tap prolongs the ride, but less: from 10 seconds to 20 it takes about twenty
    // timed taps or fifty bad ones.
    mStateDuration = std::min(mStateDuration + (isTimed ? 0.5f : 0.2f), MAX_STATE_DURATION);
    if (isTimed)
        TutorialSystem::FinishTutorial<TutorialTrampoline>(0, true, transform()->position() + Checkmark::OFFSET_SHEEP);

    constexpr float aboveCloth = 0.35f;
    const Vector3 place = mTrampoline->transform()->position() + Vector3(0, aboveCloth);
    Toy::ShowHit(isTimed, place);
    return isTimed;
}
