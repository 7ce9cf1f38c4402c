// Plan.h
// What a sheep has in mind: walk to the grass and eat it, find water, sleep. A plan is a component that the
// sheep's PlanController adds. It strings states together, each next one when the last has ended, until it
// reports success or failure.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/Items/TargetedItem.h"

#include <functional>
#include <optional>

class ISheepState;
class Item;
class PlanController;
class SheepStateMachine;
class StateMove;

class Plan : public Behaviour
{
public:
    std::optional<TargetedItem<Item>> targetedItem;     // none: it looks for something itself
    bool fromGuessIntention = false;                    // the player dropped or threw the sheep
    Item* target() const;
    SheepStateMachine* GetStateMachine() const { return mSheepStateMachine; }

    Event<> OnPlanSucceded;
    Event<> OnPlanFailed;

    virtual void DestroyPlan();                         // just before it is destroyed
    virtual void ExecutePlan() = 0;                     // the first step

    // A standing place beside the object, on the sheep's side if there is room. None: blocked on both sides.
    std::optional<Vector3> GetTargetPosition(const SceneObject& targetObject) const;

protected:
    void Created() override;
    void Start() override { ExecutePlan(); }

    void Succeed() { OnPlanSucceded(); }
    void Fail() { OnPlanFailed(); }

    // ---- steps. Without handlers the end of the state is the end of the plan.
    using Then = std::function<void()>;
    void Run(ISheepState* state, Then succeeded = {}, Then failed = {});        // an added state; none fails
    ISheepState* AddState(ClassInfo state) const;       // working on the target, if it is such a state
    StateMove* AddWalk(Vector3 position, float speed) const;
    void WalkToTarget(float speed, Then arrived);       // looking at it
    void StayInReach(StateMove& walk) const;            // as near to the target as it says
    void Idle() const;

    bool IsTargetUsable() const;
    ClassInfo GetTargetAction() const;                  // what this sheep does with it; none when it can't be used

    Ref<PlanController> mPlanController;
    Ref<SheepStateMachine> mSheepStateMachine;
    Ref<ISheepState> mState;                            // of the present step

private:
    static const ComponentClass<Plan> registered;
};
