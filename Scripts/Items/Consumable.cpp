/*
 * Keeps the amount of something edible and passes its effects on to the sheep that eats it.
 * Consume, DeleteIfBelowMinimumValue and OnDeactivated change the amount through setConsumeValue,
 * which clamps it, has it redrawn and, when it has sunk, calls CheckDie. At 0 CheckDie leads on to
 * Remove. The searches share FindNearest and differ only in the value they ask for, and
 * OnDeactivated fills the amount up again for the next use.
 */
#include "Scripts/Items/Consumable.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/Items/Die.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

#include <algorithm>
#include <charconv>

class ChallengeEatHerbs;
class TutorialPoison;

const ComponentClass<Consumable> Consumable::registered = ComponentClass<Consumable>("Consumable")
    .Base<Item>()
    .Interface<IPoolable>()
    .Interface<ISavegameSerializeable>()
    .Field("maxConsumeValue", &Consumable::maxConsumeValue)
    .Field("consumeValue", &Consumable::_consumeValue)
    .Field("foodFactor", &Consumable::foodFactor)
    .Field("waterFactor", &Consumable::waterFactor)
    .Field("loveFactor", &Consumable::loveFactor)
    .Field("poisonFactor", &Consumable::poisonFactor)
    .Field("healthFactor", &Consumable::healthFactor)
    .Field("moodFactor", &Consumable::moodFactor)
    .SavedField("ForceInvestigate", &Consumable::forceInvestigate)
    .Saved("consumeValue", &Consumable::consumeValue, &Consumable::setConsumeValue)
    .SavedField("FoodFactor", &Consumable::foodFactor)
    .SavedField("PoisonFactor", &Consumable::poisonFactor)
    .SavedField("HealthFactor", &Consumable::healthFactor)
    .SavedField("MoodFactor", &Consumable::moodFactor)
    .SavedField("WaterFactor", &Consumable::waterFactor)
    .SavedField("LoveFactor", &Consumable::loveFactor)
    .Saved("Position", &Consumable::Position, &Consumable::SetPosition);

Vector3 Consumable::Position() const { return transform()->position(); }
void Consumable::SetPosition(Vector3 position) { transform()->setPosition(position); }

// ---------------------------------------------------------------- How much there is

void Consumable::setConsumeValue(float value)
{
    const float before = _consumeValue;
    _consumeValue = Clamp(value, 0.f, maxConsumeValue);
    // While disabled it only stores the number and is neither removed nor redrawn. OnLoad calls
    // CheckDie on its own, so a loaded amount of 0 still leads to the removal.
    if (!enabled())
        return;
    // Only a falling amount can use it up; filling it up or setting the same value skips the
    // check.
    if (_consumeValue < before)
        CheckDie();
    UpdateVisual();
}

void Consumable::Consume(FlockSheep* sheep, float value)
{
    const float before = _consumeValue;
    // The sheep's factor scales the bite; without a sheep the value is taken as it is, and nobody
    // gets the effects.
    setConsumeValue(before + (sheep ? sheep->animationConsumeFactor * value : value));
    if (!sheep)
        return;

    // Measured after the clamp, so a sheep gets no more than there was: with 0.2 left, a bite of
    // -0.5 counts as 0.2.
    const float eaten = before - _consumeValue;
    sheep->water += eaten * waterFactor;
    sheep->food += eaten * foodFactor;
    // Wool grows by a quarter of what food and water bring together. With 0.4 eaten, a foodFactor
    // of 1 and a waterFactor of 0.2, that is 0.4 * 1.2 * 0.25 = 0.12.
    sheep->wool += eaten * (waterFactor + foodFactor) * 0.25f;
    sheep->health += eaten * healthFactor;
    sheep->mood += eaten * moodFactor;
    // Love and poison are subtracted, unlike the values above: a positive factor lowers them in
    // the sheep, a negative one raises them.
    sheep->love -= eaten * loveFactor;
    sheep->poison -= eaten * poisonFactor;
}

void Consumable::DeleteIfBelowMinimumValue()
{
    // With a maximum of 2 the limit is 0.8: a rest of 0.7 becomes 0 and is removed, while 0.9
    // stays and is only redrawn.
    setConsumeValue(_consumeValue < maxConsumeValue * MIN_PERCENTAGE_WHEN_CONSUMED ? 0 : _consumeValue);
}

