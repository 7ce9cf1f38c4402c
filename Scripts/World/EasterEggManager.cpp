/*
 * Hides Easter eggs in the registered spawners, one at a time. While the game is in its Game
 * state, Update counts a timer down, lets SpawnEgg try once and then sets the next wait, whether
 * an egg was hidden or not. The wait grows with the eggs that are hidden or were lately found and
 * shrinks with the free places. OnEggFound notes a find, which counts for eight hours.
 */
#include "Scripts/World/EasterEggManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/World/EasterEggSpawner.h"

#include <algorithm>

const ComponentClass<EasterEggManager> EasterEggManager::registered = ComponentClass<EasterEggManager>("EasterEggManager")
    .Interface<ISavegameSerializeable>()
    .Field("logEasterEggs", &EasterEggManager::logEasterEggs)
    .SavedField("nextSpawnTime", &EasterEggManager::nextSpawnTime)
    .SavedField("lastCollectedEasterEggs", &EasterEggManager::lastCollectedEasterEggs);

static constexpr double kHoursToCount = 8;

// In 2016 the season is all of March up to 4 April; in other years it runs from 15 March to 26
// April.
bool EasterEggManager::IsEasterSeason(Date date)
{
    const bool isEarly = date.year() == 2016;
    const int day = date.day();
    switch (date.month())
    {
    case 3: return isEarly || day > 14;
    case 4: return day < (isEarly ? 5 : 27);
    default: return false;
    }
}

int EasterEggManager::GetEggCount() const { return static_cast<int>(lastCollectedEasterEggs.size()) + hiddenEggs; }

void EasterEggManager::Log(const std::string& message) const
{
    if (logEasterEggs)
        LogInfo("EasterEggManager: " + message);
}

// ---------------------------------------------------------------- Where eggs can hide

void EasterEggManager::AddEggSpawner(EasterEggSpawner& spawner)
{
    if (std::find(mEggSpawners.begin(), mEggSpawners.end(), &spawner) != mEggSpawners.end())
        return LogWarning("already added to list of egg spawners: " + spawner.name());
    mEggSpawners.emplace_back(&spawner);
}

void EasterEggManager::RemoveEggSpawner(EasterEggSpawner& spawner)
{
    if (std::erase(mEggSpawners, &spawner) == 0)
        LogWarning("not found in list of egg spawners: " + spawner.name());
}

// ---------------------------------------------------------------- When the next one hides

void EasterEggManager::Start()
{
    Helper::RunAfterLoading(*this, [this] { CalculateNextSpawnTime(false); });
}

void EasterEggManager::Update()
{
    const StateHandler* game = GlobalGameObjects::StateHandler();
    if (!game || game->GetState() != StateHandler::State::Game)
        return;
    const Date now = Date::Now(), latest = now.AddHours(kHoursToCount).AddDays(1);         // beyond it the clock was wrong
    // Each entry is the time at which a find stops counting, not the time of the find.
    std::erase_if(lastCollectedEasterEggs, [&](Date end) { return end < now || end > latest; });
    // A timer at 0 or below means that nothing is planned, so no egg comes until
    // CalculateNextSpawnTime has set one.
    if (mSpawnTimer <= 0)
        return;
    mSpawnTimer -= Time::DeltaTime();
    if (mSpawnTimer > 0)
        return;
    SpawnEgg();
    CalculateNextSpawnTime(false);
}

void EasterEggManager::CalculateNextSpawnTime(bool applyOnlyIfSmaller)
{
    const int eggs = GetEggCount();
    int slots = 0;
    for (const EasterEggSpawner* spawner : mEggSpawners)
        slots += spawner ? spawner->GetEmptySlots() : 0;
    // Without eggs or free places this is 3 * 10 = 30 seconds; ten or more free places halve it to
    // 15. Four eggs make it (0.3 * 20 + 3) * 10 = 90, or 45 with places enough.
    const float seconds = (0.3f * static_cast<float>(eggs + eggs * eggs) + 3) * (10 - 5 * Clamp01(0.1f * static_cast<float>(slots)));
    // With applyOnlyIfSmaller a running wait can get shorter but never longer.
    if (!applyOnlyIfSmaller || mSpawnTimer >= seconds)
        mSpawnTimer = seconds;
    Log("next spawn time: " + Numbers::General(mSpawnTimer));
}

void EasterEggManager::SpawnEgg()
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    // The season, the player's level and the number of eggs in the pool can each forbid it; Update
    // then simply tries again after the next wait.
    if (!IsEasterSeason() || !player || player->Level() < MIN_LEVEL_FOR_EASTER_EGGS
        || ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kPropEasterEgg) >= MAX_SIMULTANEOUS_EASTER_EGGS)
        return;
    Log("Spawn Easter Egg");
    std::vector<EasterEggSpawner*> possible;                    // once for each of its places
    for (EasterEggSpawner* spawner : mEggSpawners)
        if (spawner)
            possible.insert(possible.end(), static_cast<size_t>(spawner->GetEmptySlots()), spawner);
    Log("possibleSpawner.Count " + std::to_string(possible.size()));
    // Counted only if the spawner says that it has shown the egg.
    if (!possible.empty() && Random::Pick(possible)->ShowEasterEgg())
        ++hiddenEggs;
}

void EasterEggManager::OnEggFound()
{
    // Added before the wait is worked out, so that this find already counts.
    lastCollectedEasterEggs.push_back(Date::Now().AddHours(kHoursToCount));
    CalculateNextSpawnTime(true);
}
