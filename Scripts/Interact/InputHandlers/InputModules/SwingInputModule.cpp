/*
 * Turns taps and the input of a pad into calls of the swing's OnTapped. A tap arrives through
 * ToyInputModule and passes true; a pad is read anew in GamePadUpdate, where newControllerInput
 * tells a fresh push from a held one.
 */
#include "Scripts/Interact/InputHandlers/InputModules/SwingInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Items/Toys/SwingController.h"

const ComponentClass<SwingInputModule> SwingInputModule::registered = ComponentClass<SwingInputModule>("SwingInputModule").Base<ToyInputModule>();

void SwingInputModule::OnTapped(Vector2)
{
    if (auto* swing = Get<SwingController>())
        swing->OnTapped(true);
}

bool SwingInputModule::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    ToyInputModule::GamePadUpdate(gamePad, movement);
    auto* swing = Get<SwingController>();
    if (!swing)
        return false;
    const bool holdsA = gamePad.GetButton(GamePadButton::kButtonA);
    // Once switched off here, the long press stays off until the toy is free and OnBecameVacant
    // switches it on again.
    if (auto* longPress = Get<LongPressable>(); longPress && holdsA && !swing->CanBeUsed(swing->transform()->position()))
        longPress->EnableLongpress(false);

    const float sideways = gamePad.GetAxis(GamePadAxis::kAxisDPadX) + gamePad.GetAxis(GamePadAxis::kAxisLeftAnalogX);
    const float push = (sideways == 0 ? 0 : Sign(sideways)) + (holdsA ? 1.f : 0.f);
    if (push != 0)
        swing->OnTapped(newControllerInput);
    // A held for three updates passes true, false, false to OnTapped; an update without a push
    // makes the next one fresh again.
    newControllerInput = push == 0;
    return false;
}

void SwingInputModule::OnBecameVacant()
{
    if (auto* longPress = Get<LongPressable>())
        longPress->EnableLongpress(true);
    ToyInputModule::OnBecameVacant();
}
