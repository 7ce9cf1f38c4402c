/*
 * Gives a chatting sheep its talking, watching and laughing states, each run through Perform so
 * that its end advances the shared connector.
 */
#include "Scripts/Sheep/AI/PlanTalkToSheep.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/States/StateLaughing.h"
#include "Scripts/Sheep/States/StateTalk.h"
#include "Scripts/Sheep/States/StateWatchAround.h"

const ComponentClass<PlanTalkToSheep> PlanTalkToSheep::registered = ComponentClass<PlanTalkToSheep>("PlanTalkToSheep").Base<Plan>();

// A lamb stops 0.5 from the meeting place, a grown sheep 1.
float PlanTalkToSheep::GetDistanceToTarget() const { return mPlanController->GetSheep()->IsBaby() ? MAX_DISTANCE / 2 : MAX_DISTANCE; }

void PlanTalkToSheep::StartTalking() { Perform(object()->Add<StateTalk>()); }

void PlanTalkToSheep::StartWatchingAround() { Perform(object()->Add<StateWatchAround>()); }

void PlanTalkToSheep::StartLaughing()
{
    StartWaiting();
    // Each sheep draws its own delay, so two that are told to laugh together seldom start at the
    // same moment. The wait is marked as successful before the laugh takes over.
    CallLater("Laugh", Random::Float(0.25f, 0.75f), [this] {
        EndWaiting();
        Perform(object()->Add<StateLaughing>());
    });
}
