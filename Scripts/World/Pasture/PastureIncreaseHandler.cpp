/*
 * Connects a sign at the fence with the tap input of its object and passes a successful tap on to
 * PastureLimitter, which decides whether there is anything to offer. Init registers the component
 * with ActivateOnTap and Destroyed takes it out again, so no tap reaches it after its end.
 */
#include "Scripts/World/Pasture/PastureIncreaseHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"

const ComponentClass<PastureIncreaseHandler> PastureIncreaseHandler::registered =
    ComponentClass<PastureIncreaseHandler>("PastureIncreaseHandler").Base<IInputModule>().Interface<Highlightable>();

int PastureIncreaseHandler::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_PROPS; }

void PastureIncreaseHandler::Init()
{
    if (auto* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
    if (auto* input = Get<ModularInputHandler>())
        input->SetPriority(InputHandler::PRIORITY_INGAME_RESOURCES);        // else sheep behind it would take its taps
}

void PastureIncreaseHandler::Destroyed()
{
    if (auto* taps = Get<ActivateOnTap>())
        taps->UnregisterActivatable(this);
}

bool PastureIncreaseHandler::OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod)
{
    PastureLimitter* pasture = GlobalGameObjects::PastureLimitter();
    // A call that only cleans up must not open the popup, and without a PastureLimitter there is
    // nothing to open.
    if (!justCleanUp && pasture)
        pasture->OpenPastureIncreasePopup(side);
    return false;
}
