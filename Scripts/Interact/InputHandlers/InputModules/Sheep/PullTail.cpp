/*
 * Lets a sheep be pulled by its tail and sends it rolling when the pull was long enough.
 * InputBegin or the pad's shoulder starts a pull, InputUpdate moves the tail and plays the sounds,
 * and InputEnd or GamePadUpdate turns the pull into a roll or a snap back. The pull is marked
 * twice, by inputMode kModeSheepRoll and by the state StateUserInputRoll, and both are needed for
 * the tail to follow. Setting the mode to kModeSheepMove hands the same press over to
 * SheepInputHandler, which carries the sheep only in that mode.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/PullTail.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/RegisterButtonCombination.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"
#include "Scripts/Sheep/States/StateUserInputRoll.h"

#include <cmath>
#include <limits>

const ComponentClass<PullTail> PullTail::registered = ComponentClass<PullTail>("PullTail").Base<IInputModule>();
static constexpr auto kTailButton = GamePadButton::kButtonLeftShoulderUpper;
static const RegisterButtonCombination<PullTail> pulling("T_GAMEPAD_HINT_SHEEP_TAILSHOT", 1, { kTailButton, GamePadButton::kButtonPushAnalogLeft });

using InputMode = ModularInputHandler::InputMode;
using SoundType = SheepSoundController::SheepSoundType;

static constexpr float kReachOfAdult = 0.3f;
static constexpr float kReachOfLamb = 0.15f;
static constexpr float kShortestRoll = 0.5f;                    // a weaker pull snaps back

void PullTail::Init()
{
    setPriority(kPriorityPullTail);
    if (const auto* tail = object()->InChildren<SheepPartTail>(Inactive::Include))
        mTail = tail->transform();
    if (const auto* touched = object()->InChildren<SheepPartTailCollider>(Inactive::Include))
    {
        mTailCollider = touched->transform();
        // The tail's offset from the sheep at rest. FollowFinger subtracts it, so a finger on the
        // resting tail gives the sheep's own position: with the sheep at x 5 and the tail at 5.4,
        // a finger at 5.4 gives 5.
        mTailPositionStart = mTailCollider->position() - transform()->position();
    }
    mInputHandler = Get<ModularInputHandler>();
    mStateMachine = Get<SheepStateMachine>();
    mSheepMover = Get<SheepMover>();
    mSound = Get<SheepSoundController>();
    const auto* looks = Get<BaseAnimationController>();
    const float reach = looks && looks->isBaby() ? kReachOfLamb : kReachOfAdult;
    // GetDistanceToTail returns a squared length, so the reach is squared too: 0.3 becomes 0.09
    // and 0.15 becomes 0.0225.
    mMaxDistToPullTail = reach * reach;
}

// Null as soon as another state has replaced the pull, even if inputMode still says
// kModeSheepRoll. Callers therefore test the result and don't rely on IsPulling alone.
StateUserInputRoll* PullTail::Pull() const { return mStateMachine ? dynamic_cast<StateUserInputRoll*>(mStateMachine->GetCurrentState()) : nullptr; }
bool PullTail::IsPulling() const { return mInputHandler && mInputHandler->inputMode == InputMode::kModeSheepRoll; }
void PullTail::ReenableMovement() { mInputHandler->inputMode = InputMode::kModeSheepMove; }

float PullTail::GetDistanceToTail(Vector3 worldPos) const
{
    // Depth is dropped by the Vector2. Without a tail or its collider the distance is the largest
    // float, so no touch is ever near enough.
    return mTail && mTailCollider ? Vector2(worldPos - mTailCollider->position()).sqrMagnitude() : std::numeric_limits<float>::max();
}

Vector2 PullTail::ScreenPosition() const
{
    const Camera* camera = Camera::Game();
    return camera ? camera->WorldToScreen(transform()->position()) : Vector3();
}

// ---------------------------------------------------------------- A press begins

void PullTail::InputBegin(Vector2 screenPos)
{
    mDeltas.clear();
    mStartedRolling = false;
    mSoundTimer = 0;
    // Starts at the full delay, so the first strong pull can sound at once instead of after 0.6
    // seconds.
    mSpecialSoundTimer = MIN_DELAY_FOR_SOUND;
    if (!mStateMachine || mStateMachine->IsSheepDying())
        return;
    const Vector3 touched = Helper::ProjectScreenToWorldPositionWithFixedZ(screenPos, transform()->position().z);
    // The tail can only be grabbed within reach, with the sheep practically on the ground and not
    // already rolling. Otherwise the mode stays as it is and the press is left to the other
    // modules.
    if (GetDistanceToTail(touched) >= mMaxDistToPullTail || mSheepMover->groundDistance() >= 0.1f || mStateMachine->Is<StateRoll>())
        return;
    StartPull();
    // A tail is pulled slowly and to and fro: that shouldn't count as moving away from a long press.
    if (auto* longPress = Get<LongPressable>())
    {
        longPress->SetDelay(0.5f);
        longPress->dragToleranceFactorForNextLongPress = 0.5f;
    }
}

void PullTail::StartPull()
{
    // This mode is what IsPulling tests. It also keeps SheepInputHandler from carrying or dropping
    // the sheep while the tail is drawn.
    mInputHandler->inputMode = InputMode::kModeSheepRoll;
    mStateMachine->Force<StateUserInputRoll>([this](StateUserInputRoll& roll) { roll.tail = mTail; });
}

// ---------------------------------------------------------------- The tail is drawn

void PullTail::InputUpdate(Vector2 delta, Vector2 screenPos)
{
    StateUserInputRoll* pull = IsPulling() ? Pull() : nullptr;
    if (!pull)
        return;
    PlaySounds(delta);
    // A finger or mouse has a place on the screen that the tail can go to. A pad only gives
    // movement, which FollowPad has to add up.
    if (mInputHandler->GetClaimedControllerInputs().empty())
        FollowFinger(*pull, screenPos);
    else
        FollowPad(*pull, delta);
}

void PullTail::FollowFinger(StateUserInputRoll& pull, Vector2 screenPos)
{
    mTailPos = Helper::ProjectScreenToWorldPositionWithFixedZ(screenPos, transform()->position().z) - mTailPositionStart;
    pull.SetTailPosition(mTailPos);
    if (!pull.ShouldBeReleased())
        return;
    // The press goes on as a drag. The sounds have to stop here, because InputEnd returns early
    // once the mode is no longer kModeSheepRoll.
    ReenableMovement();
    StopPullSounds();
}

void PullTail::FollowPad(StateUserInputRoll& pull, Vector2 delta)
{
    static constexpr float kPixelsPerUnit = 250;
    static constexpr float kFarthest = 1.8f;
    static constexpr float kHighest = 0.6f;
    if (pull.isSnappingBack)
        return;
    const bool isMirrored = transform()->localScale().x < 0;
    // The tail can only be drawn to one side of the sheep, which changes when it is mirrored. A
    // movement of 25 pixels adds 0.1 units; from 1.75 that would be 1.85, which is held at 1.8.
    mTailPos.x = Clamp(mTailPos.x + delta.x / kPixelsPerUnit, isMirrored ? -kFarthest : 0, isMirrored ? 0 : kFarthest);
    mTailPos.y = Clamp(mTailPos.y + delta.y / kPixelsPerUnit, -kHighest, kHighest);
    // What SetTailPosition returns is kept, so the next movement is added to that place and not to
    // the one asked for.
    mTailPos = pull.SetTailPosition(mTailPos);
}

// ---------------------------------------------------------------- What it sounds like

Vector3 PullTail::SumOfDeltas()
{
    TrackDelta sum;
    size_t taken = 0;
    // Adds up from the newest entry backwards until more than TRACK_DURATION is covered. With
    // entries of 0.1 seconds it takes three: after two the sum is 0.2, which is still within 0.25.
    for (; taken < mDeltas.size() && sum.deltaTime <= TRACK_DURATION; ++taken)
        sum = sum + mDeltas[mDeltas.size() - 1 - taken];
    // Older entries are of no more use; without this the list would grow for as long as the tail
    // is held.
    mDeltas.erase(mDeltas.begin(), mDeltas.end() - static_cast<std::ptrdiff_t>(taken));
    return sum.worldDelta;
}

void PullTail::PlaySounds(Vector2 delta)
{
    mDeltas.emplace_back(delta, Time::DeltaTime(), false);
    if (!mSound)
        return;
    const Vector3 moved = SumOfDeltas();
    const float distance = moved.sqrMagnitude();

    mSoundTimer -= Time::DeltaTime();
    // The creak starts above one threshold and stops below a lower one. A squared distance of
    // 0.0001 lies between them and does neither, so small changes in speed don't make the sound
    // stutter. The timer holds the length of the variation being played, so a new one waits until
    // it has run out.
    if (mSoundTimer <= 0 && distance > MIN_DELTA_FOR_SOUND)
    {
        const std::string variation = "sfx_rolling_tail_draw_rubber_var" + std::to_string(Random::Int(1, 5));
        mSoundTimer = Sound::Length("SheepPullTailDefault", variation);
        mSound->PlaySound(SoundType::kPullTailDefault, variation);
    }
    else if (mSoundTimer > 0 && distance < MIN_DELTA_TO_STOP_SOUND)
    {
        mSound->StopSound(SoundType::kPullTailDefault);
        mSoundTimer = 0;
    }

    mSpecialSoundTimer += Time::DeltaTime();
    if (distance <= MIN_DELTA_FOR_SPECIAL_SOUND || mSpecialSoundTimer < MIN_DELAY_FOR_SOUND)
        return;
    // Positive when the recent movement points the same way as the line from the sheep to
    // mTailPos.
    const bool isAwayFromSheep = Dot((mTailPos - transform()->position()).normalized(), moved.normalized()) > 0;
    mSound->PlaySound(isAwayFromSheep ? SoundType::kPullTailExtend : SoundType::kPullTailShorten);
    // The movement is used up, so it can't set off the next tone as well.
    mDeltas.clear();
    mSpecialSoundTimer = 0;
}

void PullTail::StopPullSounds() const
{
    if (mSound)
        for (const SoundType type : { SoundType::kPullTailDefault, SoundType::kPullTailShorten, SoundType::kPullTailExtend })
            mSound->StopSound(type);
}

// ---------------------------------------------------------------- It is let go

bool PullTail::InputEnd()
{
    if (!IsPulling())
        return false;
    const StateUserInputRoll* pull = Pull();
    if (!pull)
    {
        // Another state has taken over during the pull; only the mode is left to clear.
        mInputHandler->inputMode = InputMode::kModeNone;
        return false;
    }
    if (mSound)
    {
        // Stopped first, so that the snap isn't cut off with the rest.
        mSound->StopSound();
        mSound->PlaySound(SoundType::kSnapBackTail);
    }
    // The pull value is passed by copy, since InitiateRoll forces another state over the one that
    // pull points to.
    if (!InitiateRoll(pull->GetPullValue()))
    {
        SnapBackTail();
        return false;
    }
    mInputHandler->inputMode = InputMode::kModeNone;
    return true;
}

bool PullTail::InitiateRoll(Vector3 pullValue)
{
    // Only the sideways part counts: a pull of (-0.6, 0) rolls, one of (0.3, 2) doesn't.
    if (std::abs(pullValue.x) < kShortestRoll)
        return false;
    mStateMachine->Force<StateRoll>([&](StateRoll& roll) { roll.force = pullValue; });
    // Remembered for GamePadEnd, which may come after GamePadUpdate has already started the roll.
    mStartedRolling = true;
    return true;
}

void PullTail::SnapBackTail()
{
    mTailPos = {};
    mLastPullRelease = Time::RealNow();
    const bool isGrounded = mSheepMover->groundDistance() <= 0.6f;
    // The sheep is still in the player's hand, so it goes back to a carried state, and the mode
    // stays for the drag to go on.
    if (mInputHandler->inputMode == InputMode::kModeSheepMove)
        return isGrounded ? mStateMachine->Force<StateUserInputLook>() : mStateMachine->Force<StateUserInputMove>();
    // Nobody holds it and it is too high to stand, so it drops without a swing.
    if (!isGrounded)
        return mStateMachine->Force<StateFalling>([](StateFalling& fall) {
            fall.force = Vector3::down();
            fall.guessIntentionWhenLanded = true;
        });
    if (auto* looks = Get<BaseAnimationController>())
        looks->ForcePlayAnimation(Animations::BodyIdleSeparated);
    mStateMachine->Force<StateIdle>();
    mInputHandler->inputMode = InputMode::kModeNone;
}

void PullTail::ReleaseInput()
{
    // A negative index means that this kind of device has claimed nothing.
    if (const int button = mInputHandler->GetClaimedMouseIndex(); button >= 0)
        mInputHandler->ReleaseMouseInput(button);
    if (const int finger = mInputHandler->GetClaimedTouchIndex(); finger >= 0)
        mInputHandler->ReleaseTouchInput(finger);
    if (const int pad = mInputHandler->GetClaimedGamepadIndex(); pad >= 0)
        mInputHandler->ReleaseControllerInput(pad);
}

// ---------------------------------------------------------------- A press

bool PullTail::PressBegin(const Press& press)
{
    // A pad has no pointer, so the sheep's own place on the screen stands in for it.
    InputBegin(press.IsPad() ? ScreenPosition() : press.position);
    // Many press the shoulder first and take the sheep then.
    if (press.pad && press.pad->GetButton(kTailButton) && !IsPulling() && mStateMachine && !mStateMachine->IsSheepDying())
        StartPull();
    return false;
}

bool PullTail::PressUpdate(const Press& press)
{
    InputUpdate(press.movement, press.position);
    return false;
}

// ---------------------------------------------------------------- The pad: its left shoulder grabs the tail

bool PullTail::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    static constexpr float kPadSpeed = 0.4f;
    if (gamePad.GetButtonUp(GamePadButton::kButtonA) && IsPulling())
    {
        if (mSound)
            mSound->StopSound();
        if (const StateUserInputRoll* pull = Pull(); pull && Time::RealNow() - mLastPullRelease <= 0.5f)
        {
            mTailPos = {};
            InitiateRoll(pull->GetPullValue());
        }
        mInputHandler->ReleaseControllerInput(gamePad.GetIndex());
    }

    // The trigger is an axis, so its presses and releases are found by comparing with the last
    // update. When it crosses the ratio, wasPressed is false and the new value true for one
    // update, and StartPull runs just once.
    const bool wasPressed = std::exchange(mLeftTriggerWasPressed, std::abs(gamePad.GetAxis(GamePadAxis::kAxisShoulderLeft)) > Config::AxisPressedRatio());
    if (gamePad.GetButtonDown(kTailButton) || (mLeftTriggerWasPressed && !wasPressed))
        StartPull();
    // The movement is slowed before it reaches FollowPad: 50 becomes 20, which draws the tail by
    // 0.08 units.
    if (gamePad.GetButton(kTailButton) || mLeftTriggerWasPressed)
        InputUpdate(movement * kPadSpeed, ScreenPosition() + movement);
    const bool isLetGo = gamePad.GetButtonUp(kTailButton) || (wasPressed && !mLeftTriggerWasPressed);
    const StateUserInputRoll* pull = isLetGo ? Pull() : nullptr;
    if (!pull)
        return false;
    if (mSound)
        mSound->StopSound();
    if (InitiateRoll(pull->GetPullValue()))
    {
        // A rolling sheep is no longer held, so whichever devices had claimed it are let go.
        ReleaseInput();
        return true;
    }
    // Has to come before SnapBackTail, which reads the mode: with kModeSheepMove the sheep stays
    // in the hand, otherwise it would fall or stand idle.
    ReenableMovement();
    SnapBackTail();
    return false;
}

bool PullTail::GamePadEnd(int, bool)
{
    mTailPos = {};
    // Also true when the roll began earlier in this press, where InputEnd alone finds no pull and
    // returns false.
    return InputEnd() || mStartedRolling;
}
