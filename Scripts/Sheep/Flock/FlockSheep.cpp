/*
 * Runs the life of one sheep, from its gender and name through its needs to its death. Created and
 * Start fetch what it works with, while OnActivated and OnDeactivated enter and leave the flock
 * for each life. In AfterUpdate, StepValues moves the needs on and sums up their side effects in
 * Effects, which StepMood, StepWool and StepHealth apply; further steps handle heat, energy, love,
 * attention and age. Once health is at the lethal limit, KillSheep waits for a state that can be
 * interrupted and starts StateDying.
 */
#include "Scripts/Sheep/Flock/FlockSheep.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepNameDisplay.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/States/ISheepState.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateDying.h"
#include "Scripts/Sheep/States/StateGrowUpBaby.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/DayController.h"

#include <algorithm>
#include <cmath>

class TutorialHeart;
class TutorialPlantFlowers;
class TutorialSplitClouds;
class TutorialTree;

const ComponentClass<FlockSheep> FlockSheep::registered = ComponentClass<FlockSheep>("FlockSheep")
    .Field("food", &FlockSheep::food)
    .Field("water", &FlockSheep::water)
    .Field("heat", &FlockSheep::heat)
    .Field("poison", &FlockSheep::poison)
    .Field("health", &FlockSheep::health)
    .Field("love", &FlockSheep::love)
    .Field("energy", &FlockSheep::energy)
    .Field("playValue", &FlockSheep::playValue)
    .Field("animationConsumeFactor", &FlockSheep::animationConsumeFactor)
    .Field("moodBonusReductionFalling", &FlockSheep::moodBonusReductionFalling)
    .Field("moodBonusReductionRolling", &FlockSheep::moodBonusReductionRolling)
    .Field("moodBonusRecoveryFalling", &FlockSheep::moodBonusRecoveryFalling)
    .Field("moodBonusRecoveryRolling", &FlockSheep::moodBonusRecoveryRolling)
    .Field("heatDecreaseAtNightPerSecond", &FlockSheep::heatDecreaseAtNightPerSecond)
    .Field("energyDecreaseAtNightPerSecond", &FlockSheep::energyDecreaseAtNightPerSecond)
    .Field("energyDecreaseAtDayPerSecond", &FlockSheep::energyDecreaseAtDayPerSecond)
    .AfterOrder(AfterUpdateStep::kNeeds);

using Gender = FlockSheep::SheepGender;
static const EnumNames<Gender> genders(FlockSheep::SheepGenderMembers);

namespace
{
// Low levels are easier.
float LossFactorOfPlayer()
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    // Level 1 gives 0.65 of the full loss, and level 8 reaches 1, where it stays. Without player
    // stats level 1 is assumed.
    return std::min(0.6f + 0.05f * static_cast<float>(player ? player->Level() : 1), 1.f);
}

// 0 stands for full night and 1 for full day; the clamp keeps the blends in StepHeat and
// StepEnergy between their two ends.
float DayValue() { return Clamp01(DayController::dayTimeValue()); }
}

// ---------------------------------------------------------------- Coming and going

void FlockSheep::Created()
{
    mSheepNameDisplay = Get<SheepNameDisplay>();
    mWoolSizeController = Get<WoolSizeController>();
    mInputHandler = Get<ModularInputHandler>();
    mStateMachine = Get<SheepStateMachine>();
    mAnimationController = Get<BaseAnimationController>();
    InitSheepValues();
}

void FlockSheep::InitSheepValues()
{
    using enum SheepNeeds;
    // Must stand in the same order as mSheepValues, because each value gets the need at its own
    // index.
    static constexpr Needs needs[] = { kEat, kDrink, kHeat, kHealth, kLove, kEnergy, kPoison, kPlay };
    for (size_t i = 0; i < mSheepValues.size(); ++i)
    {
        mSheepValues[i]->need = needs[i];
        mSheepValues[i]->KeepAsDefaults();
    }
}

