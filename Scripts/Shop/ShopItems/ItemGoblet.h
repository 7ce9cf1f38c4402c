// ItemGoblet.h
// The goblet of health: whichever sheep it is given to, the whole flock is well again. The larger the flock, the more
// gems it costs.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class FlockSheep;

class ItemGoblet : public ShopItemSheep
{
public:
    void OnRefresh() override;

protected:
    void UseItem(InputHandler& sheep) override;

private:
    static constexpr float mStartHeight = 3.6f;
    static constexpr float mEndHeight = 4;
    static constexpr float mDuration = 0.5f;            // seconds of its rise
    static const ComponentClass<ItemGoblet> registered;

    Routine Use();
    static void Heal(FlockSheep& sheep);
    static void React(const FlockSheep& sheep);
};
