#include "Scripts/Sheep/AI/MakeLoveConnector.h"

#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/AI/PlanMakeLove.h"

PlanMakeLove& MakeLoveConnector::A() const { return static_cast<PlanMakeLove&>(*mPlanA); }
PlanMakeLove& MakeLoveConnector::B() const { return static_cast<PlanMakeLove&>(*mPlanB); }

void MakeLoveConnector::OnArrived()
{
    if (A().skipFlirting())
        return StartCuddling();
    NextTask = [this](PlanInteraction&) { OnFlirted(); };
    A().StartFlirting();
    B().StartWaiting();
}

void MakeLoveConnector::OnFlirted()
{
    NextTask = [this](PlanInteraction&) { OnGrined(); };
    A().StartWaiting();
    B().StartGrinning();
}

void MakeLoveConnector::OnGrined()
{
    WaitForBoth([this] { StartCuddling(); });
    A().ComeCloser();
    B().ComeCloser();
}

void MakeLoveConnector::StartCuddling()
{
    NextTask = [this](PlanInteraction&) { OnFinishedLove(); };
    const Vector3 middle = (A().transform()->position() + B().transform()->position()) * 0.5f + Vector3::up();
    A().StartCuddling(middle);
    B().StartCuddling(middle);
}

// Called once for both sheep, so that the achievement counts couples.
void MakeLoveConnector::OnFinishedLove()
{
    NextTask = nullptr;
    AchievementManager::AddProgress(Achievements::I_LOVE_EWE, 1);
}
