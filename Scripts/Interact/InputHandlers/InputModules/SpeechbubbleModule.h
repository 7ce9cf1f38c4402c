// SpeechbubbleModule.h
// On whoever speaks to the player in a speech bubble: it can't be dragged meanwhile, and letting go of it closes
// the bubble. The bubble adds it and takes it away again.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class Popup;

class SpeechbubbleModule : public IInputModule
{
public:
    Ref<Popup> popup;                                   // the bubble

    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press&) override;
    bool PressUpdate(const Press&) override;
    bool PressEnded(const Press& press, bool) override { return !press.IsPad() && InputEnd(press.device); }
    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

protected:
    void Init() override { setPriority(kPriorityToyModule); }
    virtual bool InputEnd(ActivatedByInputMethod inputMethod);
    float inputTime() const { return mInputTime; }      // seconds held

private:
    static const ComponentClass<SpeechbubbleModule> registered;

    float mInputTime = 0;
};
