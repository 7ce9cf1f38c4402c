// UrgentNeeds.h
// What a sheep lacks badly, the worst first: the more urgent, the likelier the sheep shows it.
#pragma once

#include "Engine/Core/Random.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"

class UrgentNeeds
{
public:
    explicit UrgentNeeds(const FlockSheep& sheep) : mNeeds(sheep.GetNeedsByImportance(-50)) {}

    bool empty() const { return mNeeds.empty(); }
    bool IsOnlyPlay() const { return mNeeds.size() == 1 && mNeeds.front() == FlockSheep::Needs::kPlay; }

    // Calls with each need, a number from 0 to 1 and the chance below which that number shows the need, until one
    // call answers true.
    template <class Call> void Walk(Call call) const
    {
        for (size_t i = 0; i < mNeeds.size(); ++i)
            if (call(mNeeds[i], Random::HalfOpen(0, 1), 0.4f - 0.3f * static_cast<float>(i) / static_cast<float>(mNeeds.size())))
                return;
    }

private:
    std::vector<FlockSheep::Needs> mNeeds;
};
