// SaveGameObjectManager.h
// A manager of the game: a direct child of the GlobalManager's object, known by its name.
#pragma once

#include "Scripts/SaveGame/SaveGameObject.h"

class SaveGameObjectManager final : public SaveGameObject
{
public:
    SaveType GetObjectType() const override { return SaveType::kManagerObject; }

private:
    static const ComponentClass<SaveGameObjectManager> registered;
};
