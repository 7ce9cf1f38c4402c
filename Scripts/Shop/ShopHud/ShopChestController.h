// ShopChestController.h
// The chest at the edge of the screen: opens and closes the shop, and counts the new items that the player has not
// looked at yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Shop/ShopItem.h"

class ShopChestController : public Behaviour, public IActivatableOnTap
{
public:
    void Init();

    void AddUnlockToCategory(ShopItem::ShopItemCategory category);
    void RemoveUnlockFromCategory(ShopItem::ShopItemCategory category);
    void OnUnlockedEnvironmentSeen();
    int GetAmountOfUnseenItems() const { return mAmountOfUnseenItems; }

    float GetWidthOfItemArea();
    Vector3 GetChestSize() const { return mChestSize; }

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

private:
    static const ComponentClass<ShopChestController> registered;

    Vector3 mChestSize;
    int mAmountOfUnseenItems = 0;
};
