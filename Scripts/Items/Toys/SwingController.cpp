/*
 * Swings a seat by an angle and a velocity, both in degrees, without the physics engine. In Update
 * a ticker calls ChangeVelocity, which pulls, pushes and limits the speed, and Turn, which moves
 * the angle; the result is shown and the rider placed on it. Taps don't touch the velocity of a
 * ridden swing but leave a force and a timer that Push uses up in the following ticks. When nobody
 * rides, mStopSwinging makes Settle damp the movement until Update ends it.
 */
#include "Scripts/Items/Toys/SwingController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/States/ToyStates/StateUseSwing.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/Pasture/PastureLimitCheck.h"

class ChallengeFullLoop;
class ChallengePlaySwing;
class TutorialSwing;

const ComponentClass<SwingController> SwingController::registered = ComponentClass<SwingController>("SwingController")
    .Base<Toy>()
    .Interface<IResetable>();

// The pull is equally strong at any angle, so a swing that passes the middle at v climbs v * v /
// 300 degrees: 48 at a velocity of 120. To reach the top at 180 it needs about 232.
static constexpr float kPull = 150;                                 // back to its rest, degrees per second each second
static constexpr float kGoodWhile = 9.9999f;                        // seconds of swinging that a challenge counts

void SwingController::Created()
{
    if (auto* limits = Get<PastureLimitCheck>())
        limits->OnUnlock.Add(this, [this] { TutorialSystem::ShowTutorial<TutorialSwing>(object()); });
}

void SwingController::Start()
{
    Toy::Start();
    mShadow = InChildren<ShadowMeshGenerator>();
    if (SceneObject* root = object()->FindNamed("SwingRoot"))
        mSwingRoot = root->transform();
}

// ---------------------------------------------------------------- The rider

void SwingController::SetUser(StateUseSwing* user)
{
    constexpr float fullUse = 30;                                   // seconds
    AllowLongPress(!user);
    // Has to come before mUser is replaced, as the wear depends on how long the old rider stayed:
    // 15 seconds count as half a use.
    if (!user && mUser)
        WearOut(mUser->GetCurrentDuration() / fullUse);
    mUser = user;
    if (!user)
        return OnToyFree();

    const bool looksRight = user->transform()->localScale().x < 0;
    // A lamb has one anchor for both directions. If the anchor isn't found, the swing itself
    // serves, so CarryUser has a place to read.
    SceneObject* anchor = object()->FindNamed(user->IsLamb() ? "SheepAnchorBaby" : looksRight ? "SheepAnchorLeft" : "SheepAnchorRight");
    mUsedAnchor = anchor ? anchor->transform() : transform();
    // Takes back the stop, in case the swing was still settling after the last rider.
    mStopSwinging = false;
    mNumberOfDirectionChanges = 0;
    // A swing that still moves keeps its direction and is brought up to the least speed: -50
    // becomes -120, 200 stays.
    if (!mIsSwinging)
        StartSwinging(MIN_VELOCITY);
    else
        mVelocity = mVelocity < 0 ? std::min(mVelocity, -MIN_VELOCITY) : std::max(mVelocity, MIN_VELOCITY);
    OnToyUsed();
}

void SwingController::StateEnded(bool success) { LogAnalyticsEvents(GoogleAnalyticsHandler::ANALYTICS_EVENT_TOY_SWING, !success); }

Vector3 SwingController::GetForce() const
{
    // The throw is equally strong at any angle and points along the tilt: straight up at 0, (2.5,
    // 4.3) at 30 degrees, level at 90.
    constexpr float speed = 5;
    const float angle = mAngle * Maths::kDegreesToRadians;
    return { speed * std::sin(angle), speed * std::cos(angle) };
}

Vector3 SwingController::GetPositionToPlay(Vector3 userPosition) const
{
    constexpr float toTheFront = 0.35f;
    const Vector3 position = transform()->position();
    // In front of the beam or behind it, on the side where the sheep already is.
    return { position.x, OnGround(position.x, position.z).y, position.z + (userPosition.z < position.z ? -toTheFront : toTheFront) };
}

// ---------------------------------------------------------------- It swings

