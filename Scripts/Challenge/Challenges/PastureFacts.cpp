/*
 * Answers what challenges ask about the player, the shop, the flock, the things on the pasture and
 * the weather. The functions keep no state of their own: they read the managers of
 * GlobalGameObjects or the object pool at the moment of the call, so two calls may give different
 * answers. Apart from the Easter egg manager the managers are used without a null test, so they
 * have to exist before a challenge asks. Things that decay are counted through CountIntact, while
 * priorities for resources are handed on to Challenge.
 */
#include "Scripts/Challenge/Challenges/PastureFacts.h"

#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Items/StoveDecayHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/EasterEggManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <cmath>

static constexpr int kTolerance = 3;                        // so few of a resource count as none, and as full
// Reaching this number is enough: 32 are many, 31 are not.
static constexpr int kManyClouds = 32;

// Follows the rounding mode in force, by default to even: 2.5 gives 2 and 3.5 gives 4.
int PastureFacts::Round(float value) { return static_cast<int>(std::nearbyint(value)); }

// ---------------------------------------------------------------- the player and the shop

int PastureFacts::Level() { return GlobalGameObjects::PlayerStats()->Level(); }

bool PastureFacts::IsUnlocked(ItemEnum item) { return !GlobalGameObjects::ShopItemHolder()->IsItemLocked(item); }

int PastureFacts::Available(Category category) { return GlobalGameObjects::ShopItemHolder()->GetNumberOfAvailableItemsForCategory(category); }

// Adds the amounts whatever their currency, so 2 of one and 3 of another make 5. An empty price
// gives 0.
int PastureFacts::SumOf(const std::vector<CurrencyPrices>& price)
{
    int sum = 0;
    for (const CurrencyPrices& part : price)
        sum += part.amount;
    return sum;
}

int PastureFacts::Room(Resource resource)
{
    const ResourceManager& storage = *GlobalGameObjects::ResourceManager();
    // With room for 100 and 97 in store this gives 3. The lookup with at() needs an entry for the
    // resource in both tables.
    return storage.ResourceMax().at(resource) - storage.ResourceAmounts().at(resource);
}

int PastureFacts::Create(Resource resource) { return Challenge::GetPriorityToCreateResource(resource, kTolerance); }
int PastureFacts::Spend(Resource resource) { return Challenge::GetPriorityToSpendResource(resource, kTolerance); }
int PastureFacts::SpendFor(ItemEnum item) { return Challenge::GetPriorityToSpendResourceForItem(item); }

// ---------------------------------------------------------------- the flock

int PastureFacts::SheepCount() { return GlobalGameObjects::FlockManager()->GetSheepCount(); }
int PastureFacts::MaxSheep() { return GlobalGameObjects::FlockManager()->maxSheep(); }
// Strictly more than 0.66 of the limit: of 10 places 6 are not crowded, 7 are.
bool PastureFacts::IsCrowded() { return static_cast<float>(SheepCount()) > 0.66f * static_cast<float>(MaxSheep()); }
// Hands out the manager's own list, not a copy. Entries can be null, so each loop over it has to
// test them.
const std::vector<Ref<FlockSheep>>& PastureFacts::Flock() { return GlobalGameObjects::FlockManager()->mSheeps; }

bool PastureFacts::IsSleepyOrAsleep(FlockSheep& sheep)
{
    // The state machine is asked last, only when the energy value gave no answer. It is used
    // without a test, so the sheep must have one.
    return sheep.energy.hasAttentionSlot || sheep.energy.isSleepy() || sheep.Get<SheepStateMachine>()->Is<StateSleeping>();
}

int PastureFacts::FlockPriority() { return SheepCount() <= 2 ? Challenge::PRIORITY_SHEEP_NEEDS : Challenge::PRIORITY_DEFAULT; }

