/*
 * Passes a press on a display to what lies behind it or to the camera's handler. PressBegin asks
 * mBehind first: a press on the rim with something behind is handed on and used up, any other
 * stays unused for further modules. Updates go to mBehind, and the end closes it and releases the
 * camera. An InputHandler must sit on the same object.
 */
#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/Fingertip.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"

#include <cmath>

const ComponentClass<MoveCamera> MoveCamera::registered = ComponentClass<MoveCamera>("MoveCamera").Base<IInputModule>();

static ModularInputHandler* CameraHandler()
{
    InputMaster* master = GlobalGameObjects::InputMaster();
    return master ? master->GetFallbackInputHandler() : nullptr;
}

bool MoveCamera::IsOnRim(Vector2 place) const
{
    const auto* collider = seenShare < 1 ? Get<Collider>() : nullptr;
    if (!collider)
        return false;
    // For a box 100 wide around 0 and a seenShare of 0.6, half the seen width is 30: 35 is on the
    // rim, 25 isn't.
    const auto [low, high] = Fingertip::BoxOf(*collider);
    const Vector2 seen = (high - low) * (seenShare / 2);
    const Vector2 away = place - (low + high) / 2;
    return std::abs(away.x) > seen.x || std::abs(away.y) > seen.y;
}

bool MoveCamera::PressBegin(const Press& press)
{
    InputHandler& display = *Get<InputHandler>();
    const InputHandler* behind = mBehind.Begin(press, display);
    if (behind && IsOnRim(press.position))
    {
        mBehind.HandOn(press, display);
        return true;
    }
    // The camera gets the press only if nothing lies behind, so that one drag doesn't move both.
    if (ModularInputHandler* camera = CameraHandler(); camera && !behind)
        press.GiveTo(*camera);
    return false;
}

bool MoveCamera::PressUpdate(const Press& press) { return mBehind.Follow(press, *Get<InputHandler>()); }

bool MoveCamera::PressEnded(const Press& press, bool)
{
    mBehind.End();
    // Nothing records whether the camera got the press, so the release goes out either way.
    if (ModularInputHandler* camera = CameraHandler())
        press.TakeFrom(*camera);
    return false;
}

void MoveCamera::ReleaseCamera()
{
    if (ModularInputHandler* camera = CameraHandler())
        camera->ReleaseAllInputs(false);
}
