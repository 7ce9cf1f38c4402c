// HighlightableCategory.h
// Stands for a category of the shop: its tab, or its entry in the parent's strip. A badge counts the new items in it
// that the player has not seen yet.
#pragma once

#include "Scripts/Shop/ShopHud/HighlightableShopObject.h"
#include "Scripts/Shop/ShopItem.h"

class TextBox;

class HighlightableCategory : public HighlightableShopObject
{
public:
    ShopItem::ShopItemCategory category = ShopItem::ShopItemCategory::kSheepItem;

    void UpdateUnlockDisplay(int amountOfUnlocks);
    void RemoveUnlockDisplay();
    SceneObject* GetUnlockDisplay() const { return mUnlockDisplay; }
    virtual bool IsAllowedToDisplayUnlock() const;
    virtual void CreateUnlockDisplay();

protected:
    void Update() override;

private:
    static const ComponentClass<HighlightableCategory> registered;

    Ref<SceneObject> mUnlockDisplay;
    Ref<TextBox> mUnseenText;
    bool mIsDirty = false;
    int mAmount = -1;
};
