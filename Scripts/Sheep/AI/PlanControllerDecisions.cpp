// What a sheep decides to do next: the second half of PlanController.
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Sheep/AI/MakeLoveConnector.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/AI/PlanDrinkWater.h"
#include "Scripts/Sheep/AI/PlanEatFood.h"
#include "Scripts/Sheep/AI/PlanFindAntidote.h"
#include "Scripts/Sheep/AI/PlanFindHeat.h"
#include "Scripts/Sheep/AI/PlanInvestigateObject.h"
#include "Scripts/Sheep/AI/PlanMakeLove.h"
#include "Scripts/Sheep/AI/PlanMoveRandomly.h"
#include "Scripts/Sheep/AI/PlanPlayWithToy.h"
#include "Scripts/Sheep/AI/PlanSleep.h"
#include "Scripts/Sheep/AI/PlanTalkToSheep.h"
#include "Scripts/Sheep/AI/TalkToSheepConnector.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateGrowUpBaby.h"
#include "Scripts/Sheep/States/StateGrowWool.h"
#include "Scripts/Sheep/States/StateHappyStarGain.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Sheep/States/StateTumble.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>

// These lessons serve only as template arguments, to ask TutorialSystem about their state.
class TutorialFirstHappyStar;
class TutorialHappyStars;
class TutorialSplitClouds;
class TutorialWool;

using TutorialState = Tutorial::TutorialState;

void PlanController::DecideNewPlan()
{
    // Leaves before a new delay is set, so the old one stays below 0 and the question comes up
    // again in the next free frame.
    if (mSheepStateMachine->IsSheepDying() || mSheepMover->IsTurning())
        return;
    // Set before the choice, because not every choice starts a plan. A sheep that just goes on
    // idling would otherwise decide anew in every frame.
    WaitSomeTime();
    // The order is the priority: the first check that returns true has started something, and the
    // later ones aren't called.
    const bool decided = CheckGrowUp() || CheckTutorial() || CheckHappyStar() || CheckWoolGrowth() || CheckNeeds();
    if (!decided)
        StartRandomPlan();
}

void PlanController::WaitSomeTime()
{
    // Wool that is due cuts the delay to 0, so the sheep decides as soon as time moves on. Low and
    // falling health shortens it to between 1 and 2 seconds.
    if (IsReadyToGrowWool())
        mTimeToNextPlan = 0;
    else if (mSheep->health.value() < SheepValue::LIMIT_LOW && IsHealthFalling())
        mTimeToNextPlan = Random::Float(1, 2);
    else
        mTimeToNextPlan = Random::Float(2, 5);
}

void PlanController::SetMinimumDelayUntilNextPlan(float delay)
{
    // Can only lengthen the wait: with 1 second left a delay of 3 makes it 3, with 4 left it stays
    // 4. The next WaitSomeTime overwrites it.
    mTimeToNextPlan = std::max(mTimeToNextPlan, delay);
}

void PlanController::forceHappyStar()
{
    // Starts nothing by itself. It removes the wait, and CheckHappyStar still asks the lessons and
    // the sheep when its turn comes.
    mHappyStarSpawnTimer = 0;
    mSheep->mood = 100;
}

// ---------------------------------------------------------------- What comes before all needs

bool PlanController::CheckGrowUp()
{
    if (!mSheep->IsBaby() || mSheep->GetLifeTime() < FlockSheep::BABY_TIME_UNTIL_GROW_UP)
        return false;
    StartNewPlanWithState(ClassInfo::Of<StateGrowUpBaby>());
    return true;
}

bool PlanController::CheckTutorial()
{
    // During the wool lesson wool gets its chance before a star, the reverse of the usual order.
    // If it isn't ready, false lets DecideNewPlan go on with its other checks.
    if (TutorialSystem::GetTutorialState<TutorialWool>() == TutorialState::kStateAvailable)
        return CheckWoolGrowth();
    if (TutorialSystem::GetTutorialState<TutorialHappyStars>() == TutorialState::kStateAvailable)
        return CheckHappyStar();
    return false;
}

