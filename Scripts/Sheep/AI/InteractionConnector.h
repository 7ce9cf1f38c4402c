// InteractionConnector.h
// Couples the plans of two sheep that do something together. It knows where they meet, tells both in turn what comes
// next, and ends both plans as soon as one fails.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Vector.h"

#include <functional>
#include <memory>

class PlanInteraction;

class InteractionConnector : public std::enable_shared_from_this<InteractionConnector>
{
public:
    virtual ~InteractionConnector() = default;

    void Init(PlanInteraction& a, PlanInteraction& b);          // a is the plan of the sheep that began it
    Vector3 target;                                             // where they meet

    void AdvancePlan(PlanInteraction& sender);                  // its sheep has done its part
    void OnFail();
    PlanInteraction* GetOtherPartner(const PlanInteraction& current) const;

protected:
    using NextAction = std::function<void(PlanInteraction& sender)>;

    virtual void OnArrived() = 0;                               // both are there
    void WaitForBoth(std::function<void()> then);               // whoever is done first waits for the other one

    Ref<PlanInteraction> mPlanA;
    Ref<PlanInteraction> mPlanB;
    NextAction NextTask;                                        // when a sheep has done its part

private:
    bool mAborted = false;
};
