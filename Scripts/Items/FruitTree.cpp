/*
 * Ripens the fruits of a tree and throws down a piece when it is tapped. Update ripens one fruit
 * at a time and swings the ripe ones; a tap picks a ripe one at random, and ThrowFruit harvests
 * it, spawns the item from the pool and sends it to the front. Whatever changes the fruits' states
 * calls FruitsChanged afterwards, which adjusts the input priority and the ItemSpawner. A save
 * holds the harvest counts but not the growing time.
 */
#include "Scripts/Items/FruitTree.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Items/Collectables/JumpOutOfEmitter.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/WorldConstraints.h"

class ChallengePickApples;

const ComponentClass<FruitTree> FruitTree::registered = ComponentClass<FruitTree>("FruitTree")
    .Interface<IActivatableOnTap>()
    .Interface<IPoolable>()
    .Interface<ISavegameSerializeable>()
    .Field("fruits", &FruitTree::fruits)
    .Field("timeToGrowFruit", &FruitTree::timeToGrowFruit)
    .Field("poolType", &FruitTree::poolType)
    .Field("regrowFruit", &FruitTree::regrowFruit)
    .Field("randomSpawnForceMin", &FruitTree::randomSpawnForceMin)
    .Field("randomSpawnForceMax", &FruitTree::randomSpawnForceMax)
    .Field("maxRotationWhenGrown", &FruitTree::maxRotationWhenGrown)
    .Saved("fruitHarvests", &FruitTree::fruitHarvests, &FruitTree::setFruitHarvests);

using enum Fruit::FruitState;

void FruitTree::Start()
{
    if (auto* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
}

// Undoes Start, so that the tap module doesn't keep a tree that is gone.
void FruitTree::Destroyed()
{
    if (auto* taps = Get<ActivateOnTap>())
        taps->UnregisterActivatable(this);
}

// ---------------------------------------------------------------- The fruits

std::vector<int> FruitTree::fruitHarvests() const
{
    std::vector<int> harvests;
    for (const Fruit& fruit : fruits)
        harvests.push_back(fruit.GetNumHarvests());
    return harvests;
}

void FruitTree::setFruitHarvests(const std::vector<int>& harvests)
{
    // Goes by the fruits, not the saved list: with three fruits and two saved counts the third
    // starts unripe, and surplus counts are ignored.
    for (size_t i = 0; i < fruits.size(); ++i)
        fruits[i].Init(i < harvests.size() ? harvests[i] : -1);
    FruitsChanged();
}

std::vector<int> FruitTree::GetFruitsWithState(Fruit::FruitState state) const
{
    std::vector<int> found;
    for (size_t i = 0; i < fruits.size(); ++i)
        if (fruits[i].GetState() == state)
            found.push_back(static_cast<int>(i));
    return found;
}

void FruitTree::FruitsChanged()
{
    const bool hasRipe = !GetFruitsWithState(kGrown).empty();
    if (auto* handler = Get<InputHandler>())
        handler->SetPriority(hasRipe ? InputHandler::PRIORITY_INGAME_RESOURCES : InputHandler::PRIORITY_INGAME_PROPS);
    // The spawner runs only when each fruit is picked, or there are none. With regrowFruit a
    // picked fruit is unripe again at once, so the spawner stays paused.
    if (auto* wood = Get<ItemSpawner>())
        wood->paused = hasRipe || !GetFruitsWithState(kGrowing).empty();
}

void FruitTree::Update()
{
    const std::vector<int> unripe = GetFruitsWithState(kGrowing);
    // The timer only moves while something is unripe, because the first condition is tested first.
    // Each round ripens one fruit: three unripe ones at 60 seconds each take about 180.
    if (!unripe.empty() && (mTimer += Time::DeltaTime()) >= timeToGrowFruit)
    {
        mTimer = 0;
        fruits[static_cast<size_t>(Random::Pick(unripe))].Grow();
        FruitsChanged();
    }
    for (Fruit& fruit : fruits)
        if (fruit.GetState() == kGrown)
            fruit.Wiggle(Time::DeltaTime(), maxRotationWhenGrown);
}

void FruitTree::GrowAll()
{
    // The list of indices is made before the loop, so ripening a fruit doesn't disturb the walk
    // through it.
    for (const int index : GetFruitsWithState(kGrowing))
        fruits[static_cast<size_t>(index)].Grow();
    FruitsChanged();
}

// ---------------------------------------------------------------- A tap

bool FruitTree::OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod)
{
    const auto* wear = Get<DecayHandler>();
    const std::vector<int> ripe = GetFruitsWithState(kGrown);
    // A tap that just cleaned up, or a tree that is worn out, gives nothing; the fruit stays on
    // it.
    if (!justCleanUp && !ripe.empty() && !(wear && wear->isDecayed()))
        ThrowFruit(Random::Pick(ripe));
    return false;
}

void FruitTree::ThrowFruit(int index)
{
    Fruit& fruit = fruits[static_cast<size_t>(index)];
    // Worked out before Harvest, which raises the count or sets it back to -1; afterwards the
    // throw would use the wrong slice of the range.
    const Vector3 force = GetForce(fruit, fruit.GetNumHarvests());
    fruit.Harvest(regrowFruit);
    FruitsChanged();

    SceneObject* thrown = ObjectPool::Spawn(poolType, fruit.position());
    if (!thrown)
        return;
    // A pooled object may come with another scale from its last use.
    thrown->transform()->setLocalScale(Vector3::one());
    if (auto* physics = thrown->Get<PhysicObject>())
    {
        physics->PassThrough(*object());
        physics->AddForce(force);
    }
    else
        thrown->GetOrAdd<JumpOutOfEmitter>()->OnActivated();
    // Food from the pool may have been partly eaten before, so it is filled up again.
    if (auto* food = thrown->Get<Consumable>())
        food->setConsumeValue(food->maxConsumeValue);
    if (poolType == ObjectPool::ObjectType::kFruitApple)
        ChallengeController::OnChallengeProgress<ChallengePickApples>(transform()->position() + Vector3::up());
}

// What comes from one fruit flies to different sides; all of it to the front, where sheep reach it.
Vector3 FruitTree::GetForce(const Fruit& fruit, int harvestsBefore) const
{
    // Splits the sideways range into one slice per harvest. From -3 to 3 with maxAmount 3 each
    // slice is 2 wide: the first harvest gets -3 to -1, the second -1 to 1, the third 1 to 3.
    const float width = (randomSpawnForceMax.x - randomSpawnForceMin.x) / static_cast<float>(fruit.maxAmount);
    const float left = randomSpawnForceMin.x + width * static_cast<float>(harvestsBefore);
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    // The distance to the front edge of the world; worldMin.y is compared with z here. Without
    // WorldConstraints it is 3, which picks the random push below.
    const float room = world ? transform()->position().z - world->worldMin.y : 3;
    // Near the edge the push is weaker, so that less of it goes past the front: -1.5 with no room
    // and close to -2 just below 3, where the random range begins.
    const float toTheFront = room < 3 ? -1.5f - room / 6 : Random::Float(-3.5f, -2);
    // The fruit's sideways distance from the trunk is added, so one hanging on the right tends to
    // fly further right.
    return { Random::Float(left, left + width) + fruit.position().x - transform()->position().x,
        Random::Float(randomSpawnForceMin.y, randomSpawnForceMax.y), Random::Float(randomSpawnForceMin.z, randomSpawnForceMax.z) + toTheFront };
}
