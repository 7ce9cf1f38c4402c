// An item of the shop by itself: what it costs, when it may be used again, and what a damaged save can't do to it.
#include "Engine/Core/ClassData.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Date.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Shop/ShopItem.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Engine/Core/TestScene.h"
#include "Tests/ItemNames.h"

#include <cmath>

// Tests the rules of ShopItem through a minimal item whose use does nothing but count. Each use
// goes through BuyItem(), which runs the given action and takes wool or a charge only if it had an
// effect. The fixture sets up a purse, shows the shop and prices the item at two wool, and engine
// steps then let cooldowns and charges run. Load() feeds single saved properties to the item as
// text, as a saved game would.
class Trinket : public ShopItem
{
public:
    int effect = 1;                                     // of a use; 0: it isn't possible
    int tries = 0;

    void ActivateItem(InputHandler*, bool isForFree) override
    {
        // The comma operator counts the attempt and then answers with 'effect', so tries also
        // grows when a use isn't possible.
        BuyItem([this] { return ++tries, effect; }, {}, isForFree, nullptr);
    }
    void Use() { ActivateItem(nullptr, false); }
    int GetHighlightBitMask() const override { return 0; }

private:
    static const ComponentClass<Trinket> registered;
};
// Makes the class and its base known by name. Load() looks up saved properties through this class
// data.
const ComponentClass<Trinket> Trinket::registered = ComponentClass<Trinket>("Trinket").Base<ShopItem>();

class ShopItemTest : public EngineTest
{
protected:
    ShopItemTest()
    {
        GlobalGameObjects::ResetAllGameObjects();
        Config::SetShowShop(true);
        purse = SceneObject::Create("Purse")->Add<ResourceManager>();
        item = SceneObject::Create("ItemFence001")->Add<Trinket>();
        item->itemPrice = { { Resource::Wool, 2 } };
        item->cooldownDuration = 100;
        item->Initialize("ItemFence001"_item);
        Steps(1);
    }
    // The setting is global and would otherwise stay on for the tests that follow.
    ~ShopItemTest() override { Config::SetShowShop(false); }
    int Held(Resource resource) const { return purse->ResourceAmounts().at(resource); }
    void Load(const char* property, const char* text) const { item->classInfo().FindSaved(property)->read(*item, text); }

    Ref<ResourceManager> purse;
    Ref<Trinket> item;
};

TEST_F(ShopItemTest, AUseIsPaidAndThenTheItemCoolsDown)
{
    item->Use();
    // The purse starts with 5 wool, and the price is 2.
    EXPECT_EQ(Held(Resource::Wool), 3);
    EXPECT_EQ(item->uses(), 1);
    EXPECT_TRUE(item->IsInCooldown());
    // A cooldownDuration of 100 takes about 10 seconds here. The 101 steps of 0.1 below make 10.1
    // seconds, just past its end.
    EXPECT_NEAR(item->GetRemainingCooldownTime(), 10, 0.2);
    EXPECT_EQ(item->GetGemCostsForCooldown(), 1);
    Steps(101, 0.1);
    EXPECT_FALSE(item->IsInCooldown());
    EXPECT_EQ(item->GetGemCostsForCooldown(), 0);
}

TEST_F(ShopItemTest, WhatHasNoEffectCostsNothing)
{
    item->effect = 0;
    item->Use();
    EXPECT_EQ(Held(Resource::Wool), 5);
    EXPECT_FALSE(item->IsInCooldown());
    item->setCharges(1);
    item->Use();
    EXPECT_EQ(item->tries, 2);
    // The action was tried both times, but without an effect the charge stays as well.
    EXPECT_EQ(item->charges(), 1);
    EXPECT_EQ(item->uses(), 0);
}

TEST_F(ShopItemTest, ChargesComeFirstAndComeBack)
{
    item->maxCharges = 2;
    item->chargeReloadDuration = 60;
    item->Use();                                        // paid
    item->setCharges(1);
    // A charge makes the item usable at once, although the paid use had started a cooldown. Using
    // the charge costs no wool and starts no cooldown either.
    EXPECT_FALSE(item->IsInCooldown());
    item->Use();
    EXPECT_EQ(Held(Resource::Wool), 3);
    EXPECT_FALSE(item->IsInCooldown());
    // Charges reload in full seconds: 61 seconds bring one. The next 120 would be enough for two
    // more, but maxCharges stops at 2.
    Steps(610, 0.1);
    EXPECT_EQ(item->charges(), 1);
    Steps(1200, 0.1);
    EXPECT_EQ(item->charges(), 2);
}

TEST_F(ShopItemTest, ALockedItemIsUsedOnlyWithAChargeWhichComesOnceThereIsAChest)
{
    Load("isLocked", "True");
    item->maxCharges = 1;
    item->chargeReloadDuration = 60;
    item->AddCharges(0, false);
    Config::SetShowShop(false);
    // These 70 seconds don't count, because nothing reloads while the shop is hidden. Once it
    // shows, 59 seconds are still too few and 61 are enough.
    Steps(700, 0.1);
    item->Use();
    EXPECT_EQ(item->tries, 0);
    Config::SetShowShop(true);
    Steps(590, 0.1);
    EXPECT_FALSE(item->HasCharges());
    Steps(20, 0.1);
    item->Use();
    EXPECT_EQ(item->tries, 1);
    item->Use();
    EXPECT_EQ(item->tries, 1);
}

TEST_F(ShopItemTest, ACooldownGoesOnAfterLoadingAndDamageEndsIt)
{
    // A progress between 0 and 1 is kept. A negative one, one above 1 or NaN counts as finished,
    // so a damaged save can't block the item.
    struct { const char* saved; float progress; } cases[] = { { "0.5", 0.5f }, { "-3", 1 }, { "NaN", 1 }, { "7", 1 } };
    for (const auto& one : cases)
    {
        item->ResetCooldown();
        // Reading may throw on bad text. That is allowed, since only the state the item is left in
        // matters.
        try
        {
            Load("cooldownProgress", one.saved);
        }
        catch (const std::exception&)
        {
        }
        EXPECT_NEAR(item->cooldownProgress(), one.progress, 0.02) << one.saved;
        EXPECT_EQ(item->IsInCooldown(), one.progress < 1) << one.saved;
    }
    item->cooldownDuration = 0;
    item->Use();
    // Frames without any length, on a cooldown without any length: the progress must still arrive
    // at exactly 1.
    Steps(2, 0);
    EXPECT_FALSE(item->IsInCooldown());
    EXPECT_EQ(item->cooldownProgress(), 1);
    // A saved identifier that belongs to another item must not rename this one.
    Load("identifier", "ItemGold");
    EXPECT_EQ(item->name(), "ItemFence001");
}
