// PastureIncreaseHandler.h
// On a sign at the fence: a tap offers the next piece of land.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/World/Pasture/PastureLimitter.h"

// Takes part in three input roles of one object: as a module that claims the input, as a target
// for taps and as something that can be highlighted. Only a completed tap has an effect; its
// beginning is always answered with false.
class PastureIncreaseHandler : public IInputModule, public IActivatableOnTap, public Highlightable
{
public:
    // Which side a tap offers to widen; it has to match the fence the sign stands at.
    PastureLimitter::PastureSide side = PastureLimitter::PastureSide::kSideLeft;

    bool WantsToClaim() override { return true; }
    int GetHighlightMask() const override;

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

protected:
    void Init() override;
    void Destroyed() override;

private:
    static const ComponentClass<PastureIncreaseHandler> registered;
};
