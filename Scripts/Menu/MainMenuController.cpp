#include "Scripts/Menu/MainMenuController.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

const ComponentClass<MainMenuController> MainMenuController::registered = ComponentClass<MainMenuController>("MainMenuController");

void MainMenuController::Start()
{
    Helper::RunAfterLoading(*this, [] {
        if (StateHandler* state = GlobalGameObjects::StateHandler())
            state->SetState(StateHandler::State::Game);
        if (CameraController* camera = GlobalGameObjects::CameraController())
            camera->MoveCamera(0.5f, false);
    });
}