bool PlanController::CheckHappyStar()
{
    if (mHappyStarSpawnTimer > 0)
        return false;
    const TutorialState learned = TutorialSystem::GetTutorialState<TutorialHappyStars>();
    const bool allowed = learned == TutorialState::kStateDone || learned == TutorialState::kStateAvailable
        || TutorialSystem::GetTutorialState<TutorialFirstHappyStar>() == TutorialState::kStateAvailable;
    if (!allowed || !mSheep->CanSpawnHappyStar())
    {
        // Refused, so it asks again in 5 seconds and not at each decision.
        mHappyStarSpawnTimer = DEFAULT_HAPPYSTAR_INTERVAL;
        return false;
    }
    StartNewPlanWithState(ClassInfo::Of<StateHappyStarGain>());

    // A large flock gives no more stars than a small one can.
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    // The sheep itself isn't counted, so a lone one gives 0, and so does a missing flock.
    const float others = static_cast<float>((flock ? flock->GetSheepCount() : 1) - 1);
    // The pause grows with the flock: 1 sheep gives 0 / 14 and 30 seconds, 8 sheep give 7 / 14 and
    // 75 seconds, 15 sheep give 14 / 14 and 120 seconds.
    mHappyStarSpawnTimer = Lerp(LONG_HAPPYSTAR_INTERVAL_MIN_SHEEP, LONG_HAPPYSTAR_INTERVAL_MAX_SHEEP,
        others / (MAX_SHEEP_FOR_HAPPY_STAR_INTERVAL - 1));
    // Until the lesson is done stars come twice as often: 8 sheep then wait 37.5 seconds.
    if (learned != TutorialState::kStateDone)
        mHappyStarSpawnTimer /= 2;
    return true;
}

bool PlanController::IsReadyToGrowWool() const
{
    return !mSheep->IsBaby() && mSheep->wool >= FlockSheep::WOOL_MAX && mSheep->GetWoolSize() != WoolSizeController::WoolSize::kSizeMaximum;
}

bool PlanController::CheckWoolGrowth()
{
    if (!IsReadyToGrowWool() || !TutorialSystem::IsTutorialFinished<TutorialSplitClouds>())
        return false;
    StartNewPlanWithState(ClassInfo::Of<StateGrowWool>());
    return true;
}

// ---------------------------------------------------------------- Needs

bool PlanController::IsHealthFalling() const { return mSheep->health.value() < mSheep->health.valueInLastFrame; }

bool PlanController::CheckNeeds()
{
    using Needs = FlockSheep::Needs;
    const std::vector<Needs> needs = mSheep->GetNeedsByImportance(0);
    if (needs.empty())
    {
        // Only a moment without needs narrows the search again; serving one of several needs
        // doesn't.
        searchRadius = MIN_SEARCH_RADIUS;
        return false;
    }
    // Health must be among the needs and also lower than in the last frame. Poor health that is
    // recovering doesn't count.
    const bool isWasting = IsHealthFalling() && std::find(needs.begin(), needs.end(), Needs::kHealth) != needs.end();
    for (const Needs need : needs)
    {
        const bool savesLife = need == Needs::kEat || need == Needs::kDrink || need == Needs::kHeat;
        // A wasting sheep tries nothing but food, drink and heat. The needs it skips don't widen
        // the search either, as StartPlanForNeed isn't called for them.
        if ((savesLife || !isWasting) && StartPlanForNeed(need))
            return true;
    }
    if (isWasting)
        WanderInNeed();
    // True even if nothing was found, because WanderInNeed has taken over and no random plan may
    // replace its choice.
    return isWasting;
}

void PlanController::WanderInNeed()
{
    // Half the time it tumbles, in 30 of 100 cases it wanders, and in the other 20 it does as a
    // contented sheep would.
    const float choice = Random::Value();
    if (choice < 0.5f)
        StartNewPlanWithState(ClassInfo::Of<StateTumble>());
    else if (choice < 0.8f)
        StartNewPlan<PlanMoveRandomly>();
    else
        StartRandomPlan();
}

