// SaveableConsumable.h
// A consumable that knows which kind it is.
#pragma once

#include "Scripts/Items/Consumable.h"

#include <algorithm>

class SaveableConsumable : public Consumable
{
public:
    const std::string& ConsumableTypeName() const { return consumableTypeName; }
    void SetConsumableTypeName(const std::string& name) { consumableTypeName = name; }

protected:
    // Of the looks that designers gave it, those for the present amount. Their limits are percent, both included.
    template <class Range> std::vector<const Range*> Fitting(const std::vector<Range>& ranges) const
    {
        const float percent = consumeValue() / maxConsumeValue * 100;
        std::vector<const Range*> fitting;
        for (const Range& range : ranges)
            if (range.minValue <= percent && percent <= range.maxValue)
                fitting.push_back(&range);
        return fitting;
    }
    template <class T> static bool Contains(const std::vector<Ref<T>>& looks, const Ref<T>& current)
    {
        return current && std::find(looks.begin(), looks.end(), current) != looks.end();
    }

private:
    static const ComponentClass<SaveableConsumable> registered;
    std::string consumableTypeName;                     // "Grass_02"; set in the template
};
