/*
 * Leads three ways of picking something up to UseObject, which calls the subclass's OnHit: a tap,
 * the pad's cursor, and a timer that runs down while the object lies still. mWasTapped records the
 * first use; from then on the object no longer collects itself, nor follows the cursor. OnCreated
 * keeps the template's timer, so that OnActivated can restore it for each new use.
 */
#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>

const ComponentClass<CollectableInputHandler> CollectableInputHandler::registered = ComponentClass<CollectableInputHandler>("CollectableInputHandler")
    .Base<IInputModule>()
    .Interface<IActivatableOnTap>()
    .Interface<IPoolable>()
    .Field("autoCollect", &CollectableInputHandler::autoCollect)
    .Field("autoCollectTimer", &CollectableInputHandler::autoCollectTimer);

void CollectableInputHandler::Start()
{
    IInputModule::Start();
    if (auto* tap = Get<ActivateOnTap>())
        tap->RegisterActivatable(this);
}

// Overwrites autoCollect and the timer, so whoever wants other values has to set them after the
// activation.
void CollectableInputHandler::OnActivated()
{
    mWasTapped = false;
    autoCollect = true;
    autoCollectTimer = mDefaultCollectTimer;
}

void CollectableInputHandler::Update()
{
    const Vector3 position = transform()->position();
    // Movement halts the timer but doesn't set it back: of 5 seconds, 2 before a push and 3 after
    // it are enough.
    if (autoCollect && position == mLastTickPosition)
        autoCollectTimer -= Time::DeltaTime();
    mLastTickPosition = position;
    // Once the timer has run out this is reached in every unpaused frame; UseObject turns the
    // repeats away.
    if (autoCollect && autoCollectTimer <= 0 && !RealTimesystem::IsPaused())
        UseObject(false);
}

void CollectableInputHandler::UseObject(bool isInput)
{
    // Only the automatic use is barred after the first time. A tap still goes through, so OnHit
    // can come again with isInput true.
    if (mWasTapped && !isInput)
        return;
    mWasTapped = true;
    OnHit(isInput);
}

// ---------------------------------------------------------------- The pad's cursor

bool CollectableInputHandler::WasTapped(GamePadDevice& gamePad)
{
    const ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
    return gamePad.GetButtonDown(GamePadButton::kButtonA) && !(highlights && highlights->GetHighlightedObject(gamePad.GetCursorInputHandler()));
}

// Counts as a tap, so that the object's other modules hear of it, too.
void CollectableInputHandler::CollectWithGamepad(GamePadDevice& gamePad)
{
    // Without a tap module the object is used even when no button is pressed, but then as if by
    // itself.
    if (auto* tap = Get<ActivateOnTap>())
        tap->InvokeActivation(gamePad.GetCursorScreenPosition(true), ActivatedByInputMethod::kGamePad);
    else
        UseObject(WasTapped(gamePad));
}

void CollectableInputHandler::MoveTowards(GamePadDevice& gamePad)
{
    if (!mAttracted)
        mAttracted = StartRoutine(FollowCursor(gamePad.GetIndex()));
}

// Faster and faster, but not into the ground.
Routine CollectableInputHandler::FollowCursor(int number)
{
    constexpr float kSlowest = 4;                       // units a second
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    const Collider* collider = Get<Collider>();
    const float half = collider ? collider->bounds().extents.y : 0;
    for (float speed = 2.5f;; speed += Time::DeltaTime())
    {
        // Looked up anew each frame, as the pad can be gone since the last one.
        GamePadDevice* pad = GamePadController::GetGamePad(number);
        if (!pad || !pad->IsActive() || !CanBeAttracted())
            co_return;
        const Vector3 place = transform()->position();
        const Vector3 way = Helper::ProjectScreenToWorldPositionWithFixedZ(pad->GetCursorScreenPosition(true), place.z) - place;
        // The square of speed is the pace: 6.25 units a second at first, 12.25 a second later. The
        // distance left caps the step, so it never shoots past the cursor.
        const float length = std::min(Time::DeltaTime() * std::max(speed * speed, kSlowest), way.magnitude());
        const Vector3 next = place + way.normalized() * length;
        // A step upwards is always allowed; otherwise something already too deep could not get out
        // again.
        if (next.y > place.y || !ground || ground->GetGroundHeight(next) < next.y - half)
            transform()->setPosition(next);
        co_await EndOfFrame();
    }
}

// ---------------------------------------------------------------- A tap

bool CollectableInputHandler::OnTapSuccess(Vector2, bool, ActivatedByInputMethod)
{
    UseObject(true);
    return true;
}
