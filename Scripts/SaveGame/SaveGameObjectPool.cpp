/*
 * Registers the pool's mark, builds its identifier from type and variation, and finds a marked
 * object by its id.
 */
#include "Scripts/SaveGame/SaveGameObjectPool.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Scenes.h"

const ComponentClass<SaveGameObjectPool> SaveGameObjectPool::registered = ComponentClass<SaveGameObjectPool>("SaveGameObjectPool")
    .Base<SaveGameObject>();

std::string SaveGameObjectPool::GetObjectIdentifier() const
{
    return NameOf(type) + ";" + std::to_string(variation);
}

SceneObject* SaveGameObjectPool::GetGameObjectByUniqueId(int64_t id)
{
    // Looks through the marks one by one. Asking for -1 finds nothing, even though unnumbered
    // marks hold that value.
    for (SaveGameObjectPool* mark : Scenes::All<SaveGameObjectPool>())
        if (mark->hasUniqueId() && mark->uniqueId == id)
            return mark->object();
    return nullptr;
}
