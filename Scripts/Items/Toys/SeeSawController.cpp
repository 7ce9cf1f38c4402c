/*
 * Swings a board between two end stops under a force, with up to two sheep on it. Riders come and
 * go through SetUser; Update then moves and turns the board, lifts the riders and deals with
 * landing and rest, in that order. A positive mAngle means that the left end is down. kIdle only
 * says that the board lies at a stop, while mIsMoving says whether Update runs it at all. Taps can
 * push a resting board and lengthen the ride.
 */
#include "Scripts/Items/Toys/SeeSawController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/ToyStates/StateUseSeeSaw.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/Pasture/PastureLimitCheck.h"

class ChallengePlaySeesaw;
class TutorialSeesaw;

const ComponentClass<SeeSawController> SeeSawController::registered = ComponentClass<SeeSawController>("SeeSawController")
    .Base<Toy>()
    .Interface<IResetable>()
    .Field("colliderLeft", &SeeSawController::colliderLeft)
    .Field("colliderRight", &SeeSawController::colliderRight);

static constexpr float kGoodWhile = 5;                              // seconds of seesawing that a challenge counts

void SeeSawController::Created()
{
    if (auto* limits = Get<PastureLimitCheck>())
        limits->OnUnlock.Add(this, [this] { TutorialSystem::ShowTutorial<TutorialSeesaw>(object()); });
}

void SeeSawController::Start()
{
    Toy::Start();
    const auto part = [this](const char* name) {
        SceneObject* found = object()->FindNamed(name);
        return found ? found->transform() : nullptr;
    };
    mRoot = part("Center");
    mSun = part("seesaw_sun");
    // The sides are signs that HeightOfSeat multiplies with the angle, and the loop below needs
    // them to find the right shadow.
    mSeats[0].side = -1;
    mSeats[1].side = 1;
    for (Seat& seat : mSeats)
        if (Transform* shadow = part(seat.side < 0 ? "shadow_left" : "shadow_right"))
            seat.shadow = shadow->Get<ShadowMeshGenerator>();
    UpdateSeatColliders();
    TurnBoard();
}

// ---------------------------------------------------------------- Riders

bool SeeSawController::HasFreeSeat() const { return !IsFull(); }

// With a user, seats it on its own side, or on the other if that is taken; the caller makes sure
// that one is free. Without one, clears the seats whose users have ended.
void SeeSawController::SetUser(StateUseSeeSaw* user, Vector3 position)
{
    constexpr float fullUse = 30;                                   // seconds
    const bool wasEmpty = IsEmpty();
    if (user)
    {
        Seat& seat = SeatAt(position.x);
        SitDown(!seat.user ? seat : &seat == &mSeats[0] ? mSeats[1] : mSeats[0], *user);
    }
    else
        for (Seat& seat : mSeats)
            if (seat.user && seat.user->HasEnded())
                seat.user = nullptr;
    UpdateSeatColliders();
    AllowLongPress(IsEmpty());
    if (!IsEmpty())
        StartMoving();
    else if (!wasEmpty)
        WearOut(mTimeUsed / fullUse);
    if (wasEmpty != IsEmpty())
        IsEmpty() ? OnToyFree() : OnToyUsed();
}

// The sheep looks at the one that sits opposite.
void SeeSawController::SitDown(Seat& seat, StateUseSeeSaw& user)
{
    // Starts again with each rider, so for two sheep the time of the ride counts from the second.
    mTimeUsed = 0;
    seat.user = &user;
    const std::string name = std::string("SheepAnchor") + (seat.side < 0 ? "Left" : "Right") + (user.IsLamb() ? "Baby" : "Adult");
    SceneObject* anchor = object()->FindNamed(name);
    // Without a matching anchor, such as SheepAnchorLeftBaby, the rider sits at the toy's own
    // position.
    seat.anchor = anchor ? anchor->transform() : transform();
    user.transform()->setPosition(seat.anchor->position());
    if (auto* mover = user.Get<SheepMover>(); mover && mover->IsFlipped() != (seat.side < 0))
        mover->TurnAround(seat.side < 0, false);
}

// The pool switches all colliders on.
void SeeSawController::Reset()
{
    mIsMoving = false;
    mState = State::kIdle;
    // The left end starts down.
    mAngle = MAX_ANGLE;
    mVelocity = 0;
    mForce = 0;
    TurnBoard();
    UpdateSeatColliders();
}

// A seat has a collider only while somebody sits on it. The input handler has to measure again
// afterwards, as the area for taps depends on them.
void SeeSawController::UpdateSeatColliders()
{
    if (colliderLeft)
        colliderLeft->setEnabled(mSeats[0].user);
    if (colliderRight)
        colliderRight->setEnabled(mSeats[1].user);
    if (auto* handler = Get<InputHandler>())
        handler->RecalculateColliderSize();
}

