/*
 * Registers the managers' mark by its name, with SaveGameObject as its base.
 */
#include "Scripts/SaveGame/SaveGameObjectManager.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SaveGameObjectManager> SaveGameObjectManager::registered = ComponentClass<SaveGameObjectManager>("SaveGameObjectManager")
    .Base<SaveGameObject>();
