/*
 * Makes a drenched sheep drip and cool down. OnDrench reports challenge progress and creates the
 * particle object; Update then moves it with the sheep, lowers the heat and thins the drops as the
 * rain amount falls. When the sheep is no longer drenched and the last particle is gone, the
 * object is destroyed, and the next drenching makes a new one.
 */
#include "Scripts/Sheep/SheepRainTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"

class ChallengeDrenchSheep;

const ComponentClass<SheepRainTarget> SheepRainTarget::registered = ComponentClass<SheepRainTarget>("SheepRainTarget")
    .Base<RainTarget>()
    .Interface<IPoolable>()
    .Field("particleScale", &SheepRainTarget::particleScale)
    .Field("amountFactor", &SheepRainTarget::amountFactor);

static constexpr float kHeight = 1 / 3.f;                       // from which the drops fall
static constexpr float kNearlyDry = 25;

void SheepRainTarget::Start()
{
    mFlockSheep = Get<FlockSheep>();
    mMaxRainAmount = 100;
    mRainLostPerSecond = 5;
}

Vector3 SheepRainTarget::PlaceOfDrops() const { return transform()->position() + Vector3(0, kHeight); }

void SheepRainTarget::OnDrench()
{
    // Comes before the check for existing drops, so progress is reported for a drenching even when
    // the sheep still drips.
    ChallengeController::OnChallengeProgress<ChallengeDrenchSheep>(transform()->position() + Checkmark::OFFSET_SHEEP);
    if (mRainObject)
        return Extensions::Log(*this, false, "Rain prefab already there!");
    CreateDrops();
}

void SheepRainTarget::CreateDrops()
{
    auto* drops = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("particles", "prefSheepRain");
    if (!drops)
        return;
    mRainObject = Copy(drops, PlaceOfDrops(), Quaternion::Euler(90, 0, 0), Scenes::Named("sheep"));
    mRainObject->transform()->setLocalScale(particleScale);
    mParticleSystem = mRainObject->Get<ParticleSystem>();
}

void SheepRainTarget::DestroyDrops()
{
    Destroy(mRainObject);
    // The empty reference makes Update skip the dripping and lets OnDrench create drops again.
    mRainObject = {};
    mParticleSystem = {};
}

void SheepRainTarget::Update()
{
    ReduceRainAmount(Time::DeltaTime());
    if (!mRainObject)
        return;
    mRainObject->transform()->setPosition(PlaceOfDrops());
    // Cooling is tied to the drops, not to the rain amount: 3 units of heat a second for as long
    // as they exist.
    if (mFlockSheep)
        mFlockSheep->heat.setValue(mFlockSheep->heat.value() - 3 * Time::DeltaTime());
    if (!mParticleSystem)
        return;
    if (!isDrenched() && mParticleSystem->count() == 0)
        return DestroyDrops();
    // With a factor of 1, a rain amount of 75 gives 50 drops a second; at 25 or less the rate is
    // 0.
    Extensions::SetEmissionRate(*mParticleSystem, std::max((rainAmount() - kNearlyDry) * amountFactor, 0.f));
    // Over the lifetime's y value a drop covers 1.2 times the height, 0.4 units: with 0.5 s the
    // speed is 0.8.
    mParticleSystem->setStartSpeed(kHeight * 1.2f / mParticleSystem->startLifetime().y);
}
