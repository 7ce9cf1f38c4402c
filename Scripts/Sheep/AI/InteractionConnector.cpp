#include "Scripts/Sheep/AI/InteractionConnector.h"

#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/AI/PlanInteraction.h"
#include "Scripts/World/WorldConstraints.h"

void InteractionConnector::Init(PlanInteraction& a, PlanInteraction& b)
{
    mPlanA = &a;
    mPlanB = &b;
    a.connector = b.connector = shared_from_this();
    const Vector3 placeOfA = a.transform()->position();
    const Vector3 placeOfB = b.transform()->position();
    a.side = placeOfA.x > placeOfB.x ? 1 : -1;
    b.side = -a.side;
    target = (placeOfA + placeOfB) * 0.5f;
    // The place keeps so far from the ends of the world that a sheep fits in on either side.
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        target.x = Clamp(target.x, world->worldMin.x + PlanInteraction::MAX_DISTANCE, world->worldMax.x - PlanInteraction::MAX_DISTANCE);
    WaitForBoth([this] {
        mPlanA->StartTask();
        mPlanB->StartTask();
        OnArrived();
    });
}

void InteractionConnector::AdvancePlan(PlanInteraction& sender)
{
    if (mAborted || !mPlanA || !mPlanB)
        return;
    mPlanA->EndWaiting();
    mPlanB->EndWaiting();
    if (const NextAction task = NextTask)
        task(sender);
}

void InteractionConnector::WaitForBoth(std::function<void()> then)
{
    NextTask = [this, then](PlanInteraction& first) {
        NextTask = [then](PlanInteraction&) { then(); };
        first.StartWaiting();
    };
}

void InteractionConnector::OnFail()
{
    if (std::exchange(mAborted, true))
        return;
    for (const Ref<PlanInteraction>& plan : { mPlanA, mPlanB })
        if (plan)
            plan->AbortPlan();
}

PlanInteraction* InteractionConnector::GetOtherPartner(const PlanInteraction& current) const
{
    return &current == mPlanA ? mPlanB : mPlanA;
}