// The mean over the flock. Sheep whose need isn't important add 0 but still count in the divisor,
// so one needy sheep among four, without an attention slot, gives a quarter of
// PRIORITY_SHEEP_NEEDS.
int PastureFacts::NeedPriority(const SheepValue& (*need)(const FlockSheep&))
{
    int sum = 0;
    int sheepSeen = 0;
    for (const Ref<FlockSheep>& sheep : Flock())
    {
        if (!sheep)
            continue;
        sheepSeen++;
        const SheepValue& value = need(*sheep);
        if (value.IsImportant())
            sum += value.hasAttentionSlot ? Challenge::PRIORITY_SHEEP_NEEDS_CRITICAL : Challenge::PRIORITY_SHEEP_NEEDS;
    }
    // Without any sheep the answer is 0, which also avoids a division by zero.
    return sheepSeen ? Round(static_cast<float>(sum) / static_cast<float>(sheepSeen)) : 0;
}

// ---------------------------------------------------------------- things

int PastureFacts::Objects(ObjectType type) { return ObjectPool::GetInstance().GetObjectCount(type); }

// Counts the objects that have a decay handler, aren't decayed and pass the test. The test runs
// last, so it sees only intact objects.
template <class Test> static int CountIntact(ObjectPool::ObjectType type, Test test)
{
    int count = 0;
    for (const SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(type))
        if (const auto* decay = object->Get<DecayHandler>(); decay && !decay->isDecayed() && test(*object))
            count++;
    return count;
}

bool PastureFacts::HasIntact(ObjectType type) { return CountIntact(type, [](const SceneObject&) { return true; }) > 0; }

int PastureFacts::CountCampfires(bool burning)
{
    return CountIntact(ObjectType::kPropCampfire, [burning](const SceneObject& object) {
        const auto* fire = object.Get<FireController>();
        // A campfire without a fire controller is neither burning nor out, though
        // CountIntactCampfires still counts it.
        return fire && fire->fireIsActive() == burning;
    });
}
int PastureFacts::CountIntactCampfires() { return CountIntact(ObjectType::kPropCampfire, [](const SceneObject&) { return true; }); }

// Goes by the stove's own handler and asks only whether it burns, so it doesn't use CountIntact.
int PastureFacts::CountBurningStoves()
{
    int count = 0;
    for (const SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(ObjectType::kPropStove))
        if (const auto* stove = object->Get<StoveDecayHandler>())
            count += stove->IsBurning() ? 1 : 0;
    return count;
}

int PastureFacts::ToyPriority(ObjectType type, ItemEnum item) { return HasIntact(type) ? Challenge::PRIORITY_DEFAULT : SpendFor(item); }

// ---------------------------------------------------------------- the place and the weather

bool PastureFacts::IsWinter() { return GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment() == Environments::kWinter; }
bool PastureFacts::IsNight() { return GlobalGameObjects::DayController()->IsNight(); }
bool PastureFacts::HasManyClouds() { return GlobalGameObjects::CloudDensityController()->cloudTargetAmount() >= kManyClouds; }

// A cloud that brings both rain and thunder still counts once.
int PastureFacts::CountHeavyClouds()
{
    int count = 0;
    for (const SceneObject* cloud : ObjectPool::GetInstance().GetObjectsInPasture(ObjectType::kCloudCloud))
        if (const auto* size = cloud->Get<Cloud::CloudSizeController>())
            count += size->IsRainCloud() || size->IsThunderCloud() ? 1 : 0;
    return count;
}

bool PastureFacts::IsEasterFor(int seconds, int eggs)
{
    const EasterEggManager* manager = GlobalGameObjects::EasterEggManager();
    const Date now = Date::Now();
    // The season is tested at both ends of the span, from the same moment. With 14400 seconds, a
    // call three hours before the season ends gives false, because four hours on lies outside it.
    return manager && Level() >= EasterEggManager::MIN_LEVEL_FOR_EASTER_EGGS && manager->GetEggCount() <= eggs
        && EasterEggManager::IsEasterSeason(now) && EasterEggManager::IsEasterSeason(now.AddSeconds(seconds));
}
