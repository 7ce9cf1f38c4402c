/*
 * On creation, adds a SaveGameObjectManager to each direct child that has an
 * ISavegameSerializeable component.
 */
#include "Scripts/General/GlobalManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/SaveGame/SaveGameObjectManager.h"

const ComponentClass<GlobalManager> GlobalManager::registered = ComponentClass<GlobalManager>("GlobalManager");

void GlobalManager::Created()
{
    // Only direct children are visited; a manager placed deeper in the tree is passed over.
    for (int i = 0; i < object()->childCount(); ++i)
        if (SceneObject* child = object()->Child(i); child->Get<ISavegameSerializeable>())
            child->Add<SaveGameObjectManager>();
}
