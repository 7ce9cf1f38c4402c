/*
 * Presses, pad and wheel don't move the content themselves: they leave a movement in mDelta or a
 * way in mWheelWay. Once a frame, AfterUpdate has Move add these to mTarget and KeepInRange hold
 * that near the ends, then Apply writes it to the content. Init has to come first, since the range
 * is counted from the position the content has then. A press, the pad or the wheel ends a pause.
 */
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Platform/Input.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/World/CustomMeshGeneration/Scrollbar.h"

#include <algorithm>
#include <cmath>
#include <numbers>

const ComponentClass<ScrollAreaModule> ScrollAreaModule::registered = ComponentClass<ScrollAreaModule>("ScrollAreaModule").Base<UIInputModule>();

static constexpr float kSmallest = 0.0001f;             // what may be divided by

void ScrollAreaModule::Start()
{
    UIInputModule::Start();
    mInputHandler = Get<ModularInputHandler>();
    mInputHandler->SetPriority(InputHandler::PRIORITY_HUD_POPUPS);
    setPriority(static_cast<int>(InputHandler::PRIORITY_HUD_POPUPS));
    releaseGamepadOnAButtonRelease = false;
}

void ScrollAreaModule::Init(SceneObject& content, ScrollDirection scrollDirection, float maxOvershoot, float size, Scrollbar* scrollbar,
    bool useLocalPosition)
{
    mScrollTransform = content.transform();
    mScrollDirection = scrollDirection;
    mMaxOvershoot = maxOvershoot;
    mSize = size;
    mScrollbar = scrollbar;
    mUseLocalPosition = useLocalPosition;
    // Must come after mUseLocalPosition is set, which decides whether the local or the world
    // position is read as the beginning.
    SetDefaultPosition(ContentPosition());
}

void ScrollAreaModule::ChangeRange(Vector3 position, float size)
{
    const Vector3 scrolledTo = mTarget;
    // Content still at its beginning goes along to the new one; scrolled content stays as far as
    // the new range allows. Vertical content scrolled to 5, with a new beginning of 1 and a size
    // of 2, may lie between 1 and 3 and so goes to 3.
    const bool isAtBeginning = scrolledTo == mDefaultPosition;
    SetDefaultPosition(position);
    mSize = size;
    if (!isAtBeginning)
        Along(mTarget) = std::clamp(Along(scrolledTo), Lowest(), Highest());
    Apply();
}

// ---------------------------------------------------------------- Where the content is

void ScrollAreaModule::SetDefaultPosition(Vector3 position) { mDefaultPosition = mTarget = position; }

Vector3 ScrollAreaModule::ContentPosition() const
{
    return mUseLocalPosition ? mScrollTransform->localPosition() : mScrollTransform->position();
}

void ScrollAreaModule::Apply()
{
    if (mUseLocalPosition)
        mScrollTransform->setLocalPosition(mTarget);
    else
        mScrollTransform->setPosition(mTarget);
}

// Vertical content moves up as it is read, horizontal content to the left.
float ScrollAreaModule::Lowest() const { return IsVertical() ? mDefaultPosition.y : mDefaultPosition.x - mSize; }
// The beginning is the lowest place for vertical content and the highest for horizontal: starting
// at 2 with a size of 10, it ranges from 2 to 12 or from -8 to 2.
float ScrollAreaModule::Highest() const { return Lowest() + mSize; }

Vector3 ScrollAreaModule::At(float along) const
{
    Vector3 position = mDefaultPosition;
    Along(position) = along;
    return position;
}

void ScrollAreaModule::ForcePosition(float percent)
{
    if (!mScrollTransform)
        return;
    mForced = true;
    // Only the target is set; AfterUpdate applies it and leaves out Move for that frame. Vertical
    // from 0 with a size of 10: 0.25 gives 7.5.
    mTarget = At(Highest() - percent * mSize);
}

void ScrollAreaModule::MoveOnScreen(InputHandler& handler, float paddingTop, float paddingBottom, float paddingLeft, float paddingRight)
{
    const bool vertical = IsVertical();
    const float scale = mUseLocalPosition ? Along(transform()->worldScale()) : 1;
    const Transform& place = *handler.transform();
    Vector3 offset = handler.averageColliderCenter();
    if (!vertical && place.localScale().x <= 0)
        offset = -offset;
    const float middle = Along(place.position() + offset);
    const float half = Along(handler.colliderSize()) / 2;
    const float high = middle + half + scale * (vertical ? paddingTop : paddingRight);
    const float low = middle - half - scale * (vertical ? paddingBottom : paddingLeft);
    const Bounds window = Get<Collider>()->bounds();
    // If both edges stick out, the upper or right one decides. The overhang is in world units, the
    // target perhaps in local ones: with a scale of 2, an edge at 13 and a window ending at 10,
    // the target moves by -1.5.
    if (high > Along(window.max()))
        Along(mTarget) += (Along(window.max()) - high) / scale;
    else if (low < Along(window.min()))
        Along(mTarget) += (Along(window.min()) - low) / scale;
    Along(mTarget) = std::clamp(Along(mTarget), Lowest(), Highest());
    Apply();
}

