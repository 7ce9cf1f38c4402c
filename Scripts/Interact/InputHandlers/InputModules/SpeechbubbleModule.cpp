/*
 * Times a press on a speaker and closes the popup when the press ends, be it a finger lifted or
 * button A of a pad let go. Both ways meet in the virtual InputEnd, where a subclass can decide
 * otherwise.
 */
#include "Scripts/Interact/InputHandlers/InputModules/SpeechbubbleModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Menu/Popups/Popup.h"

const ComponentClass<SpeechbubbleModule> SpeechbubbleModule::registered = ComponentClass<SpeechbubbleModule>("SpeechbubbleModule").Base<IInputModule>();

bool SpeechbubbleModule::PressBegin(const Press&)
{
    mInputTime = 0;
    return false;
}

bool SpeechbubbleModule::PressUpdate(const Press&)
{
    mInputTime += Time::DeltaTime();
    return true;
}

bool SpeechbubbleModule::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    return gamePad.GetButtonUp(GamePadButton::kButtonA) && InputEnd(ActivatedByInputMethod::kGamePad);
}

bool SpeechbubbleModule::InputEnd(ActivatedByInputMethod)
{
    // Without a popup there is nothing to close, but the press still counts as handled.
    if (popup)
        popup->ClosePopup();
    return true;
}
