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
    bool TouchBegin(int fingerId) override;
    bool TouchUpdate(int fingerId, Vector2 movement, const Touch& touch) override;
    bool TouchEnded(int, const Touch&, bool) override { return InputEnd(ActivatedByInputMethod::kTouch); }
    bool MouseBegin(int mouseBtn) override;
    bool MouseUpdate(int btnId, Vector2 movement) override;
    bool MouseEnded(int, bool) override { return InputEnd(ActivatedByInputMethod::kMouse); }
    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

protected:
    void Init() override { setPriority(kPriorityToyModule); }
    virtual bool InputEnd(ActivatedByInputMethod inputMethod);
    float inputTime() const { return mInputTime; }      // seconds held

private:
    static const ComponentClass<SpeechbubbleModule> registered;

    float mInputTime = 0;
};
