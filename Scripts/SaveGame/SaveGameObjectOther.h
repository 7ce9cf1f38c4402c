// SaveGameObjectOther.h
// An object that designers put into a scene, known by its name.
#pragma once

#include "Scripts/SaveGame/SaveGameObject.h"

class SaveGameObjectOther final : public SaveGameObject
{
public:
    SaveType GetObjectType() const override { return SaveType::kOther; }
    std::string GetObjectIdentifier() const override { return name(); }
    bool SafeObject() const override { return true; }

private:
    static const ComponentClass<SaveGameObjectOther> registered;
};
