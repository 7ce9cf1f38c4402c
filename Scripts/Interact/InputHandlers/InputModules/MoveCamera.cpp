#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"

const ComponentClass<MoveCamera> MoveCamera::registered = ComponentClass<MoveCamera>("MoveCamera").Base<IInputModule>();

static ModularInputHandler* CameraHandler()
{
    InputMaster* master = GlobalGameObjects::InputMaster();
    return master ? master->GetFallbackInputHandler() : nullptr;
}

bool MoveCamera::PressBegin(const Press& press)
{
    if (ModularInputHandler* camera = CameraHandler())
        press.GiveTo(*camera);
    return false;
}

bool MoveCamera::PressEnded(const Press& press, bool)
{
    if (ModularInputHandler* camera = CameraHandler())
        press.TakeFrom(*camera);
    return false;
}

void MoveCamera::ReleaseCamera()
{
    if (ModularInputHandler* camera = CameraHandler())
        camera->ReleaseAllInputs(false);
}
