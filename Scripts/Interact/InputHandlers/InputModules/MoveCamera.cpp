#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/CloudInputModule.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"

const ComponentClass<MoveCamera> MoveCamera::registered = ComponentClass<MoveCamera>("MoveCamera").Base<IInputModule>();

static ModularInputHandler* CameraHandler()
{
    InputMaster* master = GlobalGameObjects::InputMaster();
    return master ? master->GetFallbackInputHandler() : nullptr;
}

static bool WaitsForTap(const InputHandler& handler)
{
    const auto* pickup = handler.Get<CollectableInputHandler>();
    const auto* cloud = handler.Get<CloudInputModule>();
    return (pickup && pickup->CanBeAttracted()) || (cloud && cloud->WaitsForTap());
}

bool MoveCamera::PressBegin(const Press& press)
{
    InputHandler& display = *Get<InputHandler>();
    const InputHandler* behind = mBehind.Begin(press, display);
    if (yieldsTaps && behind && WaitsForTap(*behind))
    {
        mBehind.HandOn(press, display);
        return true;
    }
    if (ModularInputHandler* camera = CameraHandler(); camera && !behind)
        press.GiveTo(*camera);
    return false;
}

bool MoveCamera::PressUpdate(const Press& press) { return mBehind.Follow(press, *Get<InputHandler>()); }

bool MoveCamera::PressEnded(const Press& press, bool)
{
    mBehind.End();
    if (ModularInputHandler* camera = CameraHandler())
        press.TakeFrom(*camera);
    return false;
}

void MoveCamera::ReleaseCamera()
{
    if (ModularInputHandler* camera = CameraHandler())
        camera->ReleaseAllInputs(false);
}
