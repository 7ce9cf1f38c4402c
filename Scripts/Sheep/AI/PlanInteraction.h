// PlanInteraction.h
// One half of what two sheep do together. Both walk to the same place and face each other; what follows is up to the
// connector that they share.
#pragma once

#include "Scripts/Sheep/AI/InteractionConnector.h"
#include "Scripts/Sheep/AI/Plan.h"

class PlanInteraction : public Plan
{
public:
    static constexpr float MAX_DISTANCE = 1;            // from the place where they meet

    std::shared_ptr<InteractionConnector> connector;
    float side = 1;                                     // of that place on which it stands: -1 is left
    bool interacting = false;                           // both have arrived
    SceneObject* GetOtherPartner() const;

    void ExecutePlan() override;
    void DestroyPlan() override;

    // ---- told by the connector
    void StartTask() { interacting = true; }
    virtual void StartWaiting();                        // for the partner
    void EndWaiting() const;                            // it hasn't waited in vain
    virtual void OnSuccess();
    void AbortPlan();

protected:
    virtual float GetDistanceToTarget() const = 0;      // at which it stops
    void MoveToPartner(float distance);

    // Its partner hears when the state has ended, or fails with it.
    void Perform(ISheepState* state) { Perform(state, [this] { Advance(); }); }
    void Perform(ISheepState* state, Then done) { Run(state, std::move(done), [this] { OnFail(); }); }
    void Advance() { connector->AdvancePlan(*this); }

private:
    void OnMovedToTarget();
    void OnFail() { connector->OnFail(); }

    bool mSucceeded = false;
};