void SeeSawController::StateEnded(bool success)
{
    if (IsEmpty())
        LogAnalyticsEvents(GoogleAnalyticsHandler::ANALYTICS_EVENT_TOY_SEESAW, !success);
}

Vector3 SeeSawController::GetAnchorPosition(float posX) const
{
    const Seat& seat = SeatAt(posX);
    // The anchor stays known after its rider has left. Before the first rider, the position of the
    // toy stands in.
    return (seat.anchor ? seat.anchor.get() : transform())->position();
}

// Beside the free seat on its side.
Vector3 SeeSawController::GetPositionToPlay(Vector3 userPosition) const
{
    constexpr float toTheSide = 1.65f;
    constexpr float toTheFront = 0.35f;
    const Vector3 position = transform()->position();
    // A sheep from the left is sent to the right end when the left seat is taken.
    const bool left = userPosition.x < position.x && !mSeats[0].user;
    return OnGround(position.x + (left ? -toTheSide : toTheSide), position.z + (userPosition.z < position.z ? -toTheFront : toTheFront));
}

// ---------------------------------------------------------------- The board

void SeeSawController::StartMoving()
{
    // A second rider or a tap must not reset mDuration while the board moves, or the time won by
    // good taps would be lost.
    if (mIsMoving)
        return;
    mIsMoving = true;
    mDuration = DEFAULT_DURATION;
    mTimer = 0;
    mMovingTime = 0;
}

void SeeSawController::Update()
{
    if (!mIsMoving)
        return;
    mMovingTime += Time::DeltaTime();
    mTimeUsed += Time::DeltaTime();
    if (!IsEmpty())
        AllowLongPress(false);

    const float angle = mAngle;
    // Remembered before MoveBoard changes the state, so that Land runs just once for each arrival
    // at a stop.
    const bool wasResting = mState == State::kIdle;
    MoveBoard();
    if (mAngle != angle)
        TurnBoard();
    for (const Seat& seat : mSeats)
        if (seat.user)
            LiftRider(seat);
    // Compares with the last speed that wasn't 0, so the sound comes once when the board turns
    // back, even after a rest.
    if (mVelocity != 0 && (mVelocity < 0) != (mLastVelocity < 0))
        Sound::Play(mVelocity < 0 ? "SeesawDownRight" : "SeesawDownLeft", { .position = transform()->position() });
    if (mState != State::kIdle)
        return;
    if (!wasResting)
        Land();
    Rest();
}

void SeeSawController::MoveBoard()
{
    // A single sheep keeps its end down.
    if (!IsFull() && !IsEmpty())
        mForce = mSeats[0].user ? FORCE : -FORCE;
    if (mVelocity != 0)
        mLastVelocity = mVelocity;
    mVelocity = Clamp(mVelocity + mForce * Time::DeltaTime(), -MAX_VELOCITY, MAX_VELOCITY);
    mAngle += mVelocity * Time::DeltaTime();
    // Short of both stops the board is moving, and the state follows the force, not the speed. At
    // a stop the angle is cut to the limit and the speed dropped, which makes it rest.
    if (std::abs(mAngle) < MAX_ANGLE)
    {
        mState = mForce < 0 ? State::kMoveLeftUp : State::kMoveRightUp;
        return;
    }
    mAngle = Clamp(mAngle, -MAX_ANGLE, MAX_ANGLE);
    mVelocity = 0;
    mState = State::kIdle;
}

// 0 down, 1 up.
static float HeightOfSeat(float angle, float side) { return (side * angle / SeeSawController::MAX_ANGLE + 1) / 2; }

void SeeSawController::TurnBoard()
{
    for (const Ref<Transform>& part : { mRoot, mSun })
        if (part)
            part->setLocalEulerAngles({ 0, 0, mAngle });
    for (const Seat& seat : mSeats)
        if (seat.shadow)
        {
            // The shadow is darkest under a seat that is down. At the largest angle the left seat
            // has height 0 and the right one 1; on a level board both have 0.5.
            seat.shadow->SetDefaultOpacity(Lerp(MAX_SHADOW_OPACITY, MIN_SHADOW_OPACITY, HeightOfSeat(mAngle, seat.side)));
            seat.shadow->SetDirty();
        }
}

// Needs a seat with a user; Update checks that.
void SeeSawController::LiftRider(const Seat& seat) const
{
    if (seat.anchor)
        seat.user->transform()->setRotation(seat.anchor->rotation());
    seat.user->SetHeight(HeightOfSeat(mAngle, seat.side));
}

