#include "Scripts/Interact/InputHandlers/InputModules/SledgeInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Items/Toys/SledgeController.h"

const ComponentClass<SledgeInputModule> SledgeInputModule::registered = ComponentClass<SledgeInputModule>("SledgeInputModule").Base<IInputModule>();

void SledgeInputModule::Init()
{
    if (auto* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
}

void SledgeInputModule::Destroyed()
{
    if (auto* taps = Get<ActivateOnTap>())
        taps->UnregisterActivatable(this);
}

// A tap pushes the sledge even when another module, which may throw it, has used the tap up.
bool SledgeInputModule::OnTapSuccess(Vector2, bool, ActivatedByInputMethod)
{
    if (auto* sledge = Get<SledgeController>())
        sledge->OnTapped();
    return false;
}