void SwingController::StartSwinging(float velocity)
{
    mIsSwinging = true;
    mStopSwinging = false;
    mIsLooping = false;
    mAngle = 0;
    mVelocity = mStartVelocity = velocity;
    // A light nudge of 40 still gets the limit of 120, so a rider who sits down later isn't held
    // below the least speed.
    mMaxVelocity = std::max(velocity, MIN_VELOCITY);
    mFastest = 0;
    mDamping = 0.1f;
    mSwingTime = 0;
    mBoostTimer = 0;
    Sound::Play("SwingMove", { .position = transform()->position() });
}

void SwingController::EndSwinging()
{
    mIsSwinging = false;
    mAngle = 0;
    mVelocity = 0;
    // Long presses were barred while it was ridden.
    AllowLongPress(true);
    Show();
}

void SwingController::Reset() { EndSwinging(); }

void SwingController::Disabled()
{
    if (mIsSwinging)
        EndSwinging();
}

void SwingController::Show()
{
    if (mSwingRoot)
        mSwingRoot->setLocalEulerAngles({ 0, 0, mAngle });
    if (mShadow)
        mShadow->SetDirty();
}

void SwingController::Update()
{
    if (!mIsSwinging)
        return;
    mSwingTime += Time::DeltaTime();
    if (mUser)
        AllowLongPress(false);

    mTicker.Run(Time::DeltaTime(), [this] { ChangeVelocity(); }, [this](float seconds) { Turn(seconds); });
    // Turns the seat first, so that the rider is put on the anchor where it is in this frame.
    Show();

    // Small velocity alone isn't rest, as it is near 0 at each turning point too; the angle must
    // be small as well. Damping needs about 1.6 seconds to grow from 0.1 to 0.9.
    const bool isAtRest = mStopSwinging && mDamping >= 0.9f && std::abs(mVelocity) * Ticker::kTick < 0.1f && std::abs(mAngle) < 1;
    if (isAtRest)
        return EndSwinging();
    mUser ? CarryUser() : BecomeVacant();
}

void SwingController::ChangeVelocity()
{
    const float before = mVelocity;
    Pull();
    Push();
    // The limit comes before mFastest is taken, so a boost can't raise the next swing's limit by
    // more than Turned allows.
    mVelocity = Clamp(mVelocity, -mMaxVelocity, mMaxVelocity);
    mFastest = std::max(mFastest, std::abs(mVelocity));
    // A change of sign means that the seat has reached its outermost point and comes back.
    const bool turns = (mVelocity < 0) != (before < 0);
    if (mStopSwinging)
        Settle(turns);
    else if (turns)
        Turned();
}

void SwingController::Pull() { mVelocity += (mAngle < 0 ? kPull : -kPull) * Ticker::kTick; }

// A push of the last tap. Without one, a high swing becomes lower by and by.
void SwingController::Push()
{
    if (mBoostTimer > 0)
    {
        // The force fades evenly over BOOST_DURATION, so a full push of 350 adds about 350 * 0.25
        // / 2 = 44 degrees per second in all.
        mBoostTimer = std::max(mBoostTimer - Ticker::kTick / BOOST_DURATION, 0.f);
        // A force below 0 brakes, but no longer once the speed is down to the one it started with.
        if (std::abs(mVelocity) > mStartVelocity || mBoostForce > 0)
            mVelocity += (mVelocity < 0 ? -1.f : 1.f) * mBoostTimer * mBoostForce * Ticker::kTick;
    }
    else if (mAngle > DEFAULT_ANGLE && !mStopSwinging)
        mVelocity -= mVelocity * 0.1f * Ticker::kTick;
}

void SwingController::Settle(bool turns)
{
    // The longer it settles the harder it is braked, from a tenth of its speed each second up to
    // all of it.
    mDamping = std::min(mDamping + 0.5f * Ticker::kTick, 1.f);
    mVelocity -= Ticker::kTick * mVelocity * mDamping;
    if (turns && std::abs(mAngle) > 10)
        Sound::Play("SwingMove", { .position = transform()->position() });
}

// The next swing may be a little faster than the last one was.
void SwingController::Turned()
{
    mDamping = 0.1f;
    mMaxAngle = mAngle;
    // Speed is gained over several swings: 120, 135, 150 and so on. From 120 it takes eight turns
    // until the limit, 240, is enough to go over the top. mFastest is read here before it is
    // cleared for the next swing.
    mMaxVelocity = Clamp(mFastest + 15, MIN_VELOCITY, MAX_VELOCITY);
    mFastest = 0;
    mIsLooping = false;
    Sound::Play("SwingMove", { .position = transform()->position() });
    // The first turn of a ride isn't captured.
    if (++mNumberOfDirectionChanges > 1)
        CaptureAnalyticsState();
}

