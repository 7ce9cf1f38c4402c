/*
 * Picks and shows one look of a prop, with mIndex as the single choice for both the whole and the
 * broken objects. OnActivated chooses a rare look for items, the player can step on from there,
 * and OnLoad applies what the save holds. Changing mIndex alone shows nothing; ShowOnlyCurrent has
 * to follow.
 */
#include "Scripts/Items/RandomizableObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Scripts/Items/Item.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"

#include <algorithm>

const ComponentClass<RandomizableObject> RandomizableObject::registered = ComponentClass<RandomizableObject>("RandomizableObject")
    .Interface<IPoolable>()
    .Interface<ISavegameSerializeable>()
    .Field("objects", &RandomizableObject::objects)
    .Field("brokenObjects", &RandomizableObject::brokenObjects)
    .Saved("startIndex", &RandomizableObject::startIndex, &RandomizableObject::setStartIndex, SaveKind::kDefaultSaveGameValue)
    .Saved("currentIndex", &RandomizableObject::GetIndex, &RandomizableObject::setIndex);

void RandomizableObject::setIndex(int index)
{
    // An index outside the list leaves mIndex as it was. OnLoad counts on this when mStartIndex is
    // -1.
    if (index >= 0 && static_cast<size_t>(index) < objects.size())
        mIndex = index;
}

void RandomizableObject::ActivateNextObject()
{
    // With three looks, index 2 leads to 3 % 3 = 0. The test for an empty list also prevents a
    // division by zero.
    if (!objects.empty())
        ActivateObjectByIndex((mIndex + 1) % static_cast<int>(objects.size()));
}

void RandomizableObject::ActivateObjectByIndex(int index)
{
    setIndex(index);
    ShowOnlyCurrent();
}

void RandomizableObject::ShowOnlyCurrent()
{
    // The lists share the index, so a broken object belongs to the look at the same place. They
    // may differ in length, and empty slots are skipped.
    for (const auto* looks : { &objects, &brokenObjects })
        for (size_t i = 0; i < looks->size(); ++i)
            if (SceneObject* look = (*looks)[i])
                look->setActive(static_cast<int>(i) == mIndex);
}

void RandomizableObject::OnActivated()
{
    // RareIndex needs at least one look, as it reads the smallest element of a list of that size.
    if (Get<Item>() && !objects.empty())
        mIndex = RareIndex();
    ShowOnlyCurrent();
}

// Any of those that are seen least often among the others of its kind.
int RandomizableObject::RareIndex() const
{
    const auto* mark = Get<SaveGameObjectPool>();
    std::vector<int> seen(objects.size());
    // Without a mark the kind is unknown; the counts all stay 0 and each look is equally likely.
    if (mark)
        for (const SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(mark->type))
            if (const auto* other = object->Get<RandomizableObject>(); other && other != this && static_cast<size_t>(other->mIndex) < seen.size())
                ++seen[static_cast<size_t>(other->mIndex)];
    // Counts of 2, 0, 0, 1 give least = 0 and rare = 1, 2, and one of those two is drawn.
    const int least = *std::min_element(seen.begin(), seen.end());
    std::vector<int> rare;
    for (size_t i = 0; i < seen.size(); ++i)
        if (seen[i] == least)
            rare.push_back(static_cast<int>(i));
    return rare[static_cast<size_t>(Random::Int(0, static_cast<int>(rare.size())))];
}

void RandomizableObject::OnLoad(const AttributeKinds&)
{
    // The start index overrides the loaded one a single time, since the exchange sets it back to
    // -1.
    setIndex(std::exchange(mStartIndex, -1));
    ShowOnlyCurrent();
}
