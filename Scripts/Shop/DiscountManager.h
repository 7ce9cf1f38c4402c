// DiscountManager.h
// Sometimes an item of the shop costs less for a while. Nothing does yet.
#pragma once

#include "Engine/Core/Event.h"

class ShopItem;

class DiscountManager
{
public:
    ShopItem* currentDiscountItem() const { return nullptr; }   // none: there is no discount
    Event<bool> OnDiscountChanged;                              // it starts, or ends
    float GetRemainingDiscountNormalizedTime() const { return 0; }
    void UpdateDiscountTimer(bool /*shouldUpdate*/) {}          // each stop ends with its own start
    bool IsDiscountTimerStopped() const { return false; }
    // True once for each discount, when its item's category is looked at for the first time.
    bool ShouldFocusDiscountItem(int /*ShopItem::ShopItemCategory*/) { return false; }
    bool ShouldPlayDiscountIconAnimation() const { return false; }
};
