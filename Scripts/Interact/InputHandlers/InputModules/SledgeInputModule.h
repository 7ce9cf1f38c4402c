// SledgeInputModule.h
// Taps on the sledge turn it about.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

// Signs itself up with ActivateOnTap in Init and off again in Destroyed. In between, a successful
// tap reaches OnTapSuccess, which tells the SledgeController and returns false, so the tap isn't
// used up here.
class SledgeInputModule : public IInputModule, public IActivatableOnTap
{
public:
    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return false; }

protected:
    void Init() override;
    void Destroyed() override;

private:
    static const ComponentClass<SledgeInputModule> registered;
};
