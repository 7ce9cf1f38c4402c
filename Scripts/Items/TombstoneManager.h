// TombstoneManager.h
// Puts up the tombstones, so that no two look alike while there are enough looks.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <set>

class FlockSheep;

class TombstoneManager : public Behaviour
{
public:
    static constexpr int GEM_COST_FOR_REVIVE_MIN = 5;
    static constexpr int GEM_COST_FOR_REVIVE_INCREASE = 10;     // for each time that the sheep came back before
    static constexpr int GEM_COST_FOR_REVIVE = 25;              // never more

    void CreateTombstoneForSheep(const FlockSheep& sheep);
    void SetVariationUsed(int variation, bool used, bool special);
    int GetAvailableVariant() const;                            // any of the free ones; -1: all are in use
    int GetAvailableSpecialVariant() const;

private:
    static const ComponentClass<TombstoneManager> registered;

    std::set<int> mSpecialTombstoneVariationInUse;
    std::set<int> mTombstoneVariationInUse;
};