void FlockSheep::Start()
{
    ConstrainValues();
    if (const SheepPartHead* head = InChildren<SheepPartHead>(Inactive::Include))
        mSheepPartHead = head->object();
    if (auto* events = Get<SheepEventController>())
    {
        events->OnSheepRolling.Add(this, &FlockSheep::EnjoyRolling);
        events->OnSheepFalling.Add(this, &FlockSheep::EnjoyFalling);
    }
    // From here on OnActivated can register the sheep by itself. On its first activation the
    // manager wasn't known yet, so Start does it.
    mFlockManager = GlobalGameObjects::FlockManager();
    if (mFlockManager)
        mFlockManager->RegisterSheep(*this);
}

void FlockSheep::ConstrainValues()
{
    const bool all = !TutorialSystem::IsTutorialFinished<TutorialSplitClouds>();
    // Sets a common start for all values; the lines below then replace it for energy, heat, health
    // and love, which depend on lessons of their own.
    for (SheepValue* value : mSheepValues)
        value->constrainValue = all;
    energy.constrainValue = heat.constrainValue = !TutorialSystem::IsTutorialFinished<TutorialTree>();
    // A lamb's health and love stay constrained whatever the player has learned.
    health.constrainValue = IsBaby() || !TutorialSystem::IsTutorialFinished<TutorialHeart>();
    love.constrainValue = IsBaby() || !TutorialSystem::IsTutorialFinished<TutorialPlantFlowers>();
}

void FlockSheep::OnActivated()
{
    if (const FlockManager* flock = GlobalGameObjects::FlockManager())
    {
        // Gender and name are chosen before the sheep joins the list, so it influences neither the
        // balance nor the names in use.
        setGender(flock->DecideGender());
        SetName(flock->GetUniqueSheepName(gender()));
    }
    wool = 0;
    mood = 0;
    if (!mFlockManager)                 // it hasn't started yet, and will do the rest then
        return;
    ConstrainValues();                  // lessons may have ended since its last life
    mFlockManager->RegisterSheep(*this);
}

void FlockSheep::OnDeactivated()
{
    // Leaving the flock comes before Reset, so listeners to the new amount still find the old
    // values.
    if (mFlockManager)
        mFlockManager->UnregisterSheep(*this);
    Reset();
}

void FlockSheep::Reset()
{
    ReleaseAttentionSlot(attentionValue);
    for (SheepValue* value : mSheepValues)
        value->Reset();
    // Comes after the values are reset, so that the effects are worked out from the fresh ones.
    if (mAnimationController)
        mAnimationController->HandleEffects();
    mThoughtBubbleProhibited = false;
    wasKilledByFlash = false;
    reviveCount = 0;
    mLifeTime = 0;
    statisticsLifeTime = 0;
    // KillSheep leaves this set when the sheep really dies. Without clearing it, the next life
    // could never start to die.
    mSheepIsAboutToDie = false;
}

void FlockSheep::Disabled()
{
    // A disabled sheep would otherwise keep others from showing their needs.
    ReleaseAttentionSlot(attentionValue);
}

// With its scene: nobody needs to hear of it.
void FlockSheep::Destroyed()
{
    if (mFlockManager)
        std::erase(mFlockManager->mSheeps, this);
}

void FlockSheep::OnSheepDied()
{
    if (auto* mark = Get<SaveGameObjectPool>())
        mark->save = false;
    if (mFlockManager)
        mFlockManager->SheepDied(*this);
    if (StatisticsManager* statistics = GlobalGameObjects::StatisticsManager())
        statistics->UpdateSheepAge(Name(), -statisticsLifeTime);
}

// ---------------------------------------------------------------- Who it is

const std::string& FlockSheep::Name() const
{
    // Gives the returned reference something lasting to point to when there is no name display.
    static const std::string none;
    return mSheepNameDisplay ? mSheepNameDisplay->Name() : none;
}

void FlockSheep::SetName(const std::string& name)
{
    if (mSheepNameDisplay)
        mSheepNameDisplay->SetName(name);
}

void FlockSheep::setGender(SheepGender gender)
{
    _gender = gender;
    mIsGenderSet = true;
    OnGenderChanged();
}

bool FlockSheep::IsBaby() const { return mAnimationController && mAnimationController->isBaby(); }

bool FlockSheep::IsLookingIntoCamera() const { return mAnimationController && mAnimationController->IsLookingIntoCamera(); }

