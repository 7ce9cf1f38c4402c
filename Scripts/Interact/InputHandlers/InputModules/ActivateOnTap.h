// ActivateOnTap.h
// Recognises taps: short presses that end near where they began. Everybody registered hears of them.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class ActivateOnTap : public IInputModule
{
public:
    using ActivatedByInputMethod = ::ActivatedByInputMethod;

    void RegisterActivatable(IActivatableOnTap* instance);          // may lift the module's own priority
    void UnregisterActivatable(IActivatableOnTap* instance);
    void SortActivatables();
    void IgnoreMovementForNextInput() { mIgnoresDeltaForOneInput = true; }
    void InvokeActivation(Vector2 screenPos, ActivatedByInputMethod inputMethod);       // as if it had been tapped

    bool PressBegin(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;
    void HitPress(const Press& press) override;

protected:
    void Init() override;

private:
    static const ComponentClass<ActivateOnTap> registered;

    template <class Call> bool AskActivatables(const Call& call) const;
    bool OnInputEnded(const Press& press, bool justCleanUp, bool isHitEvent);

    std::vector<Ref<IActivatableOnTap>> mActivatables;              // the lowest priority first
    float mTimer = 0;                                               // when the press began, on the level's clock
    Vector2 mDelta;                                                 // where it began; at its end: how far it has moved
    bool mIgnoresDeltaForOneInput = false;
};
