// ShopInHand.h
// Uses what the shop sells without opening it. Each item is unlocked first, and paid.
#pragma once

#include "Engine/Core/EnumNames.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Shop/ShopItems/ItemPlaceable.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/LivingPasture.h"

// Applies shop items straight to a sheep or a spot and reads the purse before and after. Use and
// PutDown both go through Item, which unlocks the item first, so a test needn't earn it. Unlocking
// isn't paying: call FillPurse beforehand if the price has to be met.
struct ShopInHand
{
    static ShopItemHolder& Shop() { return *GlobalGameObjects::ShopItemHolder(); }
    static ShopItem& Item(ItemEnum item)
    {
        Shop().GetItem(item)->Unlock(false);
        return *Shop().GetItem(item);
    }
    static void Use(ItemEnum item, const FlockSheep& sheep) { Item(item).ActivateItem(sheep.GetInputHandler(), false); }
    // As the placement does it, with something else in the player's hand.
    static void PutDown(ItemEnum item, Vector3 spot, const ShopItem::Action& accepted = {}, const ShopItem::Action& declined = {})
    {
        SceneObject* preview = SceneObject::Create("Preview");
        preview->transform()->setPosition(spot);
        // An empty object with an input handler stands in for the dragged item and marks the spot
        // during the call. The cast is unchecked, so the item must really be an ItemPlaceable.
        static_cast<ItemPlaceable&>(Item(item)).ActivateItem(preview->Add<ModularInputHandler>(), accepted, declined);
        Destroy(preview);
    }

    static int Held(Resource resource) { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource); }
    // Adds up unlike things, which is enough to tell whether something was paid.
    static int Worth() { return Held(Resource::HappyStars) + Held(Resource::Wool) + Held(Resource::Wood) + Held(Resource::Petal) + Held(Resource::Gem); }
    static void FillPurse()
    {
        for (const Resource resource : MembersOf<Resource>())
            GlobalGameObjects::ResourceManager()->AddResource(resource, 100, false);
    }
};