ModularInputHandler* FlockSheep::GetInputHandler() const { return mInputHandler; }

WoolSizeController::WoolSize FlockSheep::GetWoolSize() const
{
    return mWoolSizeController ? mWoolSizeController->GetWoolSize() : WoolSizeController::WoolSize::kSizeNone;
}

void FlockSheep::GrowUp()
{
    if (!IsBaby())
        return;
    // A lamb that is made to grow up early gets the age it would have reached by waiting.
    mLifeTime = BABY_TIME_UNTIL_GROW_UP;
    Get<PlanController>()->StartNewPlanWithState(ClassInfo::Of<StateGrowUpBaby>());
}

int FlockSheep::GetCauseOfDeath() const
{
    static constexpr int kLightning = 2;
    // Lightning goes before any need, however low the needs are.
    if (wasKilledByFlash)
        return kLightning;
    const std::pair<float, int> causes[] = { { food.value(), 0 }, { water.value(), 1 }, { poison.value(), 3 }, { heat.value(), 4 } };
    // The lowest of the four values decides, and on a tie the earlier entry: food and water both
    // at -100 give 0, the number for food.
    return std::min_element(std::begin(causes), std::end(causes))->second;
}

// ---------------------------------------------------------------- What it needs

bool FlockSheep::HasNeeds() const
{
    // Play is left out, so a sheep that only wants to play has no needs in this sense.
    const SheepValue* needs[] = { &food, &water, &love, &heat, &energy, &poison, &health };
    return std::any_of(std::begin(needs), std::end(needs), [](const SheepValue* value) { return value->value() < SheepValue::LIMIT_LOW; });
}

bool FlockSheep::IsSheepTroubled() const
{
    // Relies on the order of the states: from Low upwards they count as trouble, and the higher of
    // the two decides.
    return std::max(food.state, water.state) >= SheepValue::State::Low;
}

float FlockSheep::moodModified()
{
    // Good mood counts as 0 while the sheep is poisoned or its health is important; bad mood is
    // passed on unchanged.
    return mood > 0 && (health.IsImportant() || poison.isPoisoned()) ? 0 : mood;
}

bool FlockSheep::CanSpawnHappyStar() const
{
    // Neither love nor play is asked for here, but each value in the list must reach LIMIT_LOW,
    // and mood must be above 50.
    const SheepValue* needs[] = { &food, &water, &heat, &energy, &poison, &health };
    return mood > 50
        && std::all_of(std::begin(needs), std::end(needs), [](const SheepValue* value) { return value->value() >= SheepValue::LIMIT_LOW; });
}

std::vector<FlockSheep::Needs> FlockSheep::GetNeedsByImportance(float limit) const
{
    std::vector<std::pair<int, Needs>> urgent;
    for (const SheepValue* value : mSheepValues)
        if (value->IsImportant() && value->value() < limit)
            urgent.emplace_back(2 * FloorToInt(value->value()), value->need);
    // Much wool is a burden, about as bad as a value of -15 to -25.
    const int burden = -10 * static_cast<int>(GetWoolSize());
    if (GetWoolSize() > WoolSizeController::WoolSize::kSizeSmall && limit > static_cast<float>(burden))
        urgent.emplace_back(burden, Needs::kWool);

    // The lowest number is the most urgent and comes first; equal ones follow the order of Needs.
    std::sort(urgent.begin(), urgent.end());
    std::vector<Needs> needs;
    for (const auto& entry : urgent)
        needs.push_back(entry.second);
    return needs;
}

// ---------------------------------------------------------------- A frame of its life

struct FlockSheep::Effects
{
    float moodGain = 0;
    float moodLoss = 0;
    float healthGain = 0;
    float healthLoss[2] = {};           // the two worst; more doesn't make it worse
    float wool = 0;
    SheepValue* worst = nullptr;