bool PlanController::StartPlanForNeed(FlockSheep::Needs need)
{
    // Widens before each try, whatever comes of it: from 3 to 3.5 for the first need, 4 for the
    // second, and 6 from the sixth on. Later needs in one decision thus look farther than earlier
    // ones.
    searchRadius = std::min(searchRadius + SEARCH_RADIUS_INCREASE_INTERVAL, MAX_SEARCH_RADIUS);
    using Needs = FlockSheep::Needs;
    switch (need)
    {
    case Needs::kEat:
        return StartPlanWithTarget<PlanEatFood>(PlanEatFood::FindTarget(*this, GetPosition()));
    case Needs::kDrink:
        return StartPlanWithTarget<PlanDrinkWater>(PlanDrinkWater::FindTarget(*this, GetPosition(), false));
    case Needs::kHeat:
        return StartPlanWithTarget<PlanFindHeat>(PlanFindHeat::FindTarget(*this, GetPosition()));
    case Needs::kPoison:
        return StartPlanWithTarget<PlanFindAntidote>(PlanFindAntidote::FindTarget(*this, GetPosition()));
    case Needs::kPlay:
        // Being listed as a need isn't enough for play or sleep: each has a limit of its own that
        // the value must be below.
        return mSheep->playValue.value() < SheepValue::LIMIT_LOW
            && StartPlanWithTarget<PlanPlayWithToy>(PlanPlayWithToy::FindTarget(*this, GetPosition()));
    case Needs::kLove:
        return FindLove();
    case Needs::kEnergy:
        return mSheep->energy.value() < SheepValue::LIMIT_VERY_LOW && PlanSleep::IsValidPositionForPlan(*mSheepMover)
            && StartNewPlan<PlanSleep>();
    // No plan serves these directly. Health steers CheckNeeds through isWasting, and wool has its
    // own check before the needs.
    case Needs::kHealth:
    case Needs::kWool:
        break;
    }
    return false;
}

bool PlanController::FindLove()
{
    // Picks by the other sheep's love value and gender; that this one wants love follows from
    // kLove being among its needs.
    const std::vector<PlanController*> partners =
        FindAvailableController(searchRadius, GetPosition(), [this](const PlanController& other) { return IsInLoveWith(other); });
    return !partners.empty() && StartNewInteractionPlan<PlanMakeLove, MakeLoveConnector>(partners.front(), false);
}

// ---------------------------------------------------------------- Pastimes

// An arrow says that it has something to tell. Who steers a cursor there shouldn't have to chase it.
static bool IsAwaitedInView(const FlockSheep& sheep)
{
    const auto* mark = sheep.Get<SheepChallengeHandler>();
    const Camera* camera = Camera::Game();
    return mark && mark->hasTutorial() && camera && Helper::IsPointOnScreen(camera->WorldToScreen(sheep.transform()->position()));
}

void PlanController::StartRandomPlan()
{
    // A choice of 1 lies beyond all the limits below, so an awaited sheep starts no pastime and at
    // most goes idle.
    const float choice = IsAwaitedInView(*mSheep) ? 1 : Random::Value();
    // The limits add up, so each share is the difference to the one before: 7.5 percent eat, 7.5
    // drink, 15 talk, 20 wander, 15 investigate, 10 seek heat, and 25 rest. Plans started without
    // a target look for one themselves and fail if there is none.
    if (choice < 0.075f)
        StartNewPlan<PlanEatFood>();
    else if (choice < 0.15f)
        StartNewPlan<PlanDrinkWater>();
    else if (choice < 0.3f)
        StartNewInteractionPlan<PlanTalkToSheep, TalkToSheepConnector>(nullptr, false);
    else if (choice < 0.5f)
        StartNewPlan<PlanMoveRandomly>();
    else if (choice < 0.65f)
        StartNewPlan<PlanInvestigateObject>();
    else if (choice < 0.75f)
        StartNewPlan<PlanFindHeat>();
    else if (mSheepStateMachine->GetCurrentState() && !mSheepStateMachine->Is<StateIdle>())
        Idle();
}
