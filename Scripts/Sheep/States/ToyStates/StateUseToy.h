// StateUseToy.h
// A sheep on a toy: what all rides have in common. The toy moves and carries the sheep; the state shows it, passes
// taps on the sheep on to the toy, and ends the ride.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Sheep/Needs/SheepNeedSolution.h"
#include "Scripts/Sheep/States/TargetState.h"

class SheepMover;
class Toy;

class StateUseToy : public TargetState
{
public:
    static constexpr float PLAY_VALUE_CHANGE = 50;              // for any ride, however it ends

    virtual void Tapped(Vector2, ActivatedByInputMethod) {}     // the player tapped the sheep

    void EndState(ISheepState* nextState) override;
    // Nobody but the player takes it off.
    bool CanBeAborted(AbortType type) const override { return type == AbortType::kAbortByInput; }
    float GetEnergyFactor() const override { return 2; }
    bool CanBeCrashed() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }
    bool StandsOnProps() const override { return false; }
    bool ReactsToTap() const override { return false; }

protected:
    // A frame of the ride. There are none without the toy: when it is taken from the pasture, the sheep falls.
    virtual void UpdateRide() {}
    virtual void AfterUpdateRide() {}
    void UpdateState() final;
    void AfterUpdateState() final;

    // None when somebody else was quicker.
    template <class T> T* FreeToy() const
    {
        T* toy = As<T>(target);
        return toy && toy->HasFreeSeat() ? toy : nullptr;
    }
    void GetOn();                                               // from now on the toy carries it
    void GetOff();
    void StepOff();                                             // a sheep that the toy has turned, to its front
    void SolveNeed(SheepNeedSolution::Solution solution) const;
    void Report(bool success, SheepNeedSolution::Solution solution);
    void FallOff(Vector3 force);
    // A lamb's legs hang beside its body: both together.
    SceneObject* GetWholeBody() const;
    void BlendToy(float value) const;                           // between the clips of the ride

    Ref<SheepMover> mSheepMover;

private:
    static const ComponentClass<StateUseToy> registered;
};
