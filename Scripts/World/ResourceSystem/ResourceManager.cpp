/*
 * Keeps how much of each resource the player holds and how much the storage takes, and works out
 * what a shortage costs in gems. Created fills the maps, Start hands out the first amounts, and a
 * loaded game overwrites both amounts and limits before OnLoad fits them to each other. Earning
 * and spending change the amount first, then call OnResourceChanged and last pick a face for the
 * counter. The gem prices read the holdings through the global manager, and the popup that offers
 * them calls back once the player has confirmed.
 */
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/Social/SocialQuestManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>
#include <limits>

// Only named as a template argument below, so the declaration is enough.
class TutorialIncreaseStorage;

const ComponentClass<ResourceManager> ResourceManager::registered = ComponentClass<ResourceManager>("ResourceManager")
    .Interface<ISavegameSerializeable>()
    .Field("resourceIcons", &ResourceManager::resourceIcons)
    .Field("resourceIconsShop", &ResourceManager::resourceIconsShop)
    .Saved("ResourceAmounts", &ResourceManager::ResourceAmounts, &ResourceManager::SetResourceAmounts)
    .Saved("ResourceMax", &ResourceManager::ResourceMax, &ResourceManager::SetResourceMax);

namespace
{
// Sums with this limit can exceed an int, which is why they are done in 64 bits below.
constexpr int kUnlimited = std::numeric_limits<int>::max();

struct StartAmount
{
    Resource resource;
    int amount;
};
constexpr StartAmount kNewPlayer[] = {
    { Resource::Gem, 50 },
    { Resource::HappyStars, 5 },
    { Resource::Wool, 5 },
    { Resource::Wood, 5 },
    { Resource::Petal, 5 },
};

// A resource without an entry counts as 0. mTemporaryAmount depends on that, as Created doesn't
// fill it.
int At(const ResourceManager::Amounts& amounts, Resource resource)
{
    const auto found = amounts.find(resource);
    return found == amounts.end() ? 0 : found->second;
}

void PlayFace(ResourceDisplay* display, Resource resource, ResourceDisplay::ResourceAnimation face)
{
    if (display)
        display->PlayResourceAnimation(resource, face);
}

// The enum's number is the index, so the lists in the scene must follow the order of Resource. A
// list that is too short gives null.
Sprite* IconAt(const std::vector<Ref<Sprite>>& icons, Resource resource)
{
    const auto index = static_cast<size_t>(resource);
    return index < icons.size() ? icons[index].get() : nullptr;
}
}

void ResourceManager::Created()
{
    mResourceDisplay = Get<ResourceDisplay>();
    for (const Resource resource : MembersOf<Resource>())
    {
        mResourceAmounts[resource] = 0;
        // The tiers ascend, so the first is the smallest storage.
        mResourceMax[resource] = IsResourceUnlimited(resource) ? kUnlimited : ResourceHoldingTiers.front();
        // Lets the first automated request through without the usual wait: one second into the
        // game, the time waited is already the interval plus one.
        mTimeOfLastIncreaseRequest[resource] = -TIME_BETWEEN_AUTOMATED_INCREASE_REQUESTS;
    }
}

// What a new player has; a saved game then replaces it.
void ResourceManager::Start()
{
    // While this is set, AddResource keeps out of the statistics; left on, it would hide later
    // earnings from them too.
    ignoreResources = true;
    for (const StartAmount& start : kNewPlayer)
        AddResource(start.resource, start.amount, false);
    ignoreResources = false;
}

// ---------------------------------------------------------------- Earning and spending

void ResourceManager::AddResource(Resource resource, int amount, bool trackEvents)
{
    // Whatever doesn't fit is lost, and only what was kept gets counted: 95 held of 100 and 10
    // added gives 100, reported as 5.
    const int before = At(mResourceAmounts, resource);
    const int kept = static_cast<int>(std::min<int64_t>(static_cast<int64_t>(before) + amount, mResourceMax[resource]));
    mResourceAmounts[resource] = kept;
    StatisticsManager* statistics = GlobalGameObjects::StatisticsManager();
    if (statistics && trackEvents && !ignoreResources)
        statistics->UpdateCollectedResources(resource, kept - before);
    if (trackEvents && kept > before)
        SocialQuestManager::OnResourceCollected(resource, kept - before);
    OnResourceChanged(resource);
    if (!IsAtResourceLimit(resource))
        PlayFace(mResourceDisplay, resource, ResourceDisplay::ResourceAnimation::kBigSmile);
}

