/*
 * Puts up a tombstone for each sheep that dies and keeps account of the looks in use.
 * CreateTombstoneForSheep reports the death, chooses a free look, takes an object from the pool
 * and has the stone set itself up. The stones call SetVariationUsed themselves when they are
 * loaded or go away, so the two sets follow what stands in the world.
 */
#include "Scripts/Items/TombstoneManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Items/Tombstone.h"
#include "Scripts/ObjectPool/ObjectTypes.h"

using enum ObjectPool::ObjectType;
using Cause = Tombstone::CauseOfDeath;
using Token = StatisticsManager::StatisticsTokenIdentifier;

const ComponentClass<TombstoneManager> TombstoneManager::registered = ComponentClass<TombstoneManager>("TombstoneManager");

// A known cause raises two counters, its own and that of all deaths. A cause that isn't in the
// table is not reported at all.
static void Report(Cause cause)
{
    static constexpr struct
    {
        Cause cause;
        const char* label;
        Token token;
    } kCauses[] = {
        { Cause::kStarvation, "starvation", Token::DeathHunger },
        { Cause::kDehydration, "dehydration", Token::DeathThirst },
        { Cause::kLightning, "lightning", Token::DeathLightning },
        { Cause::kPoisoning, "poisoning", Token::DeathPoison },
        { Cause::kHypothermia, "hypothermia", Token::DeathFrozen },
    };
    StatisticsManager* statistics = GlobalGameObjects::StatisticsManager();
    for (const auto& known : kCauses)
    {
        if (known.cause != cause)
            continue;
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_SHEEP_DEATH_CAUSE, known.label, 0);
        for (const Token token : { known.token, Token::SheepDeaths })
            if (statistics)
                statistics->UpdateStatisticsToken(token, 1, true);
    }
}

void TombstoneManager::CreateTombstoneForSheep(const FlockSheep& sheep)
{
    Report(static_cast<Cause>(sheep.GetCauseOfDeath()));

    const int specialVariant = GetAvailableSpecialVariant();
    const int normalVariant = GetAvailableVariant();
    // A special stone is taken when only special looks are free, and in half of the cases when
    // both kinds have one. With neither free this is a normal stone with variation -1.
    const bool isSpecial = specialVariant != -1 && (normalVariant == -1 || Random::Chance(0.5f));
    const int variation = isSpecial ? specialVariant : normalVariant;
    SceneObject* object = ObjectPool::GetInstance().GetObject(isSpecial ? kPropTombstoneSpecial : kPropTombstone, variation, variation == -1, true);
    if (!object)
        return;
    // Marked only once there is an object, so that a failed spawn doesn't hold a look.
    SetVariationUsed(variation, true, isSpecial);
    auto* stone = object->Get<Tombstone>();
    stone->Init(sheep, variation, isSpecial);
    stone->PlaceObject(sheep.transform()->position() + Vector3(0, 0, 0.01f));
    stone->StartRoutine(stone->Rise());
}

// ---------------------------------------------------------------- Their looks

void TombstoneManager::SetVariationUsed(int variation, bool used, bool special)
{
    std::set<int>& inUse = special ? mSpecialTombstoneVariationInUse : mTombstoneVariationInUse;
    if (used && variation >= 0)
        inUse.insert(variation);
    else
        inUse.erase(variation);
}

// Collects the free numbers first, so that each has a place in the draw: with 4 looks and 0 and 2
// in use, it picks from 1 and 3.
static int AnyFree(ObjectPool::ObjectType type, const std::set<int>& inUse)
{
    std::vector<int> free;
    for (int variation = 0; variation < ObjectPool::GetInstance().GetVariationCount(type); ++variation)
        if (!inUse.contains(variation))
            free.push_back(variation);
    return free.empty() ? -1 : Random::Pick(free);
}

int TombstoneManager::GetAvailableVariant() const { return AnyFree(kPropTombstone, mTombstoneVariationInUse); }
int TombstoneManager::GetAvailableSpecialVariant() const { return AnyFree(kPropTombstoneSpecial, mSpecialTombstoneVariationInUse); }
