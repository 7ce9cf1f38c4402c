/*
 * Heals the whole flock, whichever sheep was the target. UseItem only plays the sound and starts a
 * routine, which raises a goblet in front of the camera, heals each sheep when the rise is over,
 * and lets them react one after another. The routine runs on over many frames, so it holds the
 * sheep and the goblet by Ref and tests them again before late use.
 */
#include "Scripts/Shop/ShopItems/ItemGoblet.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateHappyStarGain.h"
#include "Scripts/Sheep/States/StateLookIntoCamera.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/Tween/TweenValueMove.h"

#include <algorithm>

const ComponentClass<ItemGoblet> ItemGoblet::registered = ComponentClass<ItemGoblet>("ItemGoblet").Base<ShopItemSheep>();

void ItemGoblet::OnRefresh()
{
    // Replaces the whole price list, so a price from the template doesn't last. Five sheep make 7
    // gems.
    itemPrice = { { Resource::Gem, GlobalGameObjects::FlockManager()->GetSheepCount() + 2 } };
    OnPriceChanged();
}

void ItemGoblet::UseItem(InputHandler&)
{
    Sound::Play("ShopItemGobletOfHealth");
    StartRoutine(Use());
}

Routine ItemGoblet::Use()
{
    static constexpr float kEnd = 6.5f;
    ObjectPool& pool = ObjectPool::GetInstance();
    const Vector3 start(Camera::Game()->transform()->position().x, mStartHeight, 1);
    const Ref<SceneObject> goblet = pool.GetObject(ObjectPool::ObjectType::kParticleGoblet, 0, false, false, start);
    // Without a goblet from the pool only the picture is missing; the healing below goes on.
    if (goblet)
        goblet->Add<TweenComponent>()->RunInternally({ std::make_shared<TweenValueMove>(
            goblet->transform(), start, Vector3(start.x, mEndHeight, start.z), mDuration, Tween::TweenType::kTweenSineOut) });

    struct Waiting
    {
        Ref<FlockSheep> sheep;
        float delay;
    };
    float timer = Time::DeltaTime();
    for (; timer <= mDuration; timer += Time::DeltaTime())
        co_await NextFrame();
    std::vector<Waiting> reactions;
    // A copy, so the loop doesn't depend on the manager's list staying the same while sheep are
    // healed.
    const std::vector<Ref<FlockSheep>> flock = GlobalGameObjects::FlockManager()->mSheeps;
    for (const Ref<FlockSheep>& sheep : flock)
    {
        Heal(*sheep);
        // Spreads the reactions out: two sheep react within half a second, four or more within one
        // second.
        reactions.push_back({ sheep, Random::Float(0, std::min(0.25f * static_cast<float>(flock.size()), 1.0f)) });
    }
    // The timer runs on from the rise, so kEnd counts from the start of the use and the goblet
    // stays for about six more seconds.
    for (; timer < kEnd; timer += Time::DeltaTime())
    {
        co_await NextFrame();
        // A sheep that has gone or been parked while it waited is dropped without a reaction.
        std::erase_if(reactions, [](Waiting& waiting) {
            waiting.delay -= Time::DeltaTime();
            if (waiting.delay <= 0 && waiting.sheep && !waiting.sheep->object()->isParked())
                React(*waiting.sheep);
            return waiting.delay <= 0;
        });
    }
    if (goblet)
        pool.PoolObject(goblet, ObjectPool::ObjectType::kParticleGoblet, 0, false);
}

// Lifts each value to its default but never lowers one: with a default of 50, 30 becomes 50 and 80
// stays. Mood gains 10 and ends at 10 or more, so -30 becomes 10 and 25 becomes 35.
void ItemGoblet::Heal(FlockSheep& sheep)
{
    for (SheepValue* value : { static_cast<SheepValue*>(&sheep.food), static_cast<SheepValue*>(&sheep.water), static_cast<SheepValue*>(&sheep.heat),
             static_cast<SheepValue*>(&sheep.poison), static_cast<SheepValue*>(&sheep.health), static_cast<SheepValue*>(&sheep.energy),
             static_cast<SheepValue*>(&sheep.playValue) })
        value->setValue(std::max(value->value(), value->defaultValue));
    sheep.mood = std::max(sheep.mood + 10, 10.0f);
    SceneObject* sparks = ObjectPool::GetInstance().GetObject(ObjectPool::ObjectType::kSheepGobletParticle, 0, false, false,
        sheep.transform()->position() + Vector3::up());
    if (!sparks)
        return;
    sparks->SetParent(sheep.object());
    // The sparks hang on the sheep only for show and are marked to stay out of the saved game.
    sparks->Get<SaveGameObjectPool>()->save = false;
    if (auto* particles = sparks->InChildren<ParticleSystem>())
        particles->Play();
}

void ItemGoblet::React(const FlockSheep& sheep)
{
    const auto* machine = sheep.Get<SheepStateMachine>();
    // A sheep already in one of the two states that this method starts isn't interrupted.
    if (machine->Is<StateHappyStarGain>() || machine->Is<StateLookIntoCamera>())
        return;
    // About one in three of the sheep that can give a star does so; the others look into the
    // camera.
    const bool givesStar = sheep.CanSpawnHappyStar() && Random::Chance(0.33f);
    sheep.Get<PlanController>()->InterruptPlan(givesStar ? ClassInfo::Of<StateHappyStarGain>() : ClassInfo::Of<StateLookIntoCamera>());
}