// All or nothing: with too little held it returns false and leaves the amount as it was. An amount
// of 0 succeeds without event or face, but still calls OnResourceChanged.
bool ResourceManager::UseResource(Resource resource, int amount, bool trackEvents)
{
    if (!HasResource(resource, amount))
    {
        // No sad face over a full storage: with 100 of 100 held and a price of 120, the call fails
        // without one.
        if (!IsAtResourceLimit(resource))
            PlayFace(mResourceDisplay, resource, ResourceDisplay::ResourceAnimation::kSad);
        return false;
    }
    mResourceAmounts[resource] -= amount;
    if (trackEvents && amount > 0)
        SocialQuestManager::CallEvent(SocialQuestManager::SpendResourcesEvent(amount));
    OnResourceChanged(resource);
    // Can still be full after spending, because of what is in flight: 95 left and 10 flying reach
    // a limit of 100.
    if (amount > 0 && !IsAtResourceLimit(resource))
        PlayFace(mResourceDisplay, resource, ResourceDisplay::ResourceAnimation::kSurprise);
    return true;
}

bool ResourceManager::HasResource(Resource resource, int amount) const { return At(mResourceAmounts, resource) >= amount; }

// ---------------------------------------------------------------- The storage

bool ResourceManager::IsAtResourceLimit(Resource resource) const
{
    // Counts what is still flying in: 90 held and 10 on their way fill a storage of 100. held is
    // 64 bits wide so that the sum can't overflow.
    const int64_t held = At(mResourceAmounts, resource);
    return held + At(mTemporaryAmount, resource) >= At(mResourceMax, resource);
}

bool ResourceManager::IsResourceUnlimited(Resource resource) const { return resource == Resource::Gem; }
bool ResourceManager::IsResourceStorageMaxed(Resource resource) const { return At(mResourceMax, resource) == GetHighestResourceTier(); }
Resource ResourceManager::GetRelatedResource(Resource) const { return Resource::Gem; }

// Four fifths of the present size: 100 costs 80. Multiplying first keeps the integer division from
// giving 0, and the 64 bits hold the product even for an unlimited resource. At the highest tier
// there is nothing to buy, hence 0.
int ResourceManager::GetPriceForStorageUpgrade(Resource resource) const
{
    return IsResourceStorageMaxed(resource) ? 0 : static_cast<int>(static_cast<int64_t>(At(mResourceMax, resource)) * 4 / 5);
}

// The search leaves out the last tier, so a match has a successor. With tiers 50, 100 and 200, 100
// gives 200, while 200 itself or a limit that is no tier comes back unchanged.
int ResourceManager::GetNextStorageSize(Resource resource) const
{
    const int limit = At(mResourceMax, resource);
    const auto tier = std::find(ResourceHoldingTiers.begin(), ResourceHoldingTiers.end() - 1, limit);
    return tier == ResourceHoldingTiers.end() - 1 ? limit : tier[1];
}

// Takes no payment; that is up to the caller. At the highest tier, or for an unlimited resource,
// it returns before anything is logged or played.
void ResourceManager::IncreaseLimit(Resource resource)
{
    const int limit = At(mResourceMax, resource);
    const int next = GetNextStorageSize(resource);
    if (next == limit)
        return;
    // Can't miss: the next size differs from the limit only if the limit was found among the
    // tiers.
    const auto tier = std::find(ResourceHoldingTiers.begin(), ResourceHoldingTiers.end(), limit) - ResourceHoldingTiers.begin();
    GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_STORAGE_INCREASE,
        Format("increase storage{0} {1} to {2}", NameOf(resource), tier, tier + 1), 0);
    Sound::Play("ShopItemBuy");
    // Must be stored before the display is updated, since that shows the limits too.
    mResourceMax[resource] = next;
    if (mResourceDisplay)
        mResourceDisplay->UpdateResourceDisplay();
    PlayFace(mResourceDisplay, resource, ResourceDisplay::ResourceAnimation::kBigSmile);
    OnResourceChanged(resource);
    TutorialSystem::FinishTutorial<TutorialIncreaseStorage>();
}

