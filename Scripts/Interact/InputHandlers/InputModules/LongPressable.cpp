/*
 * Measures how long and how still a press is held and reports success, cancel or end through
 * callbacks. Begin marks the press, Hold adds up time and movement with each update until it fails
 * or triggers, End reports the outcome, and Forget clears the state. Fingers and the mouse start
 * in PressBegin; a pad goes through HoldPad, which makes its own begin and end from button A. A
 * static switch turns long presses off for all objects, a flag of its own for one press.
 */
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/InputHandlers/InputModules/Dragable.h"
#include "Scripts/Interact/InputHandlers/InputModules/ILongPressFilter.h"
#include "Scripts/Interact/RegisterButtonCombination.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/States/ISheepState.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Shop/CooldownMeshGenerator.h"
#include "Scripts/World/PlaceableObjectData.h"

#include <algorithm>

const ComponentClass<LongPressable> LongPressable::registered = ComponentClass<LongPressable>("LongPressable").Base<IInputModule>();
static const RegisterButtonCombination<LongPressable> holding(&LongPressable::GetLongPressHint, 5, { GamePadButton::kButtonA }, &LongPressable::ShouldShowLongPressHint);
bool LongPressable::mLongPressActive = true;

// A dialog that switched long presses off doesn't live to switch them on again.
static const ResetHook resetting(ResetHook::Order::kOthers, [] { LongPressable::SetLongpressActive(true); });

// A tenth of the screen's height, scaled by density: 1080 pixels at scale 1 allow 108.
float LongPressable::maxMovementDelta() { return static_cast<float>(Screen::Height()) * 0.1f * ScreenData::densityScale(); }

void LongPressable::Init()
{
    setPriority(kPriorityLongpressable);
    // A drag that the sibling module recognises rules out the long press at once, even below the
    // movement limit here.
    if (auto* move = Get<Dragable>())
        move->startedDraggingCallback.Add(this, &LongPressable::OnDrag);
}

void LongPressable::Enabled() { AddToInputHandler(); }

void LongPressable::Disabled()
{
    RemoveFromInputHandler();
    // Switching off in the middle of a press still reports its end or cancel, so listeners aren't
    // left waiting.
    End();
}

void LongPressable::Destroyed()
{
    if (mIndicator)
        Destroy(mIndicator->object());
}

bool LongPressable::ShouldShowLongPressHint() const { return isActiveAndEnabled() && !GetLongPressHint().empty(); }

std::string LongPressable::GetLongPressHint() const
{
    if (Get<FlockSheep>())
        return "T_GAMEPAD_HINT_LONGPRESS_SHEEP";
    return Get<PlaceableObjectData>() ? "T_GAMEPAD_HINT_LONGPRESS_OBJECT" : "";
}

// ---------------------------------------------------------------- A press

// What a sheep does undisturbed, like changing its body, a finger that holds it doesn't disturb either.
bool LongPressable::WantsToClaim()
{
    const auto* sheep = Get<SheepStateMachine>();
    return IsAllowed() && (!sheep || !sheep->GetCurrentState() || sheep->GetCurrentState()->ReactsToTap());
}

void LongPressable::Begin(Vector2 screenPosition)
{
    const std::vector<ILongPressFilter*> filters = object()->GetAll<ILongPressFilter>();
    mIsPressed = true;
    // One filter that refuses the place is enough to fail the press; without filters any place
    // will do. A press that fails here stays silent: End sends no cancel for it.
    mLongPressFailed = !mLongPressActive
        || std::any_of(filters.begin(), filters.end(), [&](ILongPressFilter* filter) { return !filter->IsValidLongpressLocation(screenPosition); });
}

void LongPressable::Hold(Vector2 movement, Vector2 screenPosition)
{
    if (!mIsPressed || mTriggered || mLongPressFailed || !IsAllowed())
        return;
    // Movements add up as vectors, so the net distance counts, not the path: 60 pixels right and
    // 60 back left give 0.
    mDelta += movement;
    mTimer += Time::DeltaTime();
    if (mDelta.magnitude() >= maxMovementDelta() * dragToleranceFactorForNextLongPress)
    {
        mLongPressFailed = true;
        HideRing();
        // The cancel goes out here; mLongPressFailed keeps End from sending it a second time.
        return callbackCancel();
    }
    // SetDelay makes the timer negative: with a duration of 1 second and a delay of 0.5, success
    // comes after about 1.5 seconds.
    const float progress = mTimer / Config::LongPressDuration();
    if (progress <= 1)
        return ShowRing(progress, screenPosition);
    // Set before the callback, so that a listener that ends the press or reports a drag from there
    // has the last word.
    mTriggered = true;
    HideRing();
    callbackSuccess(screenPosition);
}

void LongPressable::End()
{
    // The outcome is read before Forget wipes the flags and reported after it, so listeners find
    // the module ready for a new press.
    const bool hadSuccess = mTriggered;
    const bool wasTooShort = mIsPressed && !mTriggered && !mLongPressFailed;
    Forget();
    if (hadSuccess)
        callbackInputEnd();
    else if (wasTooShort)
        callbackCancel();
}

