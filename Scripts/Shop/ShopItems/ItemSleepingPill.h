// ItemSleepingPill.h
// Sends a sheep to sleep; for developers.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemSleepingPill : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;
    bool CanBeUsedOn(const InputHandler& target) const override;
    bool WakesSleepers() const override { return false; }

private:
    static const ComponentClass<ItemSleepingPill> registered;

    float sleepValue = -40;                             // set in the template
};
