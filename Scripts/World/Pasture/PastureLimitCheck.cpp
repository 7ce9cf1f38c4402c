#include "Scripts/World/Pasture/PastureLimitCheck.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"

const ComponentClass<PastureLimitCheck> PastureLimitCheck::registered = ComponentClass<PastureLimitCheck>("PastureLimitCheck");

void PastureLimitCheck::CheckInsideLimits()
{
    if (const auto* mark = Get<SaveGameObjectPool>())
        ObjectPool::GetInstance().AddObjectToObjectsInPasture(object(), mark->type);
}
