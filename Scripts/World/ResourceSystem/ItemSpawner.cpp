/*
 * Runs a prop through a cycle of waiting, glittering and giving. Update counts the wait down and
 * asks AllowResourceHarvest, which turns on the glitter and raises the prop's input priority. From
 * then on presses that are short and stay in place count as taps; enough of them call
 * StartSpawningItems, which by default gives one charge through EmitItem. The last charge leads to
 * OnResourceHarvested and so back to waiting. PressBegin or GamePadUpdate has to note the start of
 * a press first, or OnTapped ignores it.
 */
#include "Scripts/World/ResourceSystem/ItemSpawner.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Items/Collectables/JumpOutOfEmitter.h"
#include "Scripts/Items/Die.h"
#include "Scripts/ObjectPool/ObjectTypes.h"

// Loaded values are clamped to what the template allows: with initialAmount 3 a saved count of 5
// becomes 2, so that one charge is left to end the cycle.
const ComponentClass<ItemSpawner> ItemSpawner::registered = ComponentClass<ItemSpawner>("ItemSpawner")
    .Base<IInputModule>()
    .Interface<ISavegameSerializeable>()
    .Interface<IPoolable>()
    .Field("itemType", &ItemSpawner::itemType)
    .Field("glitter", &ItemSpawner::glitter)
    .Field("glitteringObject", &ItemSpawner::glitteringObject)
    .Field("itemsPerCharge", &ItemSpawner::itemsPerCharge)
    .Field("tapsPerEmission", &ItemSpawner::tapsPerEmission)
    .Field("initialAmount", &ItemSpawner::initialAmount)
    .Field("minHarvestInterval", &ItemSpawner::minHarvestInterval)
    .Field("maxHarvestInterval", &ItemSpawner::maxHarvestInterval)
    .Field("destroyOnHarvest", &ItemSpawner::destroyOnHarvest)
    .Saved("usedCharges", &ItemSpawner::usedCharges,
        [](ItemSpawner& spawner, int charges) { spawner.mUsedCharges = Clamp(charges, 0, spawner.initialAmount - 1); })
    .Saved("timeUntilAvailable", &ItemSpawner::timeUntilAvailable,
        [](ItemSpawner& spawner, float seconds) { spawner.mTimeUntilAvailable = Clamp(seconds, 0.f, spawner.maxHarvestInterval); });

// ---------------------------------------------------------------- Waiting and glittering

void ItemSpawner::Update()
{
    static constexpr float kUntilNextTry = 3;
    if (paused)
        return;
    if (mIsGlittering)
        return Glitter();
    mTimeUntilAvailable -= Time::DeltaTime();
    if (mTimeUntilAvailable > 0)
        return;
    // An override may refuse, and mIsGlittering tells whether it did. Without the new wait below
    // it would be asked again in the next frame rather than after 3 seconds.
    AllowResourceHarvest();
    if (!mIsGlittering)
        mTimeUntilAvailable = kUntilNextTry;
}

void ItemSpawner::AllowResourceHarvest()
{
    mIsGlittering = true;
    mTimeGlittering = 0;
    SetPriority(InputHandler::PRIORITY_INGAME_RESOURCES);
    // The particles are made on the first glitter and kept; later rounds just switch their
    // emission on and off.
    if (!mParticleInstance && glitter && glitteringObject)
    {
        mParticleMesh = Extensions::FrontOf(*glitteringObject);
        mParticleInstance = Copy(glitter, object())->Get<ParticleSystem>();
        Extensions::SetMesh(*mParticleInstance, mParticleMesh);
    }
    if (mParticleInstance)
        mParticleInstance->setEmission(true);
}

// Dense at first, then less; from time to time the prop hops, to be seen.
void ItemSpawner::Glitter()
{
    static constexpr float kMost = 20;                          // per second and square unit
    static constexpr float kLeast = 3.5f;
    static constexpr float kUntilLeast = 10;                    // seconds
    static constexpr float kBetweenBounces = 5;
    const float before = mTimeGlittering;
    mTimeGlittering += Time::DeltaTime();
    if (mParticleInstance)
    {
        // The rate grows with the face of the mesh: 2 by 3 units begin at 6 * 20 = 120 a second
        // and are down to 6 * 3.5 = 21 after ten seconds.
        const Vector3 area = mParticleMesh->bounds().size();
        const float rate = area.x * area.y * Lerp(kMost, kLeast, Clamp01(mTimeGlittering / kUntilLeast));
        mParticleInstance->setRate(0.8f * rate, rate);
    }
    // Comparing whole multiples of 5 seconds before and after this frame finds the frame that
    // crosses one: 4.99 to 5.01 goes from 0 to 1 and hops once, whatever the frame rate.
    if (std::floor(mTimeGlittering / kBetweenBounces) > std::floor(before / kBetweenBounces))
        if (auto* bounce = InParents<BounceOnTap>())
        {
            const bool isFlower = itemType == ObjectPool::ObjectType::kDefaultResourcePetal;
            bounce->TriggerBounce(false, isFlower ? 0.25f : 0.5f, isFlower ? 1.1f : 1.05f);
        }
    // Taps too few for a charge are forgotten 5 seconds after the last one. Once there are enough,
    // the count stays until EmitItem clears it, as an override of StartSpawningItems may give the
    // charge later.
    if (mTapped < tapsPerEmission && mTimeToResetTaps > 0 && (mTimeToResetTaps -= Time::DeltaTime()) <= 0)
        mTapped = 0;
}

