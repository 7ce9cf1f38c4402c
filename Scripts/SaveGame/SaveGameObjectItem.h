// SaveGameObjectItem.h
// An item of the shop: a direct child of the ShopItemHolder's object, known by its name.
#pragma once

#include "Scripts/SaveGame/SaveGameObject.h"

class SaveGameObjectItem final : public SaveGameObject
{
public:
    SaveType GetObjectType() const override { return SaveType::kItemObject; }

private:
    static const ComponentClass<SaveGameObjectItem> registered;
};
