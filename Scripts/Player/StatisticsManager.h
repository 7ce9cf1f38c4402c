// StatisticsManager.h
// Keeps the records of the pasture. It keeps none yet.
#pragma once

#include "Scripts/World/ResourceSystem/Resource.h"

#include <string>

class StatisticsManager
{
public:
    enum class StatisticsTokenIdentifier
    {
        GameDays = 0,
        LongestChainLightning = 14,
    };

    static void UpdateStatisticsToken(StatisticsTokenIdentifier, float, bool) {}        // added, or kept as the highest
    static void UpdateCollectedResources(Resource, int) {}
    static void UpdateSheepAge(const std::string&, float) {}                            // negative: of a dead sheep
};
