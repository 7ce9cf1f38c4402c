/*
 * Keeps a puddle's water in two measures: the rain amount of RainTarget, and the consume value of
 * Consumable that sheep drink from. ShowRain derives the second from the first on activation and
 * loading; afterwards rain raises the consume value gradually and Evaporate lowers it in small
 * steps. Disabling the puddle stops these routines, and OnActivated starts evaporation again for a
 * reused one.
 */
#include "Scripts/Consumable/PuddleWaterController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Clouds/RainController.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class TutorialPuddlesSmall;

const ComponentClass<PuddleWaterController> PuddleWaterController::registered = ComponentClass<PuddleWaterController>("PuddleWaterController")
    .Base<RainTarget>()
    .Interface<IPoolable>()
    .Interface<ISavegameSerializeable>()
    .Field("minStartWater", &PuddleWaterController::minStartWater)
    .Field("maxStartWater", &PuddleWaterController::maxStartWater)
    .Saved("consumeValueLossPerMinute", [](const PuddleWaterController& water) { return water.consumeValueLossPerMinute; },
        [](PuddleWaterController& water, float loss) { water.SetLoss(Clamp(loss, -100.f, 100.f)); })
    .Saved("saveRainAmount", &PuddleWaterController::rainAmount, &PuddleWaterController::setRainAmount)
    .Saved("startRainAmount", &PuddleWaterController::startRainAmount, &PuddleWaterController::setStartRainAmount, SaveKind::kDefaultSaveGameValue);

static constexpr float kUpdatesPerMinute = 600;
static constexpr float kUsualLoss = 1;

// Draws a new number at each call, so two reads differ.
float PuddleWaterController::startRainAmount() const { return Random::Float(minStartWater, maxStartWater); }

// ---------------------------------------------------------------- Coming

void PuddleWaterController::OnCreated()
{
    // The scale for all later shares: the default start of 30 to 120 fills the puddle to between
    // 15 and 60 percent.
    mMaxRainAmount = 200;
    mRainLostPerSecond = 0;
    mConsumable = Get<Consumable>();
}

void PuddleWaterController::OnActivated()
{
    // A reused puddle must not inherit sheep from its former life, or it would hold back its last
    // water.
    mDrinkers = 0;
    SetLoss(kUsualLoss);
    setRainAmount(startRainAmount());
    ShowRain();
    StartRoutine(Evaporate());
    // Repeated at the end of the frame, to replace a consume value that something else sets during
    // activation.
    StartRoutine(ShowRainAtEndOfFrame());
}

void PuddleWaterController::OnLoad(const AttributeKinds&)
{
    mConsumable = Get<Consumable>();
    ShowRain();
}

void PuddleWaterController::ShowRain()
{
    // 100 of 200 gives half of maxConsumeValue.
    if (mConsumable)
        mConsumable->setConsumeValue(rainAmount() / maxRainAmount() * mConsumable->maxConsumeValue);
}

Routine PuddleWaterController::ShowRainAtEndOfFrame()
{
    co_await EndOfFrame();
    ShowRain();
}

// ---------------------------------------------------------------- Rain and sun

float PuddleWaterController::HitByRain(float amount)
{
    // Spreads the gain over time instead of adding it at once: an amount of 10 out of 200 is 5
    // percent of maxConsumeValue. Overlapping routines add up, as each adds only its own share.
    if (mConsumable)
        StartRoutine(InterpolateConsumeValue(amount / maxRainAmount() * mConsumable->maxConsumeValue, Cloud::RainController::TIME_BETWEEN_RAIN_ON_TARGETS));
    return RainTarget::HitByRain(amount);
}

// Who learns that grass grows in small ones gets one that stays small, however long it rains.
static float MostWater()
{
    constexpr float kSmall = 0.45f;
    return TutorialSystem::IsTutorialActive<TutorialPuddlesSmall>() ? kSmall : 1;
}

Routine PuddleWaterController::InterpolateConsumeValue(float difference, float duration)
{
    for (float elapsed = 0; elapsed < duration && mConsumable; co_await EndOfFrame())
    {
        elapsed += Time::DeltaTime();
        // The limit is asked for in each frame, so a puddle kept at 45 percent can fill further
        // once the tutorial is over.
        if (mConsumable->consumeValue() < MostWater() * mConsumable->maxConsumeValue)
            mConsumable->setConsumeValue(mConsumable->consumeValue() + difference * Time::DeltaTime() / duration);
    }
}

Routine PuddleWaterController::Evaporate()
{
    // A tenth of a second.
    constexpr float kStep = 60 / kUpdatesPerMinute;
    // What is left of a frame's time carries over: a frame of 0.25 seconds brings two steps and
    // leaves 0.05. The small tolerance below keeps rounding from costing an extra frame.
    for (float due = 0; mConsumable; due -= kStep)
    {
        for (; due < kStep - 1e-6f; due += Time::DeltaTime())       // a slow machine's frame may bring two steps
            co_await NextFrame();
        // Twice what the sun takes in a second; at a loss of 1 per minute about 0.033.
        const float enoughForOneThatDrinks = consumeValueLossPerMinute / 60 * 2;
        // While a sheep is coming or drinking, drying pauses at this small rest. The consumable is
        // checked again since it may have gone during the wait. A loss of 1 takes 1/600 per step,
        // and a negative one adds water.
        if (mConsumable && (CanRemovePuddle() || mConsumable->consumeValue() * mConsumable->waterFactor > enoughForOneThatDrinks))
            mConsumable->setConsumeValue(mConsumable->consumeValue() - consumeValueLossPerMinute / kUpdatesPerMinute);
    }
}