    void Add(const SheepValue& value, bool rising)
    {
        // A bonus counts in any case, but a penalty only while the value isn't rising, so a sheep
        // that is being cared for isn't punished for a need that is just being met.
        if (value.moodChange > 0)
            moodGain += value.moodChange;
        else if (!rising)
            moodLoss += value.moodChange;

        if (value.healthChange > 0)
            healthGain += value.healthChange;
        else if (!rising || value.valueChangeOverTime > 0)
            AddHealthLoss(value.healthChange);

        if (value.woolChange > 0 || !rising)
            wool += value.woolChange;
    }
    void AddHealthLoss(float loss)
    {
        // Losses of -1, -3 and -2 leave -3 and -2. The swap hands the former worst to the line
        // below, which keeps it as second if it is low enough.
        if (loss < healthLoss[0])
            std::swap(loss, healthLoss[0]);
        healthLoss[1] = std::min(healthLoss[1], loss);
    }
};

void FlockSheep::AfterUpdate()
{
    const float seconds = Time::DeltaTime();
    const float lossFactor = LossFactorOfPlayer();

    // Must run first, because mood, wool, health and attention work with what it collects.
    const Effects effects = StepValues(seconds, lossFactor);
    StepMood(effects, seconds);
    StepWool(effects, seconds);
    StepHealth(effects, seconds);
    StepHeat(seconds, lossFactor);
    StepEnergy(seconds);
    StepLove(seconds);
    StepAttention(*effects.worst);
    // The bonuses recover in each frame, also during a fall or roll, and stop at their maximum.
    moodBonusFalling = Clamp(moodBonusFalling + moodBonusRecoveryFalling * seconds, 0.f, MOOD_BONUS_FALLING);
    moodBonusRolling = Clamp(moodBonusRolling + moodBonusRecoveryRolling * seconds, 0.f, MOOD_BONUS_ROLLING);
    StepAge(seconds);

    // Checked after the steps, so healing in this frame can still save the sheep. The flag keeps
    // later frames from starting the routine again while it waits.
    if (health.value() <= SheepValue::LIMIT_LETHAL && !mSheepIsAboutToDie)
        StartRoutine(KillSheep());
}

FlockSheep::Effects FlockSheep::StepValues(float seconds, float lossFactor)
{
    // While the sheep shows a need the others wait for it.
    const float othersFactor = attentionValue ? 0.5f : 1;
    Effects effects;
    // Food is the fallback, so worst is never null, even when all values are rising.
    effects.worst = &food;
    for (SheepValue* value : mSheepValues)
    {
        // Compares with the value at the start of the previous step, so everything that changed it
        // since then counts, also from outside.
        const bool rising = value->value() > value->valueInLastFrame;
        value->valueInLastFrame = value->value();
        effects.Add(*value, rising);

        const float eased = value->ReduceValueLossDuringTutorial();
        // Only losses are scaled. With eased at 1 the player's factor applies in full, at 0 not at
        // all; a factor of 0.65 and eased at 0.5 give 0.825.
        const float factor = value->valueChangeOverTime < 0 ? 1 - eased + lossFactor * eased : 1;
        value->Update((value->hasAttentionSlot ? 1 : othersFactor) * factor * seconds, mDecreaseValues);
        // While the sheep asks for food or water, its other values are held at LIMIT_VERY_LOW or
        // above. Health is exempt and can still fall to the lethal limit.
        if (!value->hasAttentionSlot && value != &health && (attentionValue == &food || attentionValue == &water))
            value->setValue(std::max(value->value(), SheepValue::LIMIT_VERY_LOW));

        // Rising values are passed over, since they are already being taken care of.
        if (!rising && value->value() < effects.worst->value())
            effects.worst = value;
        // The need is met at LIMIT_LOW, so the slot becomes free for another sheep.
        if (value->hasAttentionSlot && value->value() >= SheepValue::LIMIT_LOW)
            ReleaseAttentionSlot(attentionValue);
    }
    return effects;
}

void FlockSheep::StepMood(const Effects& effects, float seconds)
{
    // A loss shuts out any gain in the same frame. Without either, mood drifts back to 0 by 0.1 a
    // second.
    if (effects.moodLoss < 0)
        mood += effects.moodLoss * seconds;
    else if (effects.moodGain > 0)
        mood += effects.moodGain * seconds * (mood > 0 ? 0.5f : 1);
    else
        mood = MoveTowards(mood, 0, 0.1f * seconds);
    mood = Clamp(mood, -100.f, 100.f);
}

