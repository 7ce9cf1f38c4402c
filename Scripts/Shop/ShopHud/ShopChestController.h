// ShopChestController.h
// The chest at the edge of the screen: opens and closes the shop, and counts the new items that the player has not
// looked at yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Shop/ShopItem.h"

#include <map>

class ModularInputHandler;
class TextBox;

class ShopChestController : public Behaviour, public IActivatableOnTap
{
public:
    using Category = ShopItem::ShopItemCategory;

    void Init();                                        // once, by the shop's panel

    // Counts in that category and in those around it.
    void AddUnlockToCategory(Category category);
    void RemoveUnlockFromCategory(Category category);
    void OnUnlockedEnvironmentSeen();
    int GetAmountOfUnseenItems() const { return mAmountOfUnseenItems; }
    int GetAmountOfUnseenItems(Category category) const;

    float GetWidthOfItemArea() const;
    Vector3 GetChestSize() const { return mChestSize; }

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

private:
    static const ComponentClass<ShopChestController> registered;

    void CreateLabel();
    void UpdateText();
    void Count(Category category, int change);
    void ShowAmount(Category category);

    Ref<ModularInputHandler> mHandler;
    Vector3 mChestSize;
    int mAmountOfUnseenItems = 0;
    Ref<TextBox> mUnseenText;
    std::map<Category, int> mUnlockedItemsPerCategory;
};
