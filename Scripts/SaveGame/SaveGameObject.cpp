/*
 * Registers the common base of the save marks and sets up the names of its SaveType members.
 */
#include "Scripts/SaveGame/SaveGameObject.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SaveGameObject> SaveGameObject::registered = ComponentClass<SaveGameObject>("SaveGameObject");

static const EnumNames<SaveGameObject::SaveType> names(SaveGameObject::SaveTypeMembers);
