/*
 * Ties a toy to the player's input. Taps come in from ActivateOnTap and go on to OnTapped, and the
 * toy's OnToyFree leads to OnBecameVacant, which releases the inputs. Init makes both links and
 * Destroyed undoes them. The back button releases the inputs too, after it has cleared the input
 * mode and the cursor of the pad.
 */
#include "Scripts/Interact/InputHandlers/InputModules/ToyInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/Toys/Toy.h"

const ComponentClass<ToyInputModule> ToyInputModule::registered = ComponentClass<ToyInputModule>("ToyInputModule").Base<IInputModule>();

void ToyInputModule::Init()
{
    mToy = Get<Toy>();
    if (mToy)
        mToy->OnToyFree.Add(this, &ToyInputModule::OnBecameVacant);
    if (auto* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
}

void ToyInputModule::Destroyed()
{
    // The toy may outlive this module, and its OnToyFree would then call an object that is gone.
    if (mToy)
        mToy->OnToyFree.Remove(this, &ToyInputModule::OnBecameVacant);
    if (auto* taps = Get<ActivateOnTap>())
        taps->UnregisterActivatable(this);
}

int ToyInputModule::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_PROPS; }

bool ToyInputModule::OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod)
{
    // A press that is merely cleaned up isn't a tap of the player, so the toy hears nothing of it.
    if (!justCleanUp)
        OnTapped(screenPosition);
    return false;
}

void ToyInputModule::OnBackButtonPressed()
{
    auto* handler = Get<ModularInputHandler>();
    if (!handler)
        return;
    handler->inputMode = ModularInputHandler::InputMode::kModeNone;
    // Without a claimed pad this step is skipped, and the inputs are released all the same.
    if (GamePadDevice* pad = GamePadController::GetGamePad(handler->GetClaimedGamepadIndex()))
        pad->SetCursorOver(nullptr);
    handler->ReleaseAllInputs(false);
}

void ToyInputModule::OnBecameVacant()
{
    if (auto* handler = Get<ModularInputHandler>())
        handler->ReleaseAllInputs(false);
}