void FlockSheep::StepWool(const Effects& effects, float seconds)
{
    // Full-grown wool collects no further progress, so after a change of size it starts from 0.
    if (GetWoolSize() == WoolSizeController::WoolSize::kSizeMaximum)
        wool = 0;
    else
        wool = std::max(wool + effects.wool * seconds, WOOL_MIN);
}

void FlockSheep::StepHealth(const Effects& effects, float seconds)
{
    const float change = effects.healthGain + effects.healthLoss[0] + effects.healthLoss[1];
    health += change * seconds;
    // Whatever heals the sheep also works against poison, at the same rate, as long as poison is
    // below 0.
    if (change > 0 && poison.value() < 0)
        poison += change * seconds;
    // With no influence either way, low health recovers by 0.5 a second, up to LIMIT_LOW.
    if (change == 0 && health.value() < SheepValue::LIMIT_LOW)
        health += 0.5f * seconds;
}

void FlockSheep::StepHeat(float seconds, float lossFactor)
{
    const bool wearsHat = mAnimationController && mAnimationController->GetHatType() != AnimatedSprite::HatType::kNone;
    // The loss applies in proportion to the darkness, none of it at full day. A hat saves a tenth.
    const float lossAtNight = lossFactor * heatDecreaseAtNightPerSecond * (wearsHat ? 0.9f : 1);
    // The wool size is the index into the table, so the table needs an entry for each size, also
    // for kSizeNone.
    const float gain = HeatSheepValue::heatByWoolsize[static_cast<size_t>(GetWoolSize())];
    heat += (gain - lossAtNight * (1 - DayValue())) * seconds;
}

void FlockSheep::StepEnergy(float seconds)
{
    const float loss = Lerp(energyDecreaseAtNightPerSecond, energyDecreaseAtDayPerSecond, DayValue());
    // Lambs tire a quarter faster.
    energy -= loss * (IsBaby() ? 1.25f : 1) * energyFactor * seconds;
}

void FlockSheep::StepLove(float seconds)
{
    const float step = 0.25f * seconds;
    // Love fades towards 0 from both sides. Within one step of 0 it is left alone, as it would
    // otherwise jump back and forth across it.
    if (std::abs(love.value()) > step)
        love += love.value() > 0 ? -step : step;
}

void FlockSheep::StepAge(float seconds)
{
    mLifeTime += seconds;
    // The day may be held; nobody gets older by it then.
    if (DayController::dayTimeUpdated())
        statisticsLifeTime += seconds;
}

void FlockSheep::EnjoyFalling() { Enjoy(moodBonusFalling, moodBonusReductionFalling); }

void FlockSheep::EnjoyRolling() { Enjoy(moodBonusRolling, moodBonusReductionRolling); }

void FlockSheep::Enjoy(float& bonus, float reduction)
{
    // A hungry or thirsty sheep gets no joy from it, and its bonus isn't used up either.
    if (IsSheepTroubled())
        return;
    // The bonus is a gain per second that wears off with use: at 4, with a reduction of 2, half a
    // second adds 2 to mood and leaves a bonus of 3.
    mood += bonus * Time::DeltaTime();
    bonus = Clamp(bonus - reduction * Time::DeltaTime(), 0.f, 10.f);
}

Routine FlockSheep::KillSheep()
{
    mSheepIsAboutToDie = true;
    co_await EndOfFrame();
    // A state that can't be aborted is allowed to finish. If there is no state machine or no
    // current state, nothing holds up the death.
    while (mStateMachine && mStateMachine->GetCurrentState()
        && !mStateMachine->GetCurrentState()->CanBeAborted(ISheepState::AbortType::kAbortByState))
    {
        co_await Seconds(2);
        // Health may have recovered during the wait. Clearing the flag lets AfterUpdate start the
        // routine again if it falls once more.
        if (health.value() > SheepValue::LIMIT_LETHAL)
        {
            mSheepIsAboutToDie = false;
            co_return;
        }
    }
    if (auto* plans = Get<PlanController>())
        plans->StartNewPlanWithState(ClassInfo::Of<StateDying>());
}
