// SubCategoryShopItem.h
// The entry of a subcategory at the top of its parent's strip in the shop. That of another environment is locked.
#pragma once

#include "Scripts/Shop/ShopHud/HighlightableCategory.h"

class ItemSelectionInputHandler;

class SubCategoryShopItem : public HighlightableCategory
{
public:
    void Init(const ItemSelectionInputHandler& strip, ShopItem::ShopItemCategory shownCategory, float size);
    bool IsLocked() const { return mLocked; }

    Vector3 GetAbsoluteSize() const override { return mSize; }
    bool IsAllowedToDisplayUnlock() const override { return true; }

private:
    static const ComponentClass<SubCategoryShopItem> registered;

    Vector3 mSize;
    bool mLocked = false;
};
