/*
 * Registers the mark for objects of one environment, with SaveGameObjectPool as its direct base.
 */
#include "Scripts/SaveGame/SaveGameObjectPoolSpecific.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SaveGameObjectPoolSpecific> SaveGameObjectPoolSpecific::registered = ComponentClass<SaveGameObjectPoolSpecific>("SaveGameObjectPoolSpecific")
    .Base<SaveGameObjectPool>();
