/*
 * Waters a circle around mPosition: one burst of rain for what is already there, then puddles on
 * free spots. PlayAnimation stores the order and starts Water, which lets SoakTargets run
 * alongside, waits for each Pour in turn and at last gives the object back to the pool. The count
 * goes down on the way and is saved with range and position, so OnLoad can start again with what
 * is left.
 */
#include "Scripts/Items/WateringCan.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Clouds/RainTarget.h"
#include "Scripts/Consumable/PuddleWaterController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/FreeSpot.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>

const ComponentClass<WateringCan> WateringCan::registered = ComponentClass<WateringCan>("WateringCan")
    .Interface<IPoolable>()
    .Interface<ISavegameSerializeable>()
    .SavedField("mAmountOfPuddles", &WateringCan::mAmountOfPuddles)
    .SavedField("mRange", &WateringCan::mRange)
    .SavedField("mPosition", &WateringCan::mPosition);

// A damaged save may ask for a flood, without end where there's no room for it.
void WateringCan::OnLoad(const AttributeKinds&)
{
    static constexpr int kMostPuddles = 20;
    static constexpr float kFarthest = 10;
    // A count of 500 becomes 20, and -3 becomes 0, which pours nothing and goes back to the pool.
    PlayAnimation(Clamp(mAmountOfPuddles, 0, kMostPuddles), mPosition, Clamp(mRange, 0.f, kFarthest));
}

void WateringCan::PlayAnimation(int amountOfPuddles, Vector3 position, float range)
{
    mAmountOfPuddles = amountOfPuddles;
    mPosition = position;
    mRange = range;
    StartRoutine(Water());
}

Routine WateringCan::Water()
{
    co_await NextFrame();
    StartRoutine(SoakTargets());
    while (mAmountOfPuddles > 0)
    {
        // Counted before the pour, so a save in the middle leaves out the puddle under way. Of
        // three puddles, saving ends as the second begins.
        if (--mAmountOfPuddles == 1)
            Get<SaveGameObjectPool>()->save = false;        // what is left isn't worth it
        co_await Pour();
    }
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kConsumableWateringCan, 0, true);
}

Routine WateringCan::SoakTargets()
{
    co_await Seconds(0.25f);
    // The rain is 100 in the middle and fades evenly to 0 at the range: 2 away with a range of 8
    // gives 75. A collider can reach into the sphere while its target's position lies outside,
    // hence the cap at 1.
    for (const Collider* collider : Physics::Sphere(mPosition, mRange, Layers::Mask({ "CollideWithSheep", "Items" })))
        if (auto* target = collider->Get<RainTarget>())
            target->HitByRain(100 * (1 - std::min(1.0f, Distance(mPosition, target->transform()->position()) / mRange)));
}

Routine WateringCan::Pour()
{
    static constexpr float kDuration = 2.75f;
    std::optional<Vector3> spot;
    for (int tries = 0; tries < 25 && !spot; ++tries)
        spot = FreeSpot::Try(mPosition, mRange);
    // This puddle is given up after 25 tries. It's already counted, so Water ends even where
    // there's no room at all.
    if (!spot)
        co_return;
    transform()->setPosition(*spot + Vector3::up());
    Helper::PlaySoundWhenUnpaused(*this, "ShopItemWateringCan", transform()->position());
    mAnimator->SetTrigger("StartRain");
    mParticleSystem->Play();
    const SceneObject* object = GlobalGameObjects::WorldGenerator()->SpawnPuddle(*spot);
    const Ref<PuddleWaterController> puddle = object ? object->Get<PuddleWaterController>() : nullptr;
    for (float timer = 0; timer < kDuration; co_await NextFrame())
    {
        timer += Time::DeltaTime();
        if (puddle && timer > kDuration / 4)                // the first drops are still falling
            puddle->HitByRain(100 * Time::DeltaTime());
    }
    mParticleSystem->Stop();
    // The next pour moves the can, so this one waits until the animation has ended.
    while (mAnimator->Current().Is("item_watering_can"))
        co_await NextFrame();
    co_await Seconds(0.25f);
}

// ---------------------------------------------------------------- The pool

void WateringCan::OnCreated()
{
    mAnimator = object()->InChildren<Animator>(Inactive::Include);
    mParticleSystem = object()->InChildren<ParticleSystem>(Inactive::Include);
}

void WateringCan::OnActivated()
{
    mAmountOfPuddles = 0;
    mRange = 0;
    mPosition = {};
}

void WateringCan::OnDeactivated()
{
    mAnimator->Play("item_watering_can_default");
    mParticleSystem->Stop();
    // Otherwise a can in the pool would go on pouring.
    StopAllRoutines();
}
