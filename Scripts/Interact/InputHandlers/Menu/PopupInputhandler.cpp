/*
 * Activates the dialog's pad control at the start and lets an optional module add input handlers
 * and react to the pad after the base has done so. Presses pass through PressHighlighted, which
 * holds back hasty ones on a default button that spends gems.
 */
#include "Scripts/Interact/InputHandlers/Menu/PopupInputhandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Menu/Popups/Popup.h"

const ComponentClass<PopupInputhandler> PopupInputhandler::registered =
    ComponentClass<PopupInputhandler>("PopupInputhandler").Base<GamepadUIBaseInputHandler>().AfterOrder(AfterUpdateStep::kGroundMeshes);

void PopupInputhandler::Start()
{
    GamepadUIBaseInputHandler::Start();
    Activate();
}

void PopupInputhandler::FindInputHandlers()
{
    GamepadUIBaseInputHandler::FindInputHandlers();
    if (module)
        module->FindInputHandler(mInputHandlers);
}

bool PopupInputhandler::AllowResourceShopToBeOpened() { return mAllowResourceShopToBeOpened && popup && popup->CanProcessInputs(); }

void PopupInputhandler::PressHighlighted(GamePadDevice& gamePad)
{
    constexpr float kToRead = 0.75f;
    mSincePress += RealTimesystem::RealDeltaTime();
    // Decided before the reset below, or every press would count as hasty. Presses half a second
    // apart never get through, because each one starts the wait of 0.75 seconds anew.
    const bool isHasty = spendsGems && mSincePress < kToRead && GetHighlightedInputHandler() == defaultInputHandler;
    if (gamePad.GetButtonDown(GamePadButton::kButtonA))
        mSincePress = 0;
    if (!isHasty)
        GamepadUIBaseInputHandler::PressHighlighted(gamePad);
}

void PopupInputhandler::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    GamepadUIBaseInputHandler::GamePadUpdate(gamePad, movement);
    // The module is left out of the frame in which the pad has just arrived.
    if (module && !HasJustGotThePad())
        module->GamePadUpdate(gamePad, movement);
}
