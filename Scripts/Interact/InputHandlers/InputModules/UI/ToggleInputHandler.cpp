/*
 * A press and a pad's hit both end in Flip, which inverts the value of the Toggle it finds and
 * does nothing if there is none.
 */
#include "Scripts/Interact/InputHandlers/InputModules/UI/ToggleInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/World/CustomMeshGeneration/Toggle.h"

const ComponentClass<ToggleInputHandler> ToggleInputHandler::registered = ComponentClass<ToggleInputHandler>("ToggleInputHandler").Base<UIInputModule>();

void ToggleInputHandler::Start()
{
    UIInputModule::Start();
    releaseGamepadOnAButtonRelease = false;
    // With no handler the module keeps the priority it already had.
    if (const auto* handler = Get<InputHandler>())
        setPriority(static_cast<int>(handler->GetPriority()));
}

bool ToggleInputHandler::Flip()
{
    if (auto* toggle = Get<Toggle>())
        toggle->SetValue(!toggle->GetValue());
    return false;
}

void ToggleInputHandler::HitControllerInput(int) { Flip(); }
