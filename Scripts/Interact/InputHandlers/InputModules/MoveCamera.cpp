#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"

const ComponentClass<MoveCamera> MoveCamera::registered = ComponentClass<MoveCamera>("MoveCamera").Base<IInputModule>();

static ModularInputHandler* CameraHandler()
{
    InputMaster* master = GlobalGameObjects::InputMaster();
    return master ? master->GetFallbackInputHandler() : nullptr;
}

bool MoveCamera::TouchBegin(int fingerId)
{
    ModularInputHandler* camera = CameraHandler();
    if (Touch touch; camera && Helper::GetTouchByFingerId(fingerId, touch))
        camera->ClaimTouch(touch);
    return false;
}

bool MoveCamera::MouseBegin(int mouseBtn)
{
    if (ModularInputHandler* camera = CameraHandler())
        camera->ClaimMouseInput(mouseBtn);
    return false;
}

bool MoveCamera::TouchEnded(int fingerId, const Touch&, bool)
{
    if (ModularInputHandler* camera = CameraHandler())
        camera->ReleaseTouchInput(fingerId);
    return false;
}

bool MoveCamera::MouseEnded(int mouseBtn, bool)
{
    if (ModularInputHandler* camera = CameraHandler())
        camera->ReleaseMouseInput(mouseBtn);
    return false;
}

void MoveCamera::ReleaseCamera()
{
    if (ModularInputHandler* camera = CameraHandler())
        camera->ReleaseAllInputs(false);
}