bool ScrollAreaModule::IsValidInputPosition(Vector2 screenPosition) const
{
    const Camera& camera = *GlobalGameObjects::UICamera();
    const Bounds window = Get<Collider>()->bounds();
    const Vector3 low = camera.WorldToScreen(window.min());
    const Vector3 high = camera.WorldToScreen(window.max());
    return screenPosition.x >= low.x && screenPosition.x <= high.x && screenPosition.y >= low.y && screenPosition.y <= high.y;
}

// ---------------------------------------------------------------- Each frame

void ScrollAreaModule::AfterUpdate()
{
    // Comes before the test for a pause, because turning the wheel ends one.
    if (mScrollTransform)
        TakeWheel();
    if (!mScrollTransform || (mPauseUpdate && !mForced))
        return;
    if (!mForced)
        Move();
    Apply();
    mForced = false;
    mHasTmpInput = false;
}

void ScrollAreaModule::Move()
{
    const float seconds = RealTimesystem::RealDeltaTime();
    // While held, mDelta is this frame's movement and is added whole; otherwise it is a speed and
    // is multiplied by time: 0.01 over 0.02 seconds gives 0.06.
    if (mHasInput || mHasTmpInput)
        mTarget += mDelta * (mUseLocalPosition ? Along(mScrollTransform->localScale()) : 1);
    else
    {
        constexpr float kGlide = 300;
        mTarget += mDelta * (seconds * kGlide);
        SlowDown(seconds);
    }
    if (mWheelWay != 0)
        FollowWheel(seconds);
    KeepInRange(seconds);
    // For vertical content this is 1 at the beginning and 0 at the end: 2.5 along a size of 10
    // gives 0.75. The lower limit keeps a size of zero from dividing by zero.
    if (mScrollbar)
        mScrollbar->SetValue(1 - (mTarget.y - mDefaultPosition.y) / std::max(mSize, kSmallest), true);
}

// It needs no press: the mouse is over the window. Turned towards the player, it shows what comes next.
void ScrollAreaModule::TakeWheel()
{
    constexpr float kPart = 2;                          // of the window; a notch is a tenth
    const float wheel = InputMaster::MouseWheel();
    if (wheel == 0 || !IsValidInputPosition(Input::MousePosition()))
        return;
    const float scale = mUseLocalPosition ? std::max(std::abs(Along(mScrollTransform->worldScale())), kSmallest) : 1;
    // A notch is worth a fifth of the window's length: with a window of 5, a scale of 1 and a
    // wheel of -0.1, vertical content gets 1 more to go. Notches add up in mWheelWay.
    const float way = wheel * kPart * Along(Get<Collider>()->bounds().size()) / scale;
    mWheelWay += IsVertical() ? -way : way;
    mDelta = {};
    mPauseUpdate = false;
}

void ScrollAreaModule::FollowWheel(float seconds)
{
    constexpr float kEase = 15;
    const float before = Along(mTarget);
    // Each frame covers a share of what is left: at 0.02 seconds it is 0.3, so of 1 there remains
    // 0.7. Clamp01 keeps a long frame from going too far.
    const float wanted = before + mWheelWay * Clamp01(kEase * seconds);
    Along(mTarget) = std::clamp(wanted, Lowest(), Highest());
    // At an end of the range the rest is dropped, so it can't hold up a turn the other way; so is
    // a tiny remainder.
    mWheelWay = Along(mTarget) == wanted && std::abs(mWheelWay) > kSmallest ? mWheelWay - (wanted - before) : 0;
}

void ScrollAreaModule::SlowDown(float seconds)
{
    float& speed = Along(mDelta);
    const float brake = std::cos(1 - std::numbers::pi_v<float> * std::min(10 * std::abs(speed), 1.f)) * seconds * mScrollReduceFactor;
    speed = speed > 0 ? std::max(speed - brake, 0.f) : std::min(speed + brake, 0.f);
}

void ScrollAreaModule::KeepInRange(float seconds)
{
    const bool isHeld = mHasInput || mHasTmpInput;
    const float along = Along(mTarget);
    const float inside = std::clamp(along, Lowest(), Highest());
    if (along == inside)
        return;
    const float furthest = std::clamp(along, Lowest() - mMaxOvershoot, Highest() + mMaxOvershoot);
    if (along != furthest)
    {
        mTarget = At(furthest);
        mDelta = {};
    }
    // Under a finger it may stay beyond the end; let go, it comes back by a share each frame: 1
    // too far becomes 0.8 after 0.025 seconds.
    if (!isHeld)
        mTarget += (At(inside) - mTarget) * Clamp01(8 * seconds);
}

// ---------------------------------------------------------------- A press

void ScrollAreaModule::InputBegin()
{
    mHasInput = true;
    mPauseUpdate = false;
    mWheelWay = 0;
    mDelta = {};
    mTarget = ContentPosition();
    mTrackedIndex = 0;
}

