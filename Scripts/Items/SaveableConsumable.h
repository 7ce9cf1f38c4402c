// SaveableConsumable.h
// A consumable that knows which kind it is.
#pragma once

#include "Engine/Core/Random.h"
#include "Scripts/Items/Consumable.h"

#include <algorithm>

class SaveableConsumable : public Consumable
{
public:
    const std::string& ConsumableTypeName() const { return consumableTypeName; }
    void SetConsumableTypeName(const std::string& name) { consumableTypeName = name; }

protected:
    // One of the looks that designers gave it for the present amount. None: the current one fits it, too. The limits are
    // percent, both included.
    template <class Range, class Look>
    Ref<Look> FindNewLook(const std::vector<Range>& ranges, std::vector<Ref<Look>> Range::*looks, const Ref<Look>& current) const
    {
        const float percent = consumeValue() / maxConsumeValue * 100;
        std::vector<const Range*> fitting;
        for (const Range& range : ranges)
            if (range.minValue <= percent && percent <= range.maxValue)
                fitting.push_back(&range);
        if (current && std::ranges::any_of(fitting, [&](const Range* range) { return std::ranges::find(range->*looks, current) != (range->*looks).end(); }))
            return nullptr;
        return fitting.empty() ? ReportMissingLook() : Ref<Look>(Random::Pick(Random::Pick(fitting)->*looks));
    }

private:
    std::nullptr_t ReportMissingLook() const;
    static const ComponentClass<SaveableConsumable> registered;
    std::string consumableTypeName;                     // "Grass_02"; set in the template
};
