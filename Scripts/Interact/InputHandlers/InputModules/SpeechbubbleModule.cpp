#include "Scripts/Interact/InputHandlers/InputModules/SpeechbubbleModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Menu/Popups/Popup.h"

const ComponentClass<SpeechbubbleModule> SpeechbubbleModule::registered = ComponentClass<SpeechbubbleModule>("SpeechbubbleModule").Base<IInputModule>();

bool SpeechbubbleModule::TouchBegin(int)
{
    mInputTime = 0;
    return false;
}

bool SpeechbubbleModule::TouchUpdate(int, Vector2, const Touch&)
{
    mInputTime += Time::DeltaTime();
    return true;
}

bool SpeechbubbleModule::MouseBegin(int button) { return TouchBegin(button); }

bool SpeechbubbleModule::MouseUpdate(int, Vector2)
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
    if (popup)
        popup->ClosePopup();
    return true;
}
