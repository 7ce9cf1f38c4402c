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

    bool TouchBegin(int fingerId) override;
    bool TouchEnded(int fingerId, const Touch& touch, bool justCleanUp) override;
    bool MouseBegin(int mouseBtn) override;
    bool MouseEnded(int mouseBtn, bool justCleanUp) override;
    bool GamePadBegin(int index) override;
    bool GamePadEnd(int index, bool justCleanUp) override;
    void HitTouch(int fingerId) override;
    void HitMouseInput(int buttonNumber) override;
    void HitControllerInput(int number) override;

protected:
    void Init() override;

private:
    static const ComponentClass<ActivateOnTap> registered;

    template <class Call> bool AskActivatables(const Call& call) const;
    bool BeginTap(Vector2 screenPosition, ActivatedByInputMethod inputMethod);
    bool EndTap(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod);
    void Hit(Vector2 screenPosition, ActivatedByInputMethod inputMethod);
    bool OnInputEnded(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod, bool isHitEvent);

    std::vector<Ref<IActivatableOnTap>> mActivatables;              // the lowest priority first
    float mTimer = 0;                                               // when the press began, on the level's clock
    Vector2 mDelta;                                                 // where it began; at its end: how far it has moved
    bool mIgnoresDeltaForOneInput = false;
};
