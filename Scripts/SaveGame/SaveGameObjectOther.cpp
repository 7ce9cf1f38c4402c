/*
 * Registers the mark of objects placed by designers, with SaveGameObject as its base.
 */
#include "Scripts/SaveGame/SaveGameObjectOther.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SaveGameObjectOther> SaveGameObjectOther::registered = ComponentClass<SaveGameObjectOther>("SaveGameObjectOther")
    .Base<SaveGameObject>();