void LongPressable::Forget()
{
    mIsPressed = mTriggered = mLongPressFailed = false;
    // EnableLongpress(false) and a changed drag tolerance last for one press only; both are undone
    // here.
    mLongPressAllowed = true;
    mTouchId = -1;
    mTimer = 0;
    mDelta = {};
    dragToleranceFactorForNextLongPress = 1;
    HideRing();
}

void LongPressable::OnDrag()
{
    mLongPressFailed = true;
    // If the long press had already succeeded, the drag takes that back, and End then sends
    // neither callback.
    mTriggered = false;
    HideRing();
}

// ---------------------------------------------------------------- Which press

bool LongPressable::Follows(const Press& press) const
{
    // While a finger is followed, the mouse and pads don't match. Without one, the main mouse
    // button or a pad does.
    return press.device == ActivatedByInputMethod::kTouch ? press.number == mTouchId : press.IsMain() && mTouchId < 0;
}

// A pad holds the object from the moment it points at it: there the press begins with its button.
bool LongPressable::PressBegin(const Press& press)
{
    // The first finger keeps the press; later fingers and the mouse are turned away until it is
    // let go.
    if (press.IsPad() || !press.IsMain() || mTouchId >= 0)
        return false;
    if (press.device == ActivatedByInputMethod::kTouch)
        mTouchId = press.number;
    Begin(press.position);
    return false;
}

bool LongPressable::PressUpdate(const Press& press)
{
    if (press.pad)
        HoldPad(press);
    else if (Follows(press))
        Hold(press.movement, press.position);
    return false;
}

void LongPressable::HoldPad(const Press& press)
{
    GamePadDevice& pad = *press.pad;
    if (pad.GetButtonDown(GamePadButton::kButtonA))
    {
        // A delay or tolerance set before the button went down doesn't carry over into this press.
        mTimer = 0;
        dragToleranceFactorForNextLongPress = 1;
        Begin(press.position);
    }
    // Both together take a photo.
    if (pad.GetButton(GamePadButton::kButtonLeftShoulderUpper) || pad.GetButton(GamePadButton::kButtonRightShoulderUpper))
    {
        mLongPressFailed = true;
        HideRing();
    }
    if (pad.GetButton(GamePadButton::kButtonA))
        Hold(press.movement, press.position);
    // B ends the hold just as letting go of A does: a cancel if it was too early, the input's end
    // if it had succeeded.
    if (pad.GetButtonUp(GamePadButton::kButtonA) || pad.GetButtonDown(GamePadButton::kButtonB))
        End();
}

bool LongPressable::PressEnded(const Press& press, bool)
{
    if (Follows(press))
        End();
    return false;
}

// Taken away without an end: the next press must find it as new.
void LongPressable::ReleasePress(const Press& press)
{
    if (Follows(press))
        Forget();
}

// ---------------------------------------------------------------- The ring

// The ring appears after a moment, so that taps don't make it flash.
void LongPressable::ShowRing(float progress, Vector2 screenPosition)
{
    constexpr float wait = 0.25f;               // seconds
    constexpr float centimetres = 2;
    const Camera* camera = GlobalGameObjects::UICamera();
    const float start = wait / Config::LongPressDuration();
    if (!camera || progress < start)
        return;
    // Made on first need and kept for later presses. Without the prefab there is no ring, but the
    // long press still works.
    if (!mIndicator)
    {
        SceneObject* look = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "prefabLongPress");
        mIndicator = look ? Copy(look)->Get<CooldownMeshGenerator>() : nullptr;
        if (!mIndicator)
            return;
        mIndicator->object()->SetLayer(LayerID::UI, true);
        mIndicator->Init();
        mIndicator->setTurnDirection(CooldownMeshGenerator::TurnDirection::DirectionClockwise);
    }
    // With a duration of 1 second the ring starts at progress 0.25. At 0.625, filled is 0.375 /
    // 0.75 = 0.5; full opacity is reached at filled 0.2 already.
    const float filled = (progress - start) / (1 - start);
    mIndicator->object()->setActive(true);
    constexpr float opaque = 0.999f;            // 1 would keep the last opacity
    mIndicator->UpdateMesh(1 - filled, std::min(filled * 5, opaque));

    // From centimetres to pixels to world units, then divided by the ring's diameter. At 254 dpi
    // it is 200 pixels; on a view 1000 pixels high with camera size 5 that is 2 units, and radius
    // 0.5 gives scale 2.
    const float pixels = ScreenData::dpi() / 2.54f * centimetres;
    const float size = pixels / static_cast<float>(camera->pixelHeight()) * camera->size() * 2 / (2 * mIndicator->radius);
    const float side = transform()->localScale().x < 0 ? -1.f : 1.f;
    mIndicator->transform()->setLocalScale({ side * size, size, size });
    mIndicator->transform()->setPosition(camera->ScreenToWorld({ screenPosition, -1 }));
}

void LongPressable::HideRing()
{
    if (mIndicator)
        mIndicator->object()->setActive(false);
}
