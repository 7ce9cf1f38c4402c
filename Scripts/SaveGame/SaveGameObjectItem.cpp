/*
 * Registers the shop items' mark by its name, as a kind of SaveGameObject.
 */
#include "Scripts/SaveGame/SaveGameObjectItem.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SaveGameObjectItem> SaveGameObjectItem::registered = ComponentClass<SaveGameObjectItem>("SaveGameObjectItem")
    .Base<SaveGameObject>();