void SeeSawController::Land()
{
    if (IsFull())
        CaptureAnalyticsState();
    Sound::Play("SeesawLand", { .position = transform()->position() });
    // A tap made in the air doesn't count for the rest that begins now.
    mPressed = false;
}

void SeeSawController::Rest()
{
    // An empty board goes on swinging until it has moved for more than 5 seconds, and then stops
    // at an end.
    if (mMovingTime > kGoodWhile && IsEmpty())
    {
        ChallengeController::OnChallengeProgress<ChallengePlaySeesaw>(transform()->position() + Vector3::up());
        mIsMoving = false;
        mVelocity = 0;
        mForce = 0;
        return;
    }
    mTimer += Time::DeltaTime();
    // A rider gets off only while its end is down, so the ride can last a little longer than
    // mDuration.
    if (const Seat& lower = LowerSeat(); lower.user && mTimeUsed >= mDuration)
        lower.user->FinishState();
    if (mTimer <= mDelay)
        return;
    // After the delay the board pushes itself off towards the other end. If nobody tapped during
    // this rest, the bonus from earlier taps is lost.
    mForce = mAngle > 0 ? -FORCE : FORCE;
    mTimer = 0;
    mDelay = MOVEMENT_DELAY_WITHOUT_INPUT;
    if (!mPressed)
        mJumpModifier = MODIFIER_WITHOUT_PRESS;
}

// ---------------------------------------------------------------- Taps

void SeeSawController::OnTapped(Vector2 screenPosition, bool)
{
    if (!enabled())
        return;
    mPressed = true;
    // An older pulse is stopped first, or both would set the scale of the sun.
    StopRoutine(mBounceAction);
    mBounceAction = StartRoutine(PulseSun());
    // A miss is shown only with two riders: for a tap while the board is in the air, or one that
    // PushBoard turns down.
    if ((mState == State::kIdle && PushBoard()) || !IsFull())
        return;
    ShowHit(false, Helper::ProjectScreenToWorldPositionWithFixedZ(screenPosition, transform()->position().z));
    SetTapState(TapState::kFail);
}

// Towards the other end. True when the tap came in time.
bool SeeSawController::PushBoard()
{
    // Uses the modifier as it was before this tap; what JudgeTap adds or takes away shows in the
    // next push.
    mForce = std::max(mJumpModifier, MODIFIER_PRESS_MIN) * FORCE * TOUCH_INPUT_FACTOR * (mAngle >= 0 ? -1.f : 1.f);
    // MoveBoard replaces the force of a single rider in the next frame, so here the push goes
    // straight into the speed.
    if (!IsFull())
        mVelocity = mForce * 0.5f;
    // The order matters: JudgeTap uses the raised rider, who is sure to be there only when both
    // seats are taken.
    const bool isInTime = IsFull() && mDuration > mTimeUsed && JudgeTap();
    mTimer = 0;
    StartMoving();
    return isInTime;
}

bool SeeSawController::JudgeTap()
{
    const Seat& raised = RaisedSeat();
    // The first tap of a series always succeeds; later ones need the raised sheep to agree. A miss
    // takes 0.25 off the modifier, down to its resting value.
    if (mJumpModifier > MODIFIER_WITHOUT_PRESS && !raised.user->SuccessfulTap())
    {
        mJumpModifier = std::max(mJumpModifier - 0.25f, MODIFIER_WITHOUT_PRESS);
        return false;
    }
    OnSuccessfulTap(raised.anchor->position());
    SetTapState(TapState::kSuccess);
    return true;
}

void SeeSawController::OnSuccessfulTap(Vector3 position)
{
    // Each good tap adds half a second to the ride and 0.1825 to the push, both up to a limit.
    // Away from the limits, two good taps and a miss leave the push 0.115 stronger.
    mDuration = std::min(mDuration + 0.5f, MAX_DURATION);
    mJumpModifier = Clamp(mJumpModifier + 0.1825f, MODIFIER_PRESS_MIN, MODIFIER_PRESS_MAX);
    ShowHit(true, position);
    TutorialSystem::FinishTutorial<TutorialSeesaw>(0, true, position);
    Sound::Play("SwingStar", { .position = transform()->position() });
}

Routine SeeSawController::PulseSun()
{
    // Runs for a quarter of a second: the sine takes the scale from 1 to 1.25 halfway and back.
    // The sun is checked again after each wait.
    for (float t = 0; t < 1 && mSun; t += 4 * Time::DeltaTime())
    {
        mSun->setLocalScale(Vector3::one() * (1 + 0.25f * std::sin(Maths::kPi * t)));
        co_await NextFrame();
    }
    if (mSun)
        mSun->setLocalScale(Vector3::one());
}