void ItemSpawner::StopGlittering()
{
    if (!mIsGlittering)
        return;
    mIsGlittering = false;
    if (mParticleInstance)
        mParticleInstance->setEmission(false);
    SetPriority(InputHandler::PRIORITY_INGAME_PROPS);
}

void ItemSpawner::SetPriority(float priority) const
{
    if (auto* handler = InParents<InputHandler>())
        handler->SetPriority(priority);
}

void ItemSpawner::StartWaiting()
{
    mTimeUntilAvailable = Random::Float(minHarvestInterval, maxHarvestInterval);
    StopGlittering();
}

void ItemSpawner::Reset()
{
    StartWaiting();
    mUsedCharges = 0;
}

// Unlike Reset it needn't end the glitter, which OnDeactivated does.
void ItemSpawner::OnActivated()
{
    mUsedCharges = 0;
    mTimeUntilAvailable = Random::Float(minHarvestInterval, maxHarvestInterval);
}

void ItemSpawner::Destroyed() { Destroy(mParticleMesh); }

// ---------------------------------------------------------------- Giving

void ItemSpawner::EmitItem(Vector3 position, float collectTimer)
{
    for (int i = 0; i < itemsPerCharge; ++i)
    {
        SceneObject* item = ObjectPool::Spawn(itemType, position);
        if (!item)
            continue;
        // An item that already has the component keeps its own settings; a new one gets its ranges
        // before it is started by hand.
        if (!item->Get<JumpOutOfEmitter>())
        {
            auto* jump = item->Add<JumpOutOfEmitter>();
            jump->SetDeltas({ -1.5f, 1, 1 }, { 1.5f, 1.5f, 1 });
            jump->OnActivated();
        }
        if (auto* pickup = item->Get<ResourceInputHandler>())
            pickup->autoCollectTimer = collectTimer;
    }
    OnItemSpawned();
    Sound::Play("ResourceSpawned", { .position = transform()->position() });
    mTapped = 0;
    // A charge counts even if the pool gave no item. With 3 charges the counts 1 and 2 return
    // here; the third starts over at 0 and ends the harvest.
    if (++mUsedCharges < initialAmount)
        return;
    mUsedCharges = 0;
    OnResourceHarvested();
}

void ItemSpawner::EmitRemainingItems(Vector3 position, float collectTimer)
{
    // The number left is taken once, before the loop: EmitItem changes mUsedCharges and sets it
    // back to 0 with the last charge, so a condition that read it anew would go on giving.
    for (int left = initialAmount - mUsedCharges; left > 0; --left)
        EmitItem(position, collectTimer);
}

void ItemSpawner::OnResourceHarvested()
{
    StartWaiting();
    if (destroyOnHarvest)
        object()->Add<Die>();
}

// ---------------------------------------------------------------- Taps

Vector3 ItemSpawner::WorldPosition(Vector2 screenPosition) const
{
    return Helper::ProjectScreenToWorldPositionWithFixedZ(screenPosition, transform()->position().z);
}

void ItemSpawner::OnTapped(Vector2 screenPosition)
{
    static constexpr float kUntilForgotten = 5;
    // Taking the time out lets one press count once, even if both HitPress and PressEnded report
    // it.
    const auto began = std::exchange(mTimeInputBegan, std::nullopt);
    if (!mIsGlittering || !began || Time::SinceSceneLoad() - *began >= Config::TapDuration())
        return;
    const Vector3 place = WorldPosition(screenPosition);
    if (SceneObject* dust = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("particles", "dustParticleSmall"))
        Copy(dust, place, Quaternion::identity());
    ++mTapped;
    mTimeToResetTaps = kUntilForgotten;
    if (mTapped >= tapsPerEmission)
        StartSpawningItems(place);
}

bool ItemSpawner::PressBegin(const Press& press)
{
    if (press.IsPad())
        return false;
    mInputLocation = press.position;
    mTimeInputBegan = Time::SinceSceneLoad();
    return false;
}

bool ItemSpawner::PressEnded(const Press& press, bool)
{
    static constexpr float kFarthest = 0.2f;
    if (!press.IsPad() && (WorldPosition(press.position) - WorldPosition(mInputLocation)).sqrMagnitude() < kFarthest * kFarthest)
        OnTapped(press.position);
    return false;
}

// The pad doesn't point at a spot: it's one by chance.
bool ItemSpawner::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    if (gamePad.GetButtonDown(GamePadButton::kButtonA))
        mTimeInputBegan = Time::SinceSceneLoad();
    const auto* collider = InChildren<Collider>();
    const Camera* camera = Camera::Game();
    if (!gamePad.GetButtonUp(GamePadButton::kButtonA) || !collider || !camera)
        return false;
    const Bounds area = collider->bounds();
    // A random spot across the full width and in the upper half: with the centre at height 2 and
    // an extent of 1 it lies between 2 and 3.
    OnTapped(camera->WorldToScreen({ area.center.x + Random::Float(-1, 1) * area.extents.x, area.center.y + Random::Value() * area.extents.y,
        transform()->position().z }));
    return false;
}
