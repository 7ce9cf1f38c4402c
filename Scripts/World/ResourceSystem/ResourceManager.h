// ResourceManager.h
// The player's purse: how much there is of each resource, and how much the storage can hold. Whatever is earned
// comes in here, whatever is bought is paid here.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Shop/CurrencyPrices.h"

#include <array>
#include <map>

class ResourceDisplay;
class Sprite;

class ResourceManager : public Behaviour, public ISavegameSerializeable
{
public:
    using Amounts = std::map<Resource, int>;
    using Prices = std::vector<CurrencyPrices>;

    static constexpr float TIME_BETWEEN_AUTOMATED_INCREASE_REQUESTS = 60;       // seconds, for each resource
    static constexpr float GEMS_TO_RESOURCES = 1;                               // what one gem buys
    static constexpr float GEMS_TO_SKIP_COOLDOWN_PER_MINUTE = 5;
    static constexpr std::array<int, 10> ResourceHoldingTiers = { 15, 20, 30, 40, 50, 60, 70, 80, 90, 100 };

    Event<Resource> OnResourceChanged;                  // its amount or its limit

    // ---- earning and spending
    const Amounts& ResourceAmounts() const { return mResourceAmounts; }
    void AddResource(Resource resource, int amount, bool trackEvents);          // what doesn't fit into the storage is lost
    bool UseResource(Resource resource, int amount, bool trackEvents);          // all of it, or false
    bool HasResource(Resource resource, int amount) const;

    // ---- the storage
    const Amounts& ResourceMax() const { return mResourceMax; }
    bool IsAtResourceLimit(Resource resource) const;
    bool IsResourceUnlimited(Resource resource) const;
    bool IsResourceStorageMaxed(Resource resource) const;
    int GetPriceForStorageUpgrade(Resource resource) const;
    Resource GetRelatedResource(Resource resource) const;                       // that pays for it
    int GetNextStorageSize(Resource resource) const;
    int GetHighestResourceTier() const { return ResourceHoldingTiers.back(); }
    void IncreaseLimit(Resource resource);                                      // it was paid for
    void RequestStorageIncrease(Resource resource, bool automated);             // offers it to the player
    bool ShouldRequestUpgrade(Resource resource) const;

    // Collected, but still flying to its counter: it takes up room already.
    void AddTemporary(Resource resource, int amount);
    void RemoveTemporary(Resource resource, int amount);

    // ---- when the player is short of something, gems help out
    static void CreatePayWithGemsPopup(std::function<void()> confirmCallback, std::function<void()> cancelCallback, const Prices& price,
        bool instantlyPayGems);
    static int GetGemCostForMissingResource(Resource resource, int amount);     // amount: the whole price
    static int GetGemCostForMissingResources(const Prices& price);
    static int GetMissingResourcesAsGemCosts(const Prices& prices);
    static Prices GetMissingResources(const Prices& prices);

    // Pickups on the pasture; no more than may lie there at once.
    static std::vector<SceneObject*> SpawnResources(Resource resource, int amount, Vector3 position, float autoCollectDelay);

    Sprite* GetResourceIcon(Resource resource) const;
    Sprite* GetShopResourceIcon(Resource resource) const;

    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Created() override;
    void Start() override;

private:
    static const ComponentClass<ResourceManager> registered;
    static int Held(Resource resource);
    void SetResourceAmounts(const Amounts& amounts);
    void SetResourceMax(const Amounts& limits);

    Amounts mResourceAmounts;
    Amounts mResourceMax;
    Amounts mTemporaryAmount;
    std::map<Resource, float> mTimeOfLastIncreaseRequest;       // game time
    bool ignoreResources = false;                               // what a new player gets isn't collected
    std::vector<Ref<Sprite>> resourceIcons;                     // in the order of the resources; set in the scene
    std::vector<Ref<Sprite>> resourceIconsShop;
    Ref<ResourceDisplay> mResourceDisplay;
};
