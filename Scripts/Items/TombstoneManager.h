// TombstoneManager.h
// Puts up the tombstones, so that no two look alike while there are enough looks. When there are too many, the
// oldest one goes.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/ObjectPool.h"

#include <set>
#include <vector>

class FlockSheep;
class Tombstone;

class TombstoneManager : public Behaviour
{
public:
    static constexpr int GEM_COST_FOR_REVIVE_MIN = 5;
    static constexpr int GEM_COST_FOR_REVIVE_INCREASE = 10;     // for each time that the sheep came back before
    static constexpr int GEM_COST_FOR_REVIVE = 25;              // never more

    static constexpr size_t MOST_TOMBSTONES = 12;

    void CreateTombstoneForSheep(const FlockSheep& sheep);
    void Register(Tombstone& stone);                            // it stands on the pasture from now on
    void Unregister(const Tombstone& stone);

    void SetVariationUsed(int variation, bool used, bool special);
    int GetAvailableVariant() const;                            // any of the free ones; -1: all are in use
    int GetAvailableSpecialVariant() const;

private:
    static const ComponentClass<TombstoneManager> registered;

    void RemoveOldest() const;

    std::vector<Ref<Tombstone>> mTombstones;                    // the oldest first
    std::set<int> mSpecialTombstoneVariationInUse;
    std::set<int> mTombstoneVariationInUse;
};
