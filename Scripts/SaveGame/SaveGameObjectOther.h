// SaveGameObjectOther.h
// An object that designers put into a scene, known by its name.
#pragma once

#include "Scripts/SaveGame/SaveGameObject.h"

class SaveGameObjectOther final : public SaveGameObject
{
public:
    SaveType GetObjectType() const override { return SaveType::kOther; }

private:
    static const ComponentClass<SaveGameObjectOther> registered;
};
