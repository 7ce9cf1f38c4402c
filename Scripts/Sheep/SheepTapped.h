// SheepTapped.h
// A sheep that was tapped turns around a moment later and walks a few steps.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class SheepMover;
class SheepPartHead;
class SheepStateMachine;

class SheepTapped : public IInputModule, public IActivatableOnTap
{
public:
    int GetPriority() const override { return 0; }
    bool ReceiveHitEvents() const override { return true; }
    bool OnTapBegan(Vector2 screenPosition, ActivatedByInputMethod inputMethod) override;
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;

    bool OnSheepTapped(Vector2 screenPosition);         // false: it can't react now
    bool IsBlockedByState() const;

    // A new press takes the reaction back.
    bool PressBegin(const Press&) override;

protected:
    void Init() override;
    void Destroyed() override;

private:
    static const ComponentClass<SheepTapped> registered;

    Routine ReactLater();
    void WalkOn();
    void CancelReaction();

    Ref<SheepStateMachine> mStateMachine;
    Ref<SheepMover> mMover;
    Ref<SheepPartHead> mHead;
    RoutineHandle mDelayCoroutine;
};
