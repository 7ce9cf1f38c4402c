/*
 * Supplies the states of a courting pair, from waiting and flirting to the cuddle. Most of them
 * end in Advance, which hands control back to the shared connector. Waiting ends without a word,
 * and cuddling ends in OnSuccess.
 */
#include "Scripts/Sheep/AI/PlanMakeLove.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Animation/Animations.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/States/StateCuddling.h"
#include "Scripts/Sheep/States/StateFlirting.h"
#include "Scripts/Sheep/States/StateWaitForEndOfAnimation.h"
#include "Scripts/Sheep/States/StateWaiting.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>

class TutorialLove;

const ComponentClass<PlanMakeLove> PlanMakeLove::registered = ComponentClass<PlanMakeLove>("PlanMakeLove").Base<Plan>();

// When true, the two already meet at cuddling distance, 0.75 from the place instead of 1.
bool PlanMakeLove::skipFlirting() const { return fromGuessIntention || !TutorialSystem::IsTutorialFinished<TutorialLove>(); }

void PlanMakeLove::StartWaiting()
{
    auto* waiting = object()->Add<StateWaiting>();
    waiting->waitAnimation = &Animations::HeadLoveDefault;
    waiting->isHeadAnimation = true;
    Perform(waiting, [] {});
}

void PlanMakeLove::StartFlirting() { Perform(object()->Add<StateFlirting>()); }

void PlanMakeLove::StartGrinning()
{
    FlockSheep& sheep = *mPlanController->GetSheep();
    // Lifts a low mood and leaves a better one alone: 40 becomes 60, 80 stays 80.
    sheep.mood = std::max(sheep.mood, 60.f);
    auto* answer = object()->Add<StateWaitForEndOfAnimation>();
    answer->animationToEnd = &Animations::FullBahShort;
    answer->abortableByOtherState = false;
    Perform(answer);
    if (auto* voice = Get<SheepSoundController>())
        voice->PlaySound(SheepSoundController::SheepSoundType::kLove);
}

void PlanMakeLove::StartCuddling(Vector3 heartSpawnPosition)
{
    auto* cuddling = object()->Add<StateCuddling>();
    cuddling->heartSpawnPosition = heartSpawnPosition;
    Perform(cuddling, [this] { OnSuccess(); });
}

void PlanMakeLove::OnSuccess()
{
    // The connector is told first, while this plan hasn't succeeded yet; the base method then
    // marks the success and ends the plan.
    Advance();
    PlanInteraction::OnSuccess();
}