// Opens the shop without asking ShouldRequestUpgrade; that is the caller's part. Only automated
// requests restart the wait, so a player who opens the shop doesn't put them off.
void ResourceManager::RequestStorageIncrease(Resource resource, bool automated)
{
    if (automated)
        mTimeOfLastIncreaseRequest[resource] = Time::Now();
    auto shop = std::make_shared<PopupQueue::PopupResourceShopParameters>();
    shop->Resource = resource;
    shop->AddBackgroundPlane = true;
    shop->ShopVisibility = PopupQueue::Visibility::kHide;
    shop->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    PopupQueue::CreatePopup<PopupResourceShop>(shop);
}

// Relies on Created having set a time for the resource, as at() throws without one. Unlimited
// resources need their own test: their limit isn't the highest tier, so they don't count as maxed.
bool ResourceManager::ShouldRequestUpgrade(Resource resource) const
{
    const float waited = Time::Now() - mTimeOfLastIncreaseRequest.at(resource);
    return !IsResourceUnlimited(resource) && waited > TIME_BETWEEN_AUTOMATED_INCREASE_REQUESTS && !IsResourceStorageMaxed(resource);
}

// For amounts on their way that aren't held yet. Each needs its RemoveTemporary, or the storage
// goes on looking fuller than it is.
void ResourceManager::AddTemporary(Resource resource, int amount) { mTemporaryAmount[resource] += amount; }

void ResourceManager::RemoveTemporary(Resource resource, int amount)
{
    // A removal while nothing is flying is ignored, so it can't push the count below 0.
    if (int& flying = mTemporaryAmount[resource]; flying > 0)
        flying -= amount;
}

// ---------------------------------------------------------------- Gems for what is missing

int ResourceManager::Held(Resource resource)
{
    // Without a manager nothing is held, and the whole price counts as missing.
    const ResourceManager* purse = GlobalGameObjects::ResourceManager();
    return purse ? At(purse->mResourceAmounts, resource) : 0;
}

// Rounds up: at 10 resources to a gem, 25 needed and 4 held leave 21 missing, which cost 3 gems.
// Holding more than needed costs 0.
int ResourceManager::GetGemCostForMissingResource(Resource resource, int amount)
{
    return CeilToInt(static_cast<float>(std::max(0, amount - Held(resource))) / GEMS_TO_RESOURCES);
}

// Adds up first and rounds once. At 10 to a gem, two resources short by 21 each cost 4 here, but 3
// + 3 = 6 in GetMissingResourcesAsGemCosts, so the two aren't interchangeable.
int ResourceManager::GetGemCostForMissingResources(const Prices& price)
{
    int missing = 0;
    for (const CurrencyPrices& entry : price)
        missing += std::max(0, entry.amount - Held(entry.resource));
    return RoundEven(static_cast<float>(missing) / GEMS_TO_RESOURCES);
}

int ResourceManager::GetMissingResourcesAsGemCosts(const Prices& prices)
{
    int gems = 0;
    for (const CurrencyPrices& entry : prices)
        gems += GetGemCostForMissingResource(entry.resource, entry.amount);
    return gems;
}

// Lists just the shortfalls; an empty result means that everything can be paid. Each entry is
// compared with the full holding, so a resource should appear only once in the prices.
ResourceManager::Prices ResourceManager::GetMissingResources(const Prices& prices)
{
    Prices missing;
    for (const CurrencyPrices& entry : prices)
        if (const int held = Held(entry.resource); entry.amount > held)
            missing.push_back({ entry.resource, entry.amount - held });
    return missing;
}

