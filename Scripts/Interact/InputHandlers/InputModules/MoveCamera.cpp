#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/Fingertip.h"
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

// The display holds the press already, so that the search finds the next thing.
InputHandler* MoveCamera::FindBehind(const Press& press) const
{
    InputMaster* master = GlobalGameObjects::InputMaster();
    if (!master || press.IsPad() || object()->layer() != LayerID::UI)
        return nullptr;
    InputHandler* found = master->HitTargets(press.position, {}, false, false);
    return found && found->object()->layer() != LayerID::UI ? found : nullptr;
}

static bool WaitsForTap(const InputHandler& handler)
{
    const auto* pickup = handler.Get<CollectableInputHandler>();
    const auto* cloud = handler.Get<CloudInputModule>();
    return (pickup && pickup->CanBeAttracted()) || (cloud && cloud->WaitsForTap());
}

// Without an end: the display clicks nothing.
void MoveCamera::HandOn(const Press& press, InputHandler& behind)
{
    mBehind = nullptr;
    press.TakeFrom(*Get<InputHandler>());
    press.GiveTo(behind);
}

bool MoveCamera::PressBegin(const Press& press)
{
    mStart = press.position;
    mBehind = FindBehind(press);
    if (yieldsTaps && mBehind && WaitsForTap(*mBehind))
    {
        HandOn(press, *mBehind);
        return true;
    }
    if (ModularInputHandler* camera = CameraHandler(); camera && !mBehind)
        press.GiveTo(*camera);
    return false;
}

bool MoveCamera::PressUpdate(const Press& press)
{
    const float wobble = 0.3f * Fingertip::Pixels();    // of a finger that taps
    if (!mBehind || Distance(press.position, mStart) <= wobble || mBehind->HasUserInput() || !mBehind->WantsToClaim())
        return false;
    HandOn(press, *mBehind);
    return true;
}

bool MoveCamera::PressEnded(const Press& press, bool)
{
    mBehind = nullptr;
    if (ModularInputHandler* camera = CameraHandler())
        press.TakeFrom(*camera);
    return false;
}

void MoveCamera::ReleaseCamera()
{
    if (ModularInputHandler* camera = CameraHandler())
        camera->ReleaseAllInputs(false);
}
