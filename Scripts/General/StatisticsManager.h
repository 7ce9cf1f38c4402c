// StatisticsManager.h
// The records of the pasture, kept for as long as the game is played: days, tasks, what was collected, which sheep
// were lost and which one grew oldest. Whoever sees something countable happen reports it here.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Core/SavedText.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <string>
#include <vector>

class StatisticsManager : public Behaviour, public ISavegameSerializeable
{
public:
    NAMED_ENUM(StatisticsTokenIdentifier,
        GameDays = 0,
        Experience = 1,
        SolvedQuests = 2,
        SolvedBonusQuests = 3,
        OldestSheep = 4,
        OldestSheepAge = 5,
        OldestLivingSheep = 6,
        OldestLivingSheepAge = 7,
        SheepDeaths = 8,
        DeathLightning = 9,
        DeathHunger = 10,
        DeathThirst = 11,
        DeathFrozen = 12,
        DeathPoison = 13,
        LongestChainLightning = 14,
        CollectedStars = 15,
        CollectedWool = 16,
        CollectedPetals = 17,
        CollectedWood = 18,
        CollectedGems = 19,
    );
    struct StatisticsToken
    {
        StatisticsTokenIdentifier identifier;
        std::string text;                       // key of its label; none: it belongs to the one before
        std::string value;                      // a number, or a sheep's name

        void SetValue(const std::string& newValue) { value = newValue; }
        void SetValue(float newValue);          // never falls
        float number() const;
    };

    // ---- numbers, or a name
    void UpdateStatisticsToken(StatisticsTokenIdentifier identifier, float increase, bool relative);   // added, or kept when it is higher
    void UpdateStatisticsToken(StatisticsTokenIdentifier identifier, const std::string& name);
    void UpdateCollectedResources(Resource resource, int amount);
    void UpdateExperience(int level, int experience);       // what the player has in that level
    // Of the oldest sheep alive. Negative: of any sheep, which then may be the oldest ever.
    void UpdateSheepAge(const std::string& name, float lifeTime);

    std::string GetStatisticsTokenValue(StatisticsTokenIdentifier identifier) const;
    const StatisticsToken* GetStatisticsTokenByIdentifier(StatisticsTokenIdentifier identifier) const;

    const std::vector<StatisticsToken>& savedStatistics() const { return mStatistics; }     // in the order in which they are shown
    void setSavedStatistics(const std::vector<StatisticsToken>& saved);
    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<StatisticsManager> registered;

    StatisticsToken& At(StatisticsTokenIdentifier identifier);

    std::vector<StatisticsToken> mStatistics = All();
    static std::vector<StatisticsToken> All();
};

SAVED_TEXT(StatisticsManager::StatisticsToken);             // "GameDays,12"
