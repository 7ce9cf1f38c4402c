// EasterEggManager.h
// Hides painted eggs on the pasture around Easter. The more the player found lately, the longer the next one takes.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Date.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <deque>
#include <vector>

class EasterEggSpawner;

class EasterEggManager : public Behaviour, public ISavegameSerializeable
{
public:
    static constexpr int MAX_SIMULTANEOUS_EASTER_EGGS = 5;
    static constexpr int MIN_LEVEL_FOR_EASTER_EGGS = 4;

    static bool IsEasterSeason(Date date = Date::Now());
    int GetEggCount() const;                                    // found in the last hours, and hidden since the game was loaded

    void AddEggSpawner(EasterEggSpawner& spawner);
    void RemoveEggSpawner(EasterEggSpawner& spawner);
    void OnEggFound();
    void SpawnEgg();                                            // if it's time for eggs and there is room for one
    void CalculateNextSpawnTime(bool applyOnlyIfSmaller);

    void OnLoad(const AttributeKinds&) override {}

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<EasterEggManager> registered;

    void Log(const std::string& message) const;

    bool logEasterEggs = true;                                  // set in the scene
    float mSpawnTimer = 0;                                      // seconds until the next one
    std::vector<Ref<EasterEggSpawner>> mEggSpawners;
    Date nextSpawnTime = Date::Now();
    std::deque<Date> lastCollectedEasterEggs;                   // when each doesn't count any more, the oldest first
    int hiddenEggs = 0;
};
