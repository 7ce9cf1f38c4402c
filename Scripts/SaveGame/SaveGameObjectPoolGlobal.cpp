/*
 * Registers this mark below SaveGameObjectPool, and so only indirectly below SaveGameObject.
 */
#include "Scripts/SaveGame/SaveGameObjectPoolGlobal.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SaveGameObjectPoolGlobal> SaveGameObjectPoolGlobal::registered = ComponentClass<SaveGameObjectPoolGlobal>("SaveGameObjectPoolGlobal")
    .Base<SaveGameObjectPool>();
