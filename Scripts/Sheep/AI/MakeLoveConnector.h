// MakeLoveConnector.h
// How two sheep court: one flirts, the other one answers, they come closer and cuddle.
#pragma once

#include "Scripts/Sheep/AI/InteractionConnector.h"

class PlanMakeLove;

class MakeLoveConnector : public InteractionConnector
{
protected:
    void OnArrived() override;

private:
    PlanMakeLove& A() const;
    PlanMakeLove& B() const;
    void OnFlirted();
    void OnGrined();
    void StartCuddling();
    void OnFinishedLove();
};