void Consumable::CheckDie()
{
    // One that is already leaving stops here, so a further call can't start the removal or count
    // the herb again.
    if (_consumeValue > 0 || Die::IsLeaving(*object()))
        return;
    // Counted here and not in Remove, so a herb taken away by a direct call to Remove makes no
    // progress in the challenge.
    if (poolType == ObjectPool::ObjectType::kConsumableHerb)
        ChallengeController::OnChallengeProgress<ChallengeEatHerbs>(Position() + Vector3::up());
    Remove();
}

void Consumable::Remove()
{
    // A puddle goes by way of its own mesh; the save mark, Die and the new herb below don't
    // concern it.
    if (auto* puddle = Get<PuddleMeshGenerator>())
        return puddle->Shrink();
    // Cleared before Die is added, so that it no longer counts as something to save while it
    // leaves.
    if (auto* mark = Get<SaveGameObjectPool>())
        mark->save = false;
    object()->Add<Die>();

    // A player who learns about poison needs a herb as the cure.
    ConsumablesSpawnManager* plants = GlobalGameObjects::ConsumablesSpawnManager();
    if (plants && poolType == ObjectPool::ObjectType::kConsumableHerb
        && TutorialSystem::GetTutorialState<TutorialPoison>() == Tutorial::TutorialState::kStateActive)
        plants->SpawnAtRandomPosition(plants->herbs, 1, nullptr, false);
}

void Consumable::OnDeactivated()
{
    setConsumeValue(maxConsumeValue);
    forceInvestigate = false;
    TutorialSystem::OnObjectRemoved(object());
}

// ---------------------------------------------------------------- Searches

Vector2 Consumable::GetOffset(bool isBaby) const { return { isBaby ? 0.325f : 0.65f, 0.1f }; }

std::vector<TargetedItem<Consumable>> Consumable::FindNearest(float radius, Vector3 startingPoint, const IItemUser* itemUser,
    float (Consumable::*value)() const)
{
    static const uint32_t items = Layers::Mask({ "Items" });
    std::vector<TargetedItem<Consumable>> found = Find<Consumable>(radius, startingPoint, itemUser, items);
    // Drops what is empty and what has a factor of 0 or less for the wanted value: a plant with a
    // waterFactor of 0 doesn't turn up in FindWater.
    std::erase_if(found, [&](const auto& item) { return (item.targetObject.get()->*value)() <= 0; });
    // Squared distances give the same order as real ones and save the root. Items equally far away
    // keep the order in which Find returned them.
    const auto distance = [&](const auto& item) { return (item.targetObject->Position() - startingPoint).sqrMagnitude(); };
    std::stable_sort(found.begin(), found.end(), [&](const auto& a, const auto& b) { return distance(a) < distance(b); });
    return found;
}

std::vector<TargetedItem<Consumable>> Consumable::FindFood(float radius, Vector3 startingPoint, const IItemUser* itemUser)
{
    return FindNearest(radius, startingPoint, itemUser, &Consumable::foodValue);
}

std::vector<TargetedItem<Consumable>> Consumable::FindWater(float radius, Vector3 startingPoint, const IItemUser* itemUser)
{
    return FindNearest(radius, startingPoint, itemUser, &Consumable::waterValue);
}

void Consumable::GetObjectTypeAndVariationFromConsumableType(const std::string& name, ObjectPool::ObjectType& type, int& variation)
{
    static const std::pair<const char*, ObjectPool::ObjectType> kinds[] = {
        { "flower", ObjectPool::ObjectType::kConsumableFlower },
        { "mushroom", ObjectPool::ObjectType::kConsumableMushroom },
        { "clover", ObjectPool::ObjectType::kConsumableClover },
        { "puddle", ObjectPool::ObjectType::kPuddlePuddle },
        { "grass", ObjectPool::ObjectType::kConsumableGrass },
        { "herb", ObjectPool::ObjectType::kConsumableHerb },
    };
    const std::string lower = Text::Lower(name);
    // Looks for the word anywhere in the name, in small letters, so "Grass_02" matches "grass". If
    // a name holds several of the words, the first in the table wins.
    const auto* kind = std::find_if(std::begin(kinds), std::end(kinds), [&](const auto& entry) { return lower.find(entry.first) != std::string::npos; });
    if (kind == std::end(kinds))
        return;
    type = kind->second;

    const size_t digits = name.find_first_of("0123456789");
    int number = 0;
    // Names count from 1 and variations from 0: "Grass_02" reads 2 and gives 1. Without digits, or
    // with a number too large for an int, the variation stays as it was although the type is
    // already set.
    if (digits != std::string::npos && std::from_chars(name.data() + digits, name.data() + name.size(), number).ec == std::errc())
        variation = number - 1;
}