// With nothing missing it confirms at once, without a popup. Otherwise it takes at most the gems:
// paying the price itself, and the gems too unless instantlyPayGems is set, is left to
// confirmCallback.
void ResourceManager::CreatePayWithGemsPopup(std::function<void()> confirmCallback, std::function<void()> cancelCallback, const Prices& price,
    bool instantlyPayGems)
{
    const Prices missingResources = GetMissingResources(price);
    const int gemCosts = GetGemCostForMissingResources(price);
    if (missingResources.empty())
        return confirmCallback ? confirmCallback() : void();
    auto offer = std::make_shared<PopupQueue::PopupMissingResourcesParameters>();
    offer->Title = kzutil::Language::Get("T_POPUP_NOT_ENOUGH_RESOURCES_TITLE");
    offer->Text = kzutil::Language::Get("T_POPUP_NOT_ENOUGH_RESOURCES_TEXT");
    offer->MissingResources = missingResources;
    offer->Prices = { { Resource::Gem, gemCosts } };
    offer->AddBackgroundPlane = true;
    offer->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    offer->CallbackCancel = cancelCallback;
    // Runs after this call has returned, so it captures copies, also of price, which is only a
    // reference here. The gems charged are those the popup showed.
    offer->CallbackConfirm = [=] {
        ResourceManager* purse = GlobalGameObjects::ResourceManager();
        if (!purse)
            return;
        // Starting over after the gem offer works out the shortage and its cost afresh. It also
        // ensures that UseResource below has enough gems, so its result needn't be looked at.
        if (!purse->HasResource(Resource::Gem, gemCosts))
            // They're sold for other resources: more may be missing then.
            return PopupGems::Offer([=] { CreatePayWithGemsPopup(confirmCallback, cancelCallback, price, instantlyPayGems); }, cancelCallback);
        if (instantlyPayGems)
            purse->UseResource(Resource::Gem, gemCosts, false);
        if (confirmCallback)
            confirmCallback();
    };
    PopupQueue::CreatePopup<PopupMissingResources>(offer);
}

// ---------------------------------------------------------------- Pickups

std::vector<SceneObject*> ResourceManager::SpawnResources(Resource resource, int amount, Vector3 position, float autoCollectDelay)
{
    using enum ObjectPool::ObjectType;
    // at() throws for a resource without a row, so a new one needs its pickup here.
    static const std::map<Resource, ObjectPool::ObjectType> pickups = {
        { Resource::HappyStars, kDefaultResourceStarFlying },
        { Resource::Wool, kDefaultResourceWool },
        { Resource::Wood, kDefaultResourceWood },
        { Resource::Petal, kDefaultResourcePetal },
        { Resource::Gem, kDefaultResourceGem },
    };
    std::vector<SceneObject*> spawned;
    // Makes one pickup per unit up to the cap, and none for 0 or less. The list may be shorter
    // than amount, and nothing is added to the holdings here.
    for (int left = std::min(amount, Config::MaxResourceInstancesAtOnce()); left > 0; --left)
    {
        SceneObject* pickup = ObjectPool::Spawn(pickups.at(resource), position);
        if (!pickup)
            continue;
        if (auto* collectable = pickup->Get<ResourceInputHandler>())
            collectable->autoCollectTimer = autoCollectDelay;
        spawned.push_back(pickup);
    }
    return spawned;
}

Sprite* ResourceManager::GetResourceIcon(Resource resource) const { return IconAt(resourceIcons, resource); }
Sprite* ResourceManager::GetShopResourceIcon(Resource resource) const { return IconAt(resourceIconsShop, resource); }

// ---------------------------------------------------------------- Saved games

void ResourceManager::SetResourceAmounts(const Amounts& amounts)
{
    // Resources that the saved game doesn't name keep what they have. Amounts are only kept from
    // going below 0 here; OnLoad cuts them to the limits.
    for (const auto& [resource, amount] : amounts)
    {
        mResourceAmounts[resource] = std::max(0, amount);
        OnResourceChanged(resource);
    }
}

// A limit between two sizes of storage could never be raised again: it's taken as the smaller one.
void ResourceManager::SetResourceMax(const Amounts& limits)
{
    for (const auto& [resource, limit] : limits)
    {
        // Finds the largest tier not above the limit; the tiers must ascend for that. With 50, 100
        // and 200, 120 becomes 100 and 500 becomes 200. Starting at the second tier keeps the step
        // back inside the list, so 30 becomes 50.
        const auto tier = std::upper_bound(ResourceHoldingTiers.begin() + 1, ResourceHoldingTiers.end(), limit) - 1;
        mResourceMax[resource] = IsResourceUnlimited(resource) ? kUnlimited : *tier;
    }
}

void ResourceManager::OnLoad(const AttributeKinds&)
{
    // Needs the final limits, so it belongs after both setters: 150 saved with a storage of 100
    // leaves 100. It writes the amounts directly, without OnResourceChanged, so the display has to
    // be told separately.
    for (auto& [resource, amount] : mResourceAmounts)
        amount = std::min(amount, mResourceMax[resource]);
    if (mResourceDisplay)
        mResourceDisplay->UpdateResourceDisplay();
}
