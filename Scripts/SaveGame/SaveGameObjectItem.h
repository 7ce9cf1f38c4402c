// SaveGameObjectItem.h
// An item of the shop: a direct child of the ShopItemHolder's object, known by its name.
#pragma once

#include "Scripts/SaveGame/SaveGameObject.h"

class SaveGameObjectItem final : public SaveGameObject
{
public:
    SaveType GetObjectType() const override { return SaveType::kItemObject; }
    std::string GetObjectIdentifier() const override { return name(); }
    bool SafeObject() const override { return true; }

private:
    static const ComponentClass<SaveGameObjectItem> registered;
};
