/*
 * Keeps a list of the descriptions announced through OnDisplay and clears it before each new
 * entry, so at most one remains. The two shop events that Start subscribes to clear it as well.
 */
#include "Scripts/Shop/ShopHud/ItemDescriptionManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Shop/ShopHud/ItemDescription.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"

const ComponentClass<ItemDescriptionManager> ItemDescriptionManager::registered = ComponentClass<ItemDescriptionManager>("ItemDescriptionManager");

void ItemDescriptionManager::Start()
{
    auto* shop = Get<ShopHud>();
    shop->shopMoved.Add(this, &ItemDescriptionManager::RemoveItemDescriptions);
    shop->shopOpenStateChangedCallback.Add(this, &ItemDescriptionManager::RemoveItemDescriptions);
}

void ItemDescriptionManager::OnDisplay(ItemDescription* description)
{
    RemoveItemDescriptions();
    mShownDescriptions.push_back(description);
}

void ItemDescriptionManager::RemoveItemDescriptions()
{
    // The list is emptied before the first Remove runs, so a call that leads back here finds
    // nothing left.
    for (const Ref<ItemDescription>& description : std::exchange(mShownDescriptions, {}))
        if (description)
            description->Remove();
}
