#include "Scripts/Shop/ShopHud/ItemDescriptionManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Shop/ShopHud/ItemDescription.h"

const ComponentClass<ItemDescriptionManager> ItemDescriptionManager::registered = ComponentClass<ItemDescriptionManager>("ItemDescriptionManager");

void ItemDescriptionManager::OnDisplay(ItemDescription* description)
{
    RemoveItemDescriptions();
    mShownDescriptions.push_back(description);
}

void ItemDescriptionManager::RemoveItemDescriptions()
{
    for (const Ref<ItemDescription>& description : std::exchange(mShownDescriptions, {}))
        if (description)
            description->Remove();
}
