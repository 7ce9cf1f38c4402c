// LightningController.h
// Counts how many sheep one flash of lightning strikes as it jumps from sheep to sheep.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <map>

class LightningController : public Behaviour
{
public:
    static constexpr float TIME_FLASHED = 0.75f;                // seconds for which a struck sheep counts

    void InformSheepStrike(int flashId);
    void InformSheepStrikeEnd(int flashId);

private:
    static const ComponentClass<LightningController> registered;

    struct LightningCounter
    {
        int currentStrikes = 0;
        int totalStrikes = 0;
    };
    std::map<int, LightningCounter> mLightningCount;            // of the flashes that still go on
};
