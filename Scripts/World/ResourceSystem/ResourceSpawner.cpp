/*
 * Ties the harvest of petals and wood to the lessons about them, on top of what ItemSpawner does.
 * Before a harvest is allowed, the item type and the lesson's state decide whether the base may go
 * ahead. After a harvest the lesson that belongs to the item type is finished, with a checkmark
 * placed relative to this object.
 */
#include "Scripts/World/ResourceSystem/ResourceSpawner.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class TutorialIncreasePasture;
class TutorialPickFlowers;
class TutorialWood;

const ComponentClass<ResourceSpawner> ResourceSpawner::registered = ComponentClass<ResourceSpawner>("ResourceSpawner").Base<ItemSpawner>();

void ResourceSpawner::AllowResourceHarvest()
{
    using enum Tutorial::TutorialState;
    const auto lesson = TutorialSystem::GetTutorialState<TutorialPickFlowers>();
    // Returning here skips the base call, so petals stay locked while their lesson is available or
    // highlighted; in its other states they pass.
    if (itemType == ObjectPool::ObjectType::kDefaultResourcePetal && (lesson == kStateAvailable || lesson == kStateHighlight))
        return;                                         // the lesson comes first
    ItemSpawner::AllowResourceHarvest();
    // Earlier it would begin its lesson, and those after it, out of turn. A nearer tree may glitter already.
    if (itemType == ObjectPool::ObjectType::kDefaultResourceWood && TutorialSystem::IsTutorialFinished<TutorialIncreasePasture>())
        TutorialSystem::ShowTutorial<TutorialWood>();
}

void ResourceSpawner::OnResourceHarvested()
{
    // The base handles the harvest before the lesson is finished.
    ItemSpawner::OnResourceHarvested();
    const Vector3 checkmark = transform()->position() + Checkmark::OFFSET_PLANT;
    if (itemType == ObjectPool::ObjectType::kDefaultResourcePetal)
        TutorialSystem::FinishTutorial<TutorialPickFlowers>(0, false, checkmark);
    if (itemType == ObjectPool::ObjectType::kDefaultResourceWood)
        TutorialSystem::FinishTutorial<TutorialWood>(0, false, checkmark);
}