void SwingController::Turn(float seconds)
{
    mAngle += mVelocity * seconds;
    // Past the top the angle goes on from the other side, 185 as -175. Pull then changes its sign
    // too and speeds the seat up on its way down.
    if (std::abs(mAngle) > 180)
    {
        mAngle -= mAngle < 0 ? -360.f : 360.f;
        PassTop();
    }
}

void SwingController::PassTop()
{
    CaptureAnalyticsState();
    // Further rounds without a turn between them don't count again; Turned clears the mark.
    if (std::exchange(mIsLooping, true))
        return;
    ChallengeController::OnChallengeProgress<ChallengeFullLoop>(transform()->position() + Vector3::up());
    AchievementManager::AddProgress(Achievements::WOOLY_LOOPING, 1);
}

void SwingController::CarryUser()
{
    // -90 degrees gives 0, the middle 0.5 and 90 gives 1. While it goes round the pose is left as
    // it is, or it would jump from 1 to 0 at the top.
    if (!mIsLooping)
        mUser->SetAnimationBlending((Clamp(mAngle, -90.f, 90.f) + 90) / 180);
    mUser->transform()->setPosition(mUsedAnchor->position());
    mUser->transform()->setRotation(mUsedAnchor->rotation());
}

void SwingController::BecomeVacant()
{
    // Update comes here in each frame without a rider, so the rest is done once. A swing nudged
    // while empty begins to settle in this way too.
    if (mStopSwinging)
        return;
    mStopSwinging = true;
    if (mSwingTime > kGoodWhile)
        ChallengeController::OnChallengeProgress<ChallengePlaySwing>(transform()->position() + Vector3::up());
}

// ---------------------------------------------------------------- Taps

void SwingController::OnTapped(bool showHitFeedback)
{
    constexpr float nudge = 40;
    if (!enabled())
        return;
    // Nobody to push: a tap sets an empty swing going, or sends it back towards the middle at 40,
    // enough for about 5 degrees.
    if (!mUser || mStopSwinging)
    {
        if (!mIsSwinging)
            StartSwinging(nudge);
        else
            mVelocity = mAngle < 0 ? nudge : -nudge;
        return;
    }
    // It comes back when angle and velocity have different signs: at 30 with -80 it does, at -30
    // with -80 it still goes out.
    const bool comesBack = (mAngle < 0) != (mVelocity < 0);
    comesBack ? PushOn(showHitFeedback) : SlowDown(showHitFeedback);
    // Starts the fading anew. The force is replaced too, so quick taps don't add up.
    mBoostTimer = 1;
}

// How far out it is, of how far it went last. There is no last time at the very beginning.
float SwingController::ShareOfSwing(float angle) const
{
    if (mMaxAngle == 0)
        return angle > 0 ? 1 : 0;
    return Clamp01(angle / mMaxAngle);
}

void SwingController::PushOn(bool showHitFeedback)
{
    // On the way back the angle has the sign of the last turning point, and a tap close to that
    // point pushes hardest: at -30 after -60 the share is 0.5, the force 175, and ShowHit gets 13.
    const float share = ShareOfSwing(mAngle);
    mBoostForce = MAX_BOOST_POWER * share;
    mUser->OnTapped(true);
    SetTapState(TapState::kSuccess);
    // The push itself counts without feedback too; the hit, the tutorial and the sound are left
    // out.
    if (!showHitFeedback)
        return;
    ShowHit(true, mUser->transform()->position(), static_cast<int>(std::ceil(share * 25)));
    TutorialSystem::FinishTutorial<TutorialSwing>(0, true, transform()->position() + Checkmark::OFFSET_SHEEP);
    Sound::Play("SwingStar", { .position = transform()->position() });
}

void SwingController::SlowDown(bool showHitFeedback)
{
    // The force is 0 or less, and Push turns it against the movement. If the last swing stayed
    // within DEFAULT_ANGLE, the tap fails but doesn't brake.
    mBoostForce = std::abs(mMaxAngle) > DEFAULT_ANGLE ? MAX_BREAK_POWER * (1 - ShareOfSwing(std::abs(mAngle))) : 0;
    mUser->OnTapped(false);
    SetTapState(TapState::kFail);
    if (showHitFeedback)
        ShowHit(false, mUser->transform()->position());
}