void ScrollAreaModule::InputUpdate(Vector2 movement)
{
    if (mUseLocalPosition)
    {
        // Local positions count in the parent's units. Dividing by the world scale here and
        // multiplying by the local one in Move leaves just the parent's: with a parent of 2 and
        // content of 3, a movement of 12 becomes 2, then 6.
        const Vector3 scale = mScrollTransform->worldScale();
        movement = { movement.x / std::max(scale.x, kSmallest), movement.y / std::max(scale.y, kSmallest) };
    }
    TrackDelta tracked(movement, RealTimesystem::RealDeltaTime(), true);
    tracked.worldDelta = mDelta = OnlyAlong(tracked.worldDelta);
    mTrackedDelta[mTrackedIndex] = tracked;
    mTrackedIndex = (mTrackedIndex + 1) % mTrackedDelta.size();
}

// The content glides on as fast as it was moved in the last moment.
void ScrollAreaModule::InputEnd()
{
    constexpr float kMoment = 0.2f;
    mHasInput = false;
    mDelta = {};
    float seconds = 0;
    for (size_t i = 0; i < mTrackedDelta.size(); ++i)
    {
        const TrackDelta tracked = std::exchange(mTrackedDelta[(mTrackedIndex + mTrackedDelta.size() - i) % mTrackedDelta.size()], {});
        // No break here: every entry has to be emptied, or old movements would add to the glide of
        // a later press.
        if (seconds >= kMoment)
            continue;
        mDelta += tracked.worldDelta;
        seconds += tracked.deltaTime;
    }
    // A sum of 2 makes a speed of 0.05, which Move turns into 15 units a second before any
    // braking.
    mDelta = mDelta * mScrollStartFactor;
}

// Also when the press is taken away without an end.
void ScrollAreaModule::LetGo()
{
    // After a proper end this does nothing: a second InputEnd would find the entries empty and
    // stop the glide.
    if (mHasInput)
        InputEnd();
}

// ---------------------------------------------------------------- Fingers and mouse

bool ScrollAreaModule::PressBegin(const Press& press)
{
    if (press.IsMain())
        InputBegin();
    return false;
}

bool ScrollAreaModule::PressUpdate(const Press& press)
{
    if (press.IsMain())
        InputUpdate(press.movement);
    return false;
}

bool ScrollAreaModule::PressEnded(const Press& press, bool)
{
    if (press.IsMain())
        InputEnd();
    return false;
}

void ScrollAreaModule::Claim(const Press& press) { press.GiveTo(*mInputHandler); }
void ScrollAreaModule::Release(const Press& press) { press.TakeFrom(*mInputHandler); }

// ---------------------------------------------------------------- Pad

bool ScrollAreaModule::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    using enum GamePadAxis;
    const auto pushed = [&](GamePadAxis right, GamePadAxis left, GamePadAxis cross) {
        return gamePad.GetAxis(right) + gamePad.GetAxis(left) + gamePad.GetAxis(cross);
    };
    ScrollByInputValue({ pushed(kAxisRightAnalogX, kAxisLeftAnalogX, kAxisDPadX), pushed(kAxisRightAnalogY, kAxisLeftAnalogY, kAxisDPadY) }, true);
    if (gamePad.GetButtonDown(GamePadButton::kButtonA))
        GiveBackPad();
    return false;
}

bool ScrollAreaModule::GamePadEnd(int, bool)
{
    // InputEnd clears the held state and the entries but also works out a glide; that is dropped
    // next, so the content stops when the pad is let go.
    InputEnd();
    mDelta = {};
    return false;
}

// The content goes against the push, but never past its ends.
void ScrollAreaModule::ScrollByInputValue(Vector2 value, bool timeDependent)
{
    const float seconds = timeDependent ? RealTimesystem::RealDeltaTime() : 1;
    // Squared with its sign kept, so slight pushes move it slowly: half a push counts as a
    // quarter.
    mDelta = OnlyAlong({ -value.x * std::abs(value.x) * seconds, -value.y * std::abs(value.y) * seconds });
    float& push = Along(mDelta);
    const float along = Along(mTarget);
    // Beyond an end only a push further out is dropped; one that leads back still counts.
    if ((along < Lowest() && push < 0) || (along > Highest() && push > 0))
        push = 0;
    mPauseUpdate = false;
    mHasTmpInput = true;
}

// ---------------------------------------------------------------- The frame around it

std::function<Vector3()> ScrollAreaModule::GetHighlightPositionMethodPointer()
{
    // The scrollbar is tested inside the lambda, at each call, since it may be gone by then.
    return WhileHeld([this] { return mScrollbar ? mScrollbar->GetThumbColliderBounds().center : Vector3(); });
}

std::function<Vector3()> ScrollAreaModule::GetHighlightSizeMethodPointer()
{
    return WhileHeld([this] { return mScrollbar ? mScrollbar->GetThumbColliderBounds().size() : Vector3(); });
}
