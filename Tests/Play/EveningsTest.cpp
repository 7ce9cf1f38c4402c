// Two weeks of ten minutes a day, or hours in a row, played by touches from the first launch: how fast a player gets on,
// what is new in every ten minutes, and what the storage holds meanwhile.

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/RandomizableObject.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupResourceShop.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/EnvironmentRequirement.h"
#include "Scripts/Player/LevelRequirement.h"
#include "Scripts/Player/PastureSizeRightRequirement.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/Shop/ResourceShop/FlexGridModule.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/Newcomer.h"
#include "Tests/Play/Player.h"
#include "Tests/Play/Reader.h"

#include <gtest/gtest.h>

// Plays whole evenings through touches and prints what they brought as rows of a table. In each
// turn a Regular does one thing: it answers a dialog, follows a lesson, helps a sheep, shops,
// solves a task or plays. After the turn it compares the game with what it knew before and adds
// the difference to its diary, a new entry for every ten minutes played. The turn's number decides
// what comes up when, so changing one rhythm shifts the others. The second test plays nothing, but
// lists the price of every level's goods in minutes. The class declared here is needed just as a
// template argument.
class TutorialMushroom;

using enum ObjectPool::ObjectType;
using enum Resource;

namespace
{
// The stores whose room is bought with gems when they are full. Gems themselves are counted in the
// diary, but aren't in this list.
constexpr Resource kStores[] = { HappyStars, Wool, Wood, Petal };
constexpr int kPatience = 7;                            // tries for a task that doesn't get on

// Somebody who knows the game by now and plays on: solves tasks, reads on in the book, buys what is new.
class Regular
{
public:
    // The hand belongs to the reader, so both act with the same one; mReader has to be made before
    // mHand, which the order of the members ensures.
    explicit Regular(Player& player) : mPlayer(player), mReader(player, true), mHand(mReader.hand()) {}

    // Minutes are those of the game's clock. A step isn't cut short, so a visit may last a little
    // longer than asked.
    void PlayFor(float minutes)
    {
        const Date end = Date::Now().AddSeconds(static_cast<double>(minutes) * 60);
        // Without this, the hours between two visits would count as played at the first Note.
        mLastLook = Date::Now();
        while (Date::Now() < end)
        {
            Step();
            mPlayer.Wait(0.3f);
            Note();
        }
    }

private:
    // ---- what it sees
    static ResourceManager& Purse() { return *GlobalGameObjects::ResourceManager(); }
    static int Held(Resource resource) { return Purse().ResourceAmounts().at(resource); }
    static ShopItem& Ware(ItemEnum item) { return *ShopItemHolder::GetInstance()->GetItem(item); }
    // Charges that are left stand in for the price: such an item can be used with an empty purse,
    // though not while it cools down.
    static bool CanBuy(ItemEnum item) { return Ware(item).CanBeBought() && !Ware(item).IsInCooldown() && (Ware(item).HasCharges() || Ware(item).HasEnoughResources()); }
    // The first in the flock's order that fits, or null. Entries of sheep that are gone are passed
    // over.
    static const SceneObject* SheepThat(const std::function<bool(const FlockSheep&)>& fits)
    {
        for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
            if (sheep && fits(*sheep))
                return sheep->object();
        return nullptr;
    }
    // The kinds are tried in the order given, so name the preferred one first. Null if there is
    // none of them.
    const SceneObject* Thing(std::initializer_list<ObjectPool::ObjectType> types) const
    {
        for (const auto type : types)
            if (const SceneObject* thing = mHand.Any(type))
                return thing;
        return nullptr;
    }

    // ---- what it does
    void Step();
    void Answer();
    bool DoTask();
    bool Help();
    static const SceneObject* NearestTo(const SceneObject& sheep, std::initializer_list<ObjectPool::ObjectType> things);
    bool Provide();
    bool Breed();
    bool GoShopping();
    void Collect();
    // Tries to buy and use one item by touches, and tells whether that worked. Consumables go to
    // the given sheep, or to one in view if none is given; anything else goes onto the ground.
    // False without any touch when it can't be bought.
    bool Buy(ItemEnum item, const SceneObject* sheep = nullptr)
    {
        if (!CanBuy(item))
            return false;
        const bool isForSheep = Ware(item).itemType == ShopItem::ShopItemType::kTypeConsumableItem;
        if (isForSheep && !sheep)
            sheep = mHand.SheepInView();
        // Either the sheep is brought into view, or the view moves on to ground that may have
        // room.
        if (isForSheep)
            mHand.LookFor(sheep);
        else
            LookAround();
        // Touches can miss, so success is read from the item's own count: 3 before and 4 after
        // means that it was used.
        const int uses = Ware(item).uses();
        mReader.Use(item, isForSheep ? mPlayer.PlaceOf(sheep) : Newcomer::Ground());
        mPlayer.Wait(1);
        mHand.CloseShop();
        const bool isDone = Ware(item).uses() > uses;
        // Zero clears an earlier failure. Otherwise the turn is kept, and HasJustFailed holds the
        // item back for the next hundred turns.
        mFailures[item] = isDone ? 0 : mTurns;
        if (!isDone && !isForSheep)
            ThrowAway();                                // to make room
        return isDone;
    }
    // It found no place for it, and looks for one somewhere else later.
    bool HasJustFailed(ItemEnum item) { return mFailures[item] > 0 && mTurns < mFailures[item] + 100; }
    // Who can't pay earns some of it.
    void Get(ItemEnum item, const SceneObject* sheep = nullptr)
    {
        if (item == NO_ITEM || Buy(item, sheep))
            return;
        // Asked after the purchase failed. If nothing is missing, the cause is something else,
        // such as a cooldown, and waiting is all that helps; otherwise the first missing resource
        // is earned, one per turn.
        const ResourceManager::Prices missing = ResourceManager::GetMissingResources(Ware(item).itemPrice);
        missing.empty() ? mPlayer.Wait(3) : Earn(missing[0].resource);
    }
    // Wool comes from shearing and stars from play. Wood comes from trees, and the rest from
    // flowers, provided that one of them is ripe; if none is, it plays instead, so that the turn
    // isn't lost.
    void Earn(Resource resource)
    {
        if (resource == Wool)
            return Shear();
        if (resource == HappyStars)
            return Play();
        const auto type = resource == Wood ? kPropTree : kConsumableFlower;
        for (const SceneObject* plant : ObjectPool::GetInstance().GetObjectsInPasture(type))
            if (const auto* gifts = plant->Get<ItemSpawner>(); gifts && gifts->canBeHarvested())
                return mHand.Harvest(type);
        Play();
    }
    void LookAround()
    {
        // The direction changes every two turns: in turns 2 and 3 the finger goes from x 290 to
        // 990, in turns 4 and 5 back from 990 to 290. So the view doesn't run off to one side.
        const float way = mTurns / 2 % 2 ? 350 : -350;
        mPlayer.Drag({ 640 - way, 40 }, { 640 + way, 40 }, 0.4f);
        mPlayer.Wait(0.3f);
    }
    bool BuyAny(ShopItem::ShopItemCategory category)
    {
        std::vector<ItemEnum> choice;
        // Taking a hat off is an item of the hats too, but wouldn't count as buying one.
        for (const ShopItem* item : ShopItemHolder::GetInstance()->GetAllShopItems())
            if (item->category == category && item->itemIdentifier != "ItemHatNone"_item && CanBuy(item->itemIdentifier))
                choice.push_back(item->itemIdentifier);
        // Nothing affordable: earns what the category is mostly paid with, and returns false. The
        // comparison relies on the order of the categories, where those from kDecoObjects on take
        // wood and those before it wool.
        if (choice.empty())
            Earn(category == ShopItem::ShopItemCategory::kPlant ? Petal : category >= ShopItem::ShopItemCategory::kDecoObjects ? Wood : Wool);
        // The turn picks the item, so that repeated calls don't buy the same one again and again.
        return !choice.empty() && Buy(choice[mTurns % choice.size()]);
    }
    void CarryTo(const SceneObject* thing, ItemEnum otherwise)
    {
        // With nothing to carry a sheep to, the item that makes such a thing is bought instead, or
        // earned for.
        thing ? mHand.CarrySheepTo(thing) : Get(otherwise);
    }
    void BuyRoom(Resource resource);
    bool BuyLand();
    void TakePhoto()
    {
        mPlayer.Tap(GlobalGameObjects::ScreenshotDisplay()->GetButton());
        mPlayer.Wait(2);
        const SceneObject* share = Scenes::Named("ShareButton");
        if (!share)                                     // the button was on its way back
            return;
        mPlayer.Tap(share);
        mPlayer.Wait(1);
        mPlayer.Back();
        mPlayer.Wait(1);
    }
    void Shear()
    {
        // Lambs and shorn sheep have nothing to give. Without a sheep or scissors it plays, which
        // brings in stars.
        const SceneObject* woolly = SheepThat([](const FlockSheep& sheep) { return !sheep.IsBaby() && sheep.GetWoolSize() > WoolSizeController::WoolSize::kSizeNone; });
        if (!woolly || !Buy("ItemScissors"_item, woolly))
            Play();
    }

    // ---- tasks, and how it solves them
    struct Running
    {
        // The name of the task's class, as "ChallengeSheepEat". It is the key of mTries, mProgress
        // and mRunning; mSkills uses the short form.
        std::string name;
        std::shared_ptr<Challenge> challenge;
    };
    // The tasks that run now. Pages of the book are challenges too, but the reader takes care of
    // those.
    static std::vector<Running> Tasks()
    {
        std::vector<Running> tasks;
        for (const ClassInfo type : ClassInfo::List<Challenge>())
            if (const auto task = ChallengeController::GetChallenge(type); task && task->GetChallengeType() != Challenge::ChallengeType::Adventure)
                tasks.push_back({ type.name(), task });
        return tasks;
    }
    // What to do for a task, by its short name. Each call is one try that may fall short, as
    // DoTask comes back to it in later turns. Tasks that aren't listed are declined in Answer. The
    // functions hold this object's address, so a copied Regular would still act through the first
    // one.
    const std::map<std::string, std::function<void()>> mSkills = {
        { "SheepEat", [&] { CarryTo(Thing({ kConsumableGrass, kConsumableClover }), "ItemGrassSeedling"_item); } },
        { "SheepDrink", [&] { if (const auto* puddle = Thing({ kPuddlePuddle })) mHand.CarrySheepTo(puddle); else mHand.MakeRain(0); } },
        { "FeedApples", [&] { Get("ItemApple"_item); } },
        { "FetchWater", [&] { if (const auto* well = Thing({ kPropWell })) mHand.TapOn(well); else Get("ItemWell"_item); mPlayer.Wait(5); } },
        { "Puddles", [&] { mHand.MakeRain(0); } },
        { "GrowGrass", [&] { mHand.MakeRain(0); } },
        { "GrowFlowers", [&] { mHand.MakeRain(10); } },
        { "BabyMilk", [&] { Get("ItemMilkBottle"_item, SheepThat([](const FlockSheep& sheep) { return sheep.IsBaby(); })); } },
        { "MorningCoffee", [&] { Get("ItemCoffee"_item, SheepThat([](const FlockSheep& sheep) { return sheep.Get<SheepStateMachine>()->Is<StateSleeping>(); })); } },
        { "BuyCampfire", [&] { Get("ItemCampFire"_item); } },
        { "CollectHappystars", [&] { Play(); } },
        { "CollectPetals", [&] { Earn(Petal); } },
        { "CollectWood", [&] { Earn(Wood); } },
        { "CollectWool", [&] { Shear(); } },
        { "PlantRandom", [&] { BuyAny(ShopItem::ShopItemCategory::kPlant); } },
        { "BuyTree", [&] { Get("ItemTreeSeedling"_item); } },
        { "DecoItems", [&] { BuyAny(ShopItem::ShopItemCategory::kDecoObjects); } },
        { "DecoCategory", [&] { DecorateAsAsked(); } },
        { "IncreasePasture", [&] { if (!BuyLand()) Earn(mTurns % 2 ? Wood : Wool); } },
        { "ChangeEnvironment", [&] { Travel(); } },
        { "NewSheep", [&] { if (!Breed()) Play(); } },
        { "ShearAllSheep", [&] { Shear(); } },
        { "ColorRandom", [&] { BuyAny(ShopItem::ShopItemCategory::kSheepColor); } },
        { "HatRandom", [&] { BuyAny(ShopItem::ShopItemCategory::kSheepHat); } },
        { "ColorSpecific", [&] { BuyNamed("ChallengeColorSpecific"); } },
        { "HatSpecific", [&] { BuyNamed("ChallengeHatSpecific"); } },
        { "ThrowSheep", [&] { mHand.Throw(); } },
        { "SheepRoll", [&] { mHand.PullTail(); } },
        { "FarRoll", [&] { mHand.PullTail(); } },
        { "HitSheep", [&] { mHand.PullTail(); } },
        { "SheepImpact", [&] { DropOntoAnother(); } },
        { "PlayTrampoline", [&] { CarryTo(Thing({ kPropTrampoline }), "ItemTrampoline"_item); } },
        { "PlaySwing", [&] { CarryTo(Thing({ kPropSwing }), "ItemSwing"_item); mPlayer.Wait(5); } },
        { "PlaySeesaw", [&] { CarryTo(Thing({ kPropSeesaw }), "ItemSeeSaw"_item); } },
        { "MergeClouds", [&] { mHand.MergeClouds(); mPlayer.Wait(2); } },
        { "SplitClouds", [&] { mHand.SplitCloud(); mPlayer.Wait(2); } },
        { "ExtinguishCampfire", [&] { mHand.MakeRain(5); } },
        { "SleepLightning", [&] { Strike(); } },
        { "BabyLightning", [&] { Strike(); } },
        { "ReigniteCampfire", [&] { mHand.StrikeWithLightning(Thing({ kPropCampfire })); } },
        { "DestroyFlower", [&] { mHand.StrikeWithLightning(Thing({ kConsumableFlower })); } },
        { "DestroyMushrooms", [&] { mHand.StrikeWithLightning(Thing({ kConsumableMushroom })); } },
        { "DestroyTree", [&] { mHand.StrikeWithLightning(Thing({ kPropTree })); } },
        { "Snowball", [&] { mHand.PullTail(); } },
        { "SnowballRescue", [&] { mHand.PullTail(); FreeFromSnow(); } },
        { "DrenchSheep", [&] { mHand.MakeRain(4); } },
        { "Sled", [&] { CarryTo(Thing({ kPropSledge }), "ItemSledge"_item); } },
        { "Bird", [&] { if (const auto* house = Thing({ kPropBirdhouse })) mHand.TapOn(house); else Get("ItemBirdhouse"_item); mPlayer.Wait(4); } },
        { "RemoveObject", [&] { if (!ThrowAway()) Get("ItemFence001"_item); } },
        { "PhotoRoll", [&] { const SceneObject* sheep = mHand.SheepInView(); PullTailOf(sheep); TakePhoto(); } },
        { "SheepWish", [&] { FulfilWish(); } },
        { "PhotoShare", [&] { TakePhoto(); } },
        { "PhotoFly", [&] { const Vector2 place = mPlayer.PlaceOf(mHand.SheepInView()); mPlayer.Throw(place, place + Vector2(30, 250)); TakePhoto(); } },
        { "PhotoNaked", [&] { Shear(); TakePhoto(); } },
        { "PhotoConversation", [&] { TakePhoto(); } },
        { "PhotoCameraLook", [&] { mPlayer.Tap(mHand.SheepInView()); TakePhoto(); } },
        { "Discount", [&] { Get(GlobalGameObjects::DiscountManager()->currentDiscountItem() ? GlobalGameObjects::DiscountManager()->currentDiscountItem()->itemIdentifier : NO_ITEM); } },
    };
    // Cuts off everything up to the end of "Challenge", which has nine letters:
    // "ChallengeSheepEat" becomes "SheepEat".
    static std::string Short(const std::string& challenge) { return challenge.substr(challenge.find("Challenge") + 9); }
    // Takes the full class name, unlike mSkills. The task has to be running, since its item is
    // read without asking; it is, when called as that task's skill.
    void BuyNamed(const char* task) { Get(ChallengeController::GetChallenge(ClassInfo::Find<Challenge>(task))->mItem); }
    void DecorateAsAsked()
    {
        using enum ShopItem::ShopItemCategory;
        const auto category = Ware(ChallengeController::GetChallenge(ClassInfo::Find<Challenge>("ChallengeDecoCategory"))->mItem).category;
        // Only these four categories belong to a land. Others aren't in the map and are bought
        // wherever the flock is.
        static const std::map<ShopItem::ShopItemCategory, Environments> places = { { kFarm, Environments::kFarm }, { kPirate, Environments::kPirate }, { kWildWest, Environments::kWildWest }, { kWinter, Environments::kWinter } };
        // The journey takes up this try; the purchase follows when the task comes up again.
        if (const auto place = places.find(category); place != places.end() && place->second != GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment())
            return mReader.TravelTo(place->second);
        BuyAny(category);
    }
    void FreeFromSnow()
    {
        for (const SceneObject* ball : ObjectPool::GetInstance().GetObjectsInPasture(kSheepSnowball))
            mHand.TapOn(ball);
        mPlayer.Wait(3);
    }
    // Gets rid of one thing, the first found of fence, stone and barrow. It has to be held when
    // the bin is tapped. True means that there was something to hold, even if no bin showed up.
    bool ThrowAway()                                    // what it has most of
    {
        for (const auto type : { kPropFence, kPropStone, kPropBarrow })
            if (const SceneObject* thing = mHand.Any(type))
            {
                mHand.LookFor(thing);
                mHand.Hold(thing);
                if (const SceneObject* bin = Scenes::Named("Button_DustBin"))
                    mPlayer.Tap(bin);
                mPlayer.Wait(1);
                return true;
            }
        return false;
    }
    void PullTailOf(const SceneObject* sheep)
    {
        if (const auto* tail = sheep->InChildren<SheepPartTailCollider>())
        {
            // Pulls away from the body: a tail to the left of the sheep's middle goes 180 further
            // left, any other 180 to the right.
            const Vector2 place = mPlayer.PlaceOf(tail->object());
            mPlayer.Drag(place, place + Vector2(place.x < mPlayer.PlaceOf(sheep).x ? -180 : 180, 0));
        }
    }
    // As the bubble shows that comes when a finger stays on a sheep.
    void FulfilWish()
    {
        using enum SheepNeedSolution::Solution;
        const SceneObject* sheep = mHand.SheepInView();
        // The press has to last, as a short tap wouldn't bring up the bubble. If no need shows
        // after it, there is nothing to fulfil.
        mPlayer.Press(mPlayer.PlaceOf(sheep), 1.2f);
        const auto& wish = sheep->Get<SheepNeedHandler>()->currentNeed();
        if (!wish)
            return;
        // Made anew at each call, because the functions refer to this sheep. For a hat or a colour
        // one fixed item will do. A wish that isn't in the map is left alone.
        const std::map<SheepNeedSolution::Solution, std::function<void()>> gifts = {
            { kApple, [&] { Get("ItemApple"_item, sheep); } }, { kBanana, [&] { Get("ItemBanana"_item, sheep); } }, { kBlackberry, [&] { Get("ItemBlackberry"_item, sheep); } },
            { kWaterBucket, [&] { Get("ItemWater"_item, sheep); } }, { kCoffee, [&] { Get("ItemCoffee"_item, sheep); } }, { kMilk, [&] { Get("ItemMilkBottle"_item, sheep); } },
            { kInjection, [&] { Get("ItemInjection"_item, sheep); } }, { kHotWaterBottle, [&] { Get("ItemHotWaterBottle"_item, sheep); } }, { kScissors, [&] { Get("ItemScissors"_item, sheep); } },
            { kHat, [&] { Get("ItemHatBasecap"_item, sheep); } }, { kColor, [&] { Get("ItemColorGrey"_item, sheep); } }, { kCuddle, [&] { mPlayer.Tap(sheep); mPlayer.Wait(3); } },
            { kThrow, [&] { Toss(sheep); } },
            { kRoll, [&] { PullTailOf(sheep); mPlayer.Wait(4); } }, { kGrass, [&] { CarryTo(Thing({ kConsumableGrass }), "ItemGrassSeedling"_item); } },
            { kTrampoline, [&] { CarryTo(Thing({ kPropTrampoline }), "ItemTrampoline"_item); } }, { kPuddle, [&] { if (const auto* puddle = Thing({ kPuddlePuddle })) mHand.CarrySheepTo(puddle); } },
        };
        if (const auto gift = gifts.find(wish->solution); gift != gifts.end())
            gift->second();
    }
    void DropOntoAnother()
    {
        const SceneObject* first = mHand.SheepInView();
        // The x is 0 for an empty entry and for the sheep itself, so the check for 150 to 1130
        // rejects both along with those near or beyond the edges.
        for (const Ref<FlockSheep>& other : GlobalGameObjects::FlockManager()->mSheeps)
            if (const float x = other && other->object() != first ? mPlayer.PlaceOf(other->object()).x : 0; x > 150 && x < 1130)
            {
                // The finger lets go 200 above the other sheep, so that the first falls onto it.
                // Without a second one in view it is simply thrown, below.
                mPlayer.Drag(mPlayer.PlaceOf(first), mPlayer.PlaceOf(other->object()) + Vector2(0, 200), 0.7f);
                return mPlayer.Wait(3);
            }
        mHand.Throw();
    }
    void Strike() { mHand.StrikeWithLightning(mHand.SheepInView()); }
    void Toss(const SceneObject* sheep)
    {
        mHand.LookFor(sheep);
        // Asked after LookFor, which may move the view.
        const Vector2 place = mPlayer.PlaceOf(sheep);
        // Towards the middle: from x 300 it flies to the right, from x 900 to the left, and so
        // rather stays in view.
        mPlayer.Throw(place, place + Vector2(place.x < 640 ? 150 : -150, 200));
        mPlayer.Wait(4);
    }
    void Play()                                         // with the saddest
    {
        const auto& flock = GlobalGameObjects::FlockManager()->mSheeps;
        // Empty entries count as mood 1000 and come last. If the smallest is empty all the same,
        // or the flock has no entries, there is nobody to play with.
        const auto saddest = std::ranges::min_element(flock, {}, [](const Ref<FlockSheep>& sheep) { return sheep ? sheep->mood : 1000; });
        if (saddest == flock.end() || !*saddest)
            return;
        const SceneObject* sheep = (*saddest)->object();
        // Lambs are tossed in every turn, grown sheep in odd ones; in even ones their tail is
        // pulled.
        if (mTurns % 2 || (*saddest)->IsBaby())
            Toss(sheep);
        else
        {
            mHand.LookFor(sheep);
            PullTailOf(sheep);
            mPlayer.Wait(4);
        }
        // Play brings stars, which are picked up at once.
        Collect();
    }
    void Travel();

    // ---- its diary
    struct TenMinutes
    {
        int level = 0;
        int sheep = 0;
        std::string place;
        std::vector<std::string> news;
        std::vector<std::string> offered;               // tasks
        std::vector<std::string> solved;
        // Sums of the rises between two looks. What was spent isn't subtracted.
        std::map<Resource, int> earned;
        std::map<Resource, double> full;                // seconds
        std::map<Resource, int> room;
        double seconds = 0;
    };
    void Note();
    void NoteLosses();
    void WriteLastTenMinutes();
    // Each piece of news counts once in the whole run, in the ten minutes when it first came. It
    // also sets back the time after which GoShopping finds things boring.
    void Add(const std::string& what)
    {
        if (!mSeen.insert(what).second)
            return;
        mDiary.back().news.push_back(what);
        mLastNews = mPlayed;
    }

    Player& mPlayer;
    Reader mReader;
    // A reference into mReader, so it has to stay below it.
    Newcomer& mHand;
    size_t mTurns = 0;
    std::map<std::string, int> mTries;                  // of a task, since it got on
    std::map<std::string, float> mProgress;             // its best
    // Counts tries to buy something for the first time, also those that failed; after three
    // GoShopping gives up on it.
    std::map<ItemEnum, int> mBought;
    std::map<ItemEnum, size_t> mFailures;               // the turn of the last one
    Date mLastLook;
    double mPlayed = 0;
    double mLastNews = 0;
    // Starts with one entry, as the code takes the last one without asking whether there is any.
    std::vector<TenMinutes> mDiary = std::vector<TenMinutes>(1);
    std::set<std::string> mSeen;
    std::map<ObjectPool::ObjectType, std::set<int>> mLooks;             // of each thing
    std::map<Resource, int> mHeld;
    // The tasks at the last look. Those that are missing at the next one were solved or given up.
    std::set<std::string> mRunning;
    std::string mFlock;                                 // when last looked at
};

// Deals with an open dialog. Offers and questions about a task are decided here; the reader
// handles all others. It also completes DoTask's way of giving up: the tap on the balloon opens
// the task's dialog, and as its tries are used up, the answer is to remove it.
void Regular::Answer()
{
    const auto asked = PopupQueue::currentlyOpenPopupParameters();
    // Null for a dialog of another kind, which then goes to the reader.
    const auto* offer = dynamic_cast<const PopupQueue::PopupChallengeParameters*>(asked.get());
    if (!offer || !Scenes::Named("ButtonRemove"))
        return mReader.Step();
    mPlayer.Wait(1);
    std::string name;
    // The dialog knows just the text of the task, so its class is found by comparing descriptions.
    for (const Running& task : Tasks())
        if (task.challenge->GetChallengeDescription() == offer->Description)
            name = task.name;
    if (offer->Headline == "T_CHALLENGE_HEADLINE_NEW" && !name.empty())
    {
        mDiary.back().offered.push_back(Short(name));
        Add("task " + Short(name));
        // A task may be offered again later; then it starts with all its tries.
        mTries[name] = 0;
        mProgress[name] = 0;
    }
    const bool isKnown = mSkills.contains(Short(name)) && mTries[name] < kPatience;
    mHand.Write("is asked: " + name + (isKnown ? "" : ", and won't"));
    mPlayer.Tap(Scenes::Named(isKnown ? "ButtonConfirm" : "ButtonRemove"));
    mPlayer.Wait(1);
}

// One turn. What blocks the game comes first: an open dialog, a flock without sheep, a thing that
// is still to be placed, a mark above a sheep. Then lessons or the book, then collecting, and
// whichever of the remaining occupations first reports that it did something.
void Regular::Step()
{
    ++mTurns;
    if (GlobalGameObjects::PopupManager()->IsPopupOpen())
        return Answer();
    if (!mHand.Sheep())                                 // the last one has died
    {
        Buy("ItemBuySheep"_item);
        return Collect();
    }
    if (PlaceablePropInputHandler::currentlyPlaced())
        return mReader.Step();
    if (const Ref<SceneObject> mark = Scenes::Named("exclamationMark"); mark && mark->activeInTree())
    {
        // LookFor may let time pass, in which the mark can vanish; the Ref then turns empty, which
        // is why it is asked again.
        mHand.LookFor(mark);
        if (mark)                                       // its sheep may have died meanwhile
            mPlayer.Tap(mark);
        return mPlayer.Wait(1.5f);
    }
    // Lessons come first, and the book has its turn.
    const bool isLearning = !TutorialSystem::IsTutorialFinished<TutorialMushroom>();
    // While learning, three of four turns go to the reader; later, one of eight.
    if (isLearning ? mTurns % 4 != 0 : mTurns % 8 == 0)
        return mReader.Step();
    Collect();
    // Turn 5 is for shopping, turn 10 for provisions, turn 22 for breeding if there are fewer than
    // eight sheep, each unless Help was needed before. During the lessons just turns that divide
    // by four get here, and none of these remainders fits them: then it helps, solves tasks or
    // plays.
    if (Help() || (mTurns % 4 == 1 && GoShopping()) || (mTurns % 8 == 2 && Provide()) || (mTurns % 16 == 6 && GlobalGameObjects::FlockManager()->GetSheepCount() < 8 && Breed()))
        return;
    if (!DoTask())
        Play();
}

// Makes one try at one of the running tasks, or moves towards giving it up. False if there is none
// it knows how to solve, so that the turn can be used for play.
bool Regular::DoTask()
{
    std::vector<Running> tasks = Tasks();
    if (tasks.size() > 1)                               // that one takes its time
        std::erase_if(tasks, [](const Running& task) { return task.challenge->GetChallengeType() == Challenge::ChallengeType::GemQuest; });
    // Asked after the removal, since that may have left nothing.
    if (tasks.empty())
        return false;
    // Halving the turn's number gives a task two turns in a row before the next has its go. With
    // three tasks, turns 6 and 7 take the first, 8 and 9 the second.
    const Running& task = tasks[mTurns / 2 % tasks.size()];
    const auto skill = mSkills.find(Short(task.name));
    if (skill == mSkills.end())
        return false;
    // Any progress beyond the best so far gives all tries back, so a slow task isn't dropped as
    // long as it gets on.
    if (const float progress = task.challenge->GetProgress(); progress > mProgress[task.name])
    {
        mProgress[task.name] = progress;
        mTries[task.name] = 0;
    }
    const auto refuse = GlobalGameObjects::ChallengeController()->GetChallengeRefusedCallback(task.challenge, nullptr);
    // The try is counted before it is made, so the seventh without progress is already used for
    // giving up. A task without a callback goes on being tried.
    if (++mTries[task.name] >= kPatience && refuse)             // lessons and gem quests can't be refused
    {
        mHand.Write("gives up " + task.name);
        // Tries 7 to 10 tap the balloon, as a player would, and leave the refusal to Answer. From
        // the eleventh on the callback is called directly, since the taps evidently didn't get
        // through.
        if (mTries[task.name] > kPatience + 3)                     // others hang before its balloon
            refuse();
        else if (const SceneObject* balloon = GlobalGameObjects::ChallengeController()->GetBalloonObject(task.name))
        {
            mHand.LookFor(balloon);
            mPlayer.Tap(balloon);
            mPlayer.Wait(1);
        }
        return true;
    }
    mHand.Write("task: " + task.name);
    static const std::set<std::string> inTheSnow = { "Sled", "Snowball", "SnowballRescue" };
    // These can be solved in the snow only, so elsewhere the try is spent on the journey.
    if (inTheSnow.contains(Short(task.name)) && GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment() != Environments::kWinter)
        mReader.TravelTo(Environments::kWinter);
    else
        skill->second();
    return true;
}

// The one that suffers most, with what it asks for.
bool Regular::Help()
{
    // The lowest value is the most urgent. Sheep without an attentionValue ask for nothing and are
    // passed over.
    const FlockSheep* loudest = nullptr;
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (sheep && sheep->attentionValue && (!loudest || sheep->attentionValue->value() < loudest->attentionValue->value()))
            loudest = sheep;
    // Every other turn is kept free, or a flock in constant need would leave no time for tasks and
    // shopping.
    if (mTurns % 2 || !loudest)
        return false;
    const SceneObject* sheep = loudest->object();
    // True if there was such a thing, whether or not the sheep really got there.
    const auto bring = [&](std::initializer_list<ObjectPool::ObjectType> things) {
        const SceneObject* thing = NearestTo(*sheep, things);
        if (thing)
            mHand.CarrySheepTo(thing, sheep);
        return thing != nullptr;
    };
    // The ways are tried from left to right until one reports success. Where rain ends the row it
    // counts as success, and the turn is over; with poison, illness and cold all ways can fail,
    // and the turn goes on with something else.
    switch (loudest->attentionValue->need)
    {
    case SheepNeeds::kEat:
        return bring({ kConsumableGrass, kConsumableClover }) || Buy("ItemGrassSeedling"_item) || (mHand.MakeRain(0), true);
    case SheepNeeds::kDrink:
        return Buy("ItemWater"_item, sheep) || bring({ kPuddlePuddle }) || (mHand.MakeRain(3), true);
    case SheepNeeds::kPoison:
    case SheepNeeds::kHealth:
        return bring({ kConsumableHerb }) || Buy("ItemInjection"_item, sheep) || Buy("ItemHerbSeedling"_item);
    case SheepNeeds::kPlay:
        return Toss(sheep), true;
    case SheepNeeds::kHeat:
        return Buy("ItemHotWaterBottle"_item, sheep) || bring({ kPropCampfire }) || Buy("ItemCampFire"_item);
    default:
        return false;                                   // it sleeps, or finds somebody to love
    }
}

// Measured on the pasture, not on the screen, and across all the kinds together. Null if there is
// none.
const SceneObject* Regular::NearestTo(const SceneObject& sheep, std::initializer_list<ObjectPool::ObjectType> things)
{
    const SceneObject* nearest = nullptr;
    const auto distance = [&](const SceneObject* thing) { return Distance(thing->transform()->position(), sheep.transform()->position()); };
    for (const auto type : things)
        for (const SceneObject* thing : ObjectPool::GetInstance().GetObjectsInPasture(type))
            if (!nearest || distance(thing) < distance(nearest))
                nearest = thing;
    return nearest;
}

// Enough to eat and to drink for all, before somebody asks.
bool Regular::Provide()
{
    const int sheep = GlobalGameObjects::FlockManager()->GetSheepCount();
    const auto count = [](ObjectPool::ObjectType type) { return ObjectPool::GetInstance().GetObjectCount(type); };
    // Seedlings count as food to come, or it would buy more while they grow. Five sheep need three
    // plants: 1 + 5 / 2.
    if (count(kConsumableGrass) + count(kConsumableClover) + count(kConsumableGrassSeedling) < 1 + sheep / 2)
        return Buy("ItemGrassSeedling"_item) || (mHand.MakeRain(0), true);
    // One puddle is enough, and it rains just when there is none. False means that nothing was
    // needed, so the turn can go on.
    return count(kPuddlePuddle) == 0 && (mHand.MakeRain(3), true);
}

// A flower for each of two, a place beside each other, and a cloud for their heart.
bool Regular::Breed()
{
    // Needs a pair and room for another sheep; otherwise false, and the turn is used for something
    // else.
    if (!GlobalGameObjects::FlockManager()->IsNewSheepAllowed() || GlobalGameObjects::FlockManager()->GetSheepCount() < 2)
        return false;
    // A seedling that is growing holds back the next purchase. It still goes on to bring two
    // together then.
    if (ObjectPool::GetInstance().GetObjectCount(kConsumableFlower) < 2 && ObjectPool::GetInstance().GetObjectCount(kConsumableFlowerSeedling) == 0)
        return Buy("ItemFlowerSeedling"_item);
    mHand.BringTogether();
    // The heart may not appear; that try was in vain, but still took the turn.
    if (mHand.Any(kSheepHeart))
    {
        mPlayer.Wait(2);                                // it rises
        mHand.BringCloudTo(mHand.FirstInView(kSheepHeart));
        mPlayer.Wait(3);
    }
    return true;
}

// Everything that lies in view, and what glitters.
void Regular::Collect()
{
    // Leaves a margin at the edges, where a tap might hit buttons instead.
    const auto isInView = [&](const SceneObject* thing) { const Vector2 place = mPlayer.PlaceOf(thing); return place.x > 60 && place.x < 1220 && place.y > 20 && place.y < 660; };
    // Shared by all three kinds: no more than six taps in a call, so that collecting doesn't use
    // up the turn.
    int taps = 0;
    const auto tap = [&](const SceneObject* thing) {
        mPlayer.Tap(thing);
        mPlayer.Wait(0.3f);
        ++taps;
    };
    // A store that is full is skipped, as there is no room for more. Flying stars have no
    // ItemSpawner and can be taken at any time; flowers and trees have to be ripe. A tap can open
    // a dialog, after which no more is touched.
    for (const auto& [type, resource] : { std::pair(kDefaultResourceStarFlying, HappyStars), std::pair(kConsumableFlower, Petal), std::pair(kPropTree, Wood) })
        if (!Purse().IsAtResourceLimit(resource))
            for (const SceneObject* thing : ObjectPool::GetInstance().GetObjectsInPasture(type))
                if (const auto* gifts = thing->Get<ItemSpawner>(); taps < 6 && isInView(thing) && (!gifts || gifts->canBeHarvested()) && !GlobalGameObjects::PopupManager()->IsPopupOpen())
                    tap(thing);
}

void Regular::Travel()
{
    EnvironmentsManager& places = *GlobalGameObjects::EnvironmentsManager();
    // Goes round the four lands, starting after the current one: from number 2 it tries 3, 0 and
    // 1. It travels just to those already paid for, and stays where it is if there are none.
    for (int i = 1; i < 4; ++i)
    {
        const auto next = static_cast<Environments>((static_cast<int>(places.CurrentEnvironment()) + i) % 4);
        if (places.GetEnvironmentData(next).GetState() == EnvironmentData::State::kStateAvailable)
            return mReader.TravelTo(next);
    }
}

// Land, sheep, and whatever is new. Who has seen nothing new for a while looks for it somewhere else.
bool Regular::GoShopping()
{
    constexpr double kBoring = 240;                     // seconds
    if (mPlayed > mLastNews + kBoring)
    {
        // Set back here too, although the journey itself may bring nothing new. Otherwise every
        // later shopping turn would travel on.
        mLastNews = mPlayed;
        return Travel(), true;
    }
    EnvironmentsManager& places = *GlobalGameObjects::EnvironmentsManager();
    // In this order, and as soon as the stars in the purse cover the price.
    for (const Environments place : { Environments::kWinter, Environments::kPirate, Environments::kWildWest })
        if (const EnvironmentData& data = places.GetEnvironmentData(place); data.GetState() == EnvironmentData::State::kStateBuyable && data.GetFinalPrice() <= Held(HappyStars))
            return mReader.TravelTo(place), true;
    // Room is bought for a full store if the gems suffice. Stars have precedence: the others wait
    // until the store for stars can hold the price of a sheep. At a limit of 20 and a price of 30,
    // wool may stay full, since no amount of saving would pay for the sheep.
    for (const Resource store : kStores)
        if (Purse().IsAtResourceLimit(store) && (store == HappyStars || Purse().ResourceMax().at(HappyStars) >= Ware("ItemBuySheep"_item).itemPrice[0].amount) && !Purse().IsResourceStorageMaxed(store) && Purse().GetPriceForStorageUpgrade(store) <= Held(Gem))
            return BuyRoom(store), true;
    if (BuyLand())
        return true;
    if (GlobalGameObjects::FlockManager()->IsNewSheepAllowed() && CanBuy("ItemBuySheep"_item))
        return Buy("ItemBuySheep"_item);
    // Looks for the first affordable item that was never used. Three failures, or one in the last
    // hundred turns, rule it out, so that a thing without a place can't hold up all the others.
    for (const ShopItem* item : ShopItemHolder::GetInstance()->GetAllShopItems())
        if (const ItemEnum name = item->itemIdentifier; item->category < ShopItem::ShopItemCategory::kCheat && !item->itemPrice.empty() && name != "ItemGoblet"_item && name != "ItemSexChange"_item && item->uses() == 0 && mBought[name] < 3 && !HasJustFailed(name) && CanBuy(name))
        {
            // Counted before the purchase, so that a failed one counts as well.
            mBought[name]++;
            return Buy(name), true;
        }
    // What is full is spent on something that it has already, rather on what it has few of: they come in several looks.
    for (const Resource store : kStores)
        if (Purse().IsAtResourceLimit(store))
        {
            // Gathers what is paid at least partly with the full resource and was used fewer than
            // eight times; the least used is bought. With uses 5, 2 and 7 it takes the second.
            std::vector<ItemEnum> choice;
            for (ShopItem* item : ShopItemHolder::GetInstance()->GetAllShopItems())
                if (item->category >= ShopItem::ShopItemCategory::kSheepHat && item->category < ShopItem::ShopItemCategory::kCheat && item->uses() < 8 && !HasJustFailed(item->itemIdentifier)
                    && CanBuy(item->itemIdentifier) && std::ranges::find(item->itemPrice, store, &CurrencyPrices::resource) != item->itemPrice.end())
                    choice.push_back(item->itemIdentifier);
            if (!choice.empty())
                return Buy(*std::ranges::min_element(choice, {}, [](ItemEnum item) { return Ware(item).uses(); })), true;
        }
    // With nothing else to buy, a sheep with at least medium wool is shorn, unless the wool would
    // find no room.
    const SceneObject* thick = SheepThat([](const FlockSheep& sheep) { return !sheep.IsBaby() && sheep.GetWoolSize() >= WoolSizeController::WoolSize::kSizeMedium; });
    return thick && !Purse().IsAtResourceLimit(Wool) && Buy("ItemScissors"_item, thick);
}

// On either side, but new things come with that on the right.
bool Regular::BuyLand()
{
    using enum PastureLimitter::PastureSide;
    const PastureLimitter& land = *GlobalGameObjects::PastureLimitter();
    std::vector<SceneObject*> signs = ObjectPool::GetInstance().GetObjectsInPasture(kPropIncreasePastureSign);
    // From left to right, so that the first sign belongs to the left side and the last to the
    // right.
    std::ranges::sort(signs, {}, [](const SceneObject* sign) { return sign->transform()->position().x; });
    for (const auto side : { kSideRight, kSideLeft })
        if (const auto price = land.GetPriceForUpgrade(side); !signs.empty() && !price.empty() && ResourceManager::GetMissingResources(price).empty())
        {
            // Success is read from the flock's limit, which grows with the land.
            const int room = GlobalGameObjects::FlockManager()->maxSheep();
            mHand.TapOnBoard(side == kSideLeft ? signs.front() : signs.back());
            mPlayer.Wait(1);
            // The reader taps through the dialogs, four at most, so that one which doesn't close
            // can't keep it here.
            for (int i = 0; i < 4 && GlobalGameObjects::PopupManager()->IsPopupOpen(); ++i)
                mReader.Step();
            mPlayer.Wait(4);
            // The first side that can be paid settles it. If its purchase fails, the other isn't
            // tried in this call.
            return GlobalGameObjects::FlockManager()->maxSheep() > room;
        }
    return false;
}

// Its counter leads to where room for it is sold.
void Regular::BuyRoom(Resource resource)
{
    mHand.CloseShop();
    mHand.Write("buys room for " + NameOf(resource));
    ResourceDisplay& counters = *GlobalGameObjects::ResourceDisplay();
    // Shown for as long as it is needed to be tapped; ReleaseResource at the end is its
    // counterpart and has to be reached on every way.
    counters.ShowResource(resource, true);
    mPlayer.Wait(1);
    mPlayer.Tap(counters.GetResourceDisplay(resource));
    // The grid is asked for first, because the popup is used without a check. Should it not come
    // within five seconds, nothing is bought, and Back still follows.
    if (mPlayer.WaitUntil([] { return Scenes::First<FlexGridLayout>() && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 5))
        mPlayer.Tap(Scenes::First<FlexGridLayout>()->GetModuleAtPosition(0, 1)->object()->Find("Root"));
    mPlayer.Wait(1);
    mPlayer.Back();
    mPlayer.Wait(1);
    counters.ReleaseResource(resource);
}

// ---------------------------------------------------------------- The diary

void Regular::Note()
{
    // The exchange hands out the time of the last look and stores the new one in the same step, so
    // no time is lost between two looks.
    const double passed = Date::Now().SecondsSince(std::exchange(mLastLook, Date::Now()));
    // At 595 seconds played and 10 passed, 605 / 600 gives 1, which the single entry doesn't
    // cover: its row is printed and the next begins. An entry is thus printed when its time is
    // over; one that is still running at the end isn't.
    if (static_cast<size_t>((mPlayed + passed) / 600) >= mDiary.size())
    {
        WriteLastTenMinutes();
        mDiary.emplace_back();
    }
    mPlayed += passed;
    TenMinutes& now = mDiary.back();
    now.seconds += passed;
    now.level = GlobalGameObjects::PlayerStats()->Level();
    now.sheep = GlobalGameObjects::FlockManager()->GetSheepCount();
    NoteLosses();
    now.place = NameOf(GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment()).substr(1);
    for (const Resource store : { HappyStars, Wool, Wood, Petal, Gem })
    {
        // Compares with the last look and adds just the rises: from 12 to 9 to 14 gives 5. What is
        // spent and earned between two looks cancels out. At the very first look everything in the
        // purse counts as earned.
        now.earned[store] += std::max(0, Held(store) - mHeld[store]);
        mHeld[store] = Held(store);
        now.room[store] = Purse().ResourceMax().at(store);
        // The whole time since the last look goes by how the store is now.
        now.full[store] += Purse().IsAtResourceLimit(store) ? passed : 0;
    }
    // An item is news when it can be paid for the first time, not when it is unlocked. The four
    // letters cut off are "Item".
    for (const ShopItem* item : ShopItemHolder::GetInstance()->GetAllShopItems())
        if (item->category < ShopItem::ShopItemCategory::kCheat && !item->IsLocked() && !item->itemPrice.empty() && item->HasEnoughResources())
            Add(NameOf(item->itemIdentifier).substr(4));
    for (const ShopItem* item : ShopItemHolder::GetInstance()->GetAllShopItems())
        for (const SceneObject* thing : item->poolType == kNone ? std::vector<SceneObject*>() : ObjectPool::GetInstance().GetObjectsInPasture(item->poolType))
            if (const auto* look = thing->Get<RandomizableObject>(); look && mLooks[item->poolType].insert(look->GetIndex()).second && mLooks[item->poolType].size() > 1)
                Add(Format("look {0} of {1}", mLooks[item->poolType].size(), NameOf(item->itemIdentifier).substr(4)));
    for (const ClassInfo one : ClassInfo::List<Tutorial>())
        if (TutorialSystem::IsTutorialFinished(one))
            Add((dynamic_cast<const Adventure*>(TutorialSystem::GetTutorial(one)) ? "page " : "lesson ") + one.name());
    // A land can be news twice: when it is offered, and when it is owned.
    for (const Environments place : { Environments::kWinter, Environments::kPirate, Environments::kWildWest })
        if (const auto state = GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(place).GetState(); state != EnvironmentData::State::kStateLocked)
            Add((state == EnvironmentData::State::kStateBuyable ? "offer of " : "LAND ") + NameOf(place).substr(1));
    std::set<std::string> running;
    for (const Running& task : Tasks())
        running.insert(task.name);
    // Gone since the last look means solved, unless its tries were used up or it has no skill, for
    // then it was refused.
    for (const std::string& before : mRunning)
        if (!running.contains(before) && mTries[before] < kPatience && mSkills.contains(Short(before)))
            now.solved.push_back(Short(before));
    mRunning = running;
}

// Who died, and of what.
void Regular::NoteLosses()
{
    using enum StatisticsManager::StatisticsTokenIdentifier;
    // Causes that nobody has died of are left out of the line.
    std::string deaths;
    for (const auto& [cause, name] : { std::pair(DeathHunger, "hunger"), std::pair(DeathThirst, "thirst"), std::pair(DeathPoison, "poison"), std::pair(DeathFrozen, "cold"), std::pair(DeathLightning, "lightning") })
        if (const double number = GlobalGameObjects::StatisticsManager()->GetStatisticsTokenByIdentifier(cause)->number(); number > 0)
            deaths += Format(" {0} {1}", name, number);
    const FlockManager& flock = *GlobalGameObjects::FlockManager();
    const std::string now = Format("FLOCK {0} of {1}, price {2}; died of{3}", flock.GetSheepCount(), flock.maxSheep(), Ware("ItemBuySheep"_item).itemPrice[0].amount, deaths);
    // Written just when something in it has changed, or the log would repeat it after every step.
    if (now != std::exchange(mFlock, now))
        mHand.Write(now);
}

// A row of a table; `grep '^|'` finds them all.
void Regular::WriteLastTenMinutes()
{
    // The head is printed above the first row. That works because Note calls this before it adds
    // the next entry.
    if (mDiary.size() == 1)
        std::printf("| Minutes | Level | Sheep | Tasks solved of those offered | Stars, wool, wood, petals, gems earned | Room for stars, wool, wood, petals | and %% of the time full | New things | Where, and what is new | Solved | Offered |\n"
                    "|---|---|---|---|---|---|---|---|---|---|---|\n");
    const TenMinutes& one = mDiary.back();
    std::string earned;
    std::string room;
    std::string full;
    // Reading with at needs a number for every store. Note fills them all in the same call that
    // adds an entry.
    for (const Resource store : { HappyStars, Wool, Wood, Petal, Gem })
        earned += std::to_string(one.earned.at(store)) + " ";
    for (const Resource store : kStores)
    {
        room += std::to_string(one.room.at(store)) + " ";
        // Seconds full against seconds played: 150 of 600 give 25. At least one second is assumed,
        // so that there is no division by zero.
        full += std::to_string(static_cast<int>(100 * one.full.at(store) / std::max(one.seconds, 1.0))) + " ";
    }
    // The first column is the minute at which the entry ends, 10 for the first and 20 for the
    // second.
    std::printf("| %zu | %d | %d | %zu of %zu | %s| %s| %s| %zu | %s: %s | %s | %s |\n", 10 * mDiary.size(), one.level, one.sheep, one.solved.size(), one.offered.size(), earned.c_str(), room.c_str(),
        full.c_str(), one.news.size(), one.place.c_str(), Text::Join(one.news, ", ").c_str(), Text::Join(one.solved, ", ").c_str(), Text::Join(one.offered, ", ").c_str());
    // A run takes long, and so each row can be read as soon as it is there.
    std::fflush(stdout);
}
}

// DAYS=14 MINUTES=10 HOURS=24: so many visits, so long each, so much later; SEED gives other chances.
TEST(EveningsTest, DISABLED_BringSomethingNew)
{
    // A variable that isn't set gives the default; one that is no number gives 0, as atoi does.
    const auto number = [](const char* name, int otherwise) { const char* value = std::getenv(name); return value ? std::atoi(value) : otherwise; };
    Player player({ .window = Newcomer::HasAlbum(), .lessons = true });
    // One for all visits, so that it remembers what it has seen, bought and failed at from one day
    // to the next.
    Regular regular(player);
    ASSERT_TRUE(player.StartPlaying());
    for (int day = 0; day < number("DAYS", 14); ++day)
    {
        if (day > 0)
        {
            // Not before the first visit, which is the first launch.
            player.ReturnAfter(number("HOURS", 24));
            ASSERT_TRUE(player.StartPlaying());
        }
        regular.PlayFor(static_cast<float>(number("MINUTES", 10)));
    }
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

// What each level brings, what it costs, and how many minutes that takes a player who earns as in Evenings.md.
TEST(EveningsTest, DISABLED_PricesOfEachLevel)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    // Ordered by level, which later gives the order of the rows.
    std::map<int, std::vector<std::pair<float, std::string>>> levels;
    for (const ShopItem* item : ShopItemHolder::GetInstance()->GetAllShopItems())
    {
        if (item->category >= ShopItem::ShopItemCategory::kCheat || item->itemPrice.empty())
            continue;
        // The highest level among all its requirements counts, as all have to be met. One that
        // asks for a land is turned into the level of that land.
        int level = 1;
        bool comesWithLand = false;
        for (const std::unique_ptr<Requirement>& requirement : item->Requirements())
        {
            // Declared outside the condition, as it owns what own points to below.
            std::unique_ptr<LevelRequirement> ofPlace;
            if (const auto* place = dynamic_cast<const EnvironmentRequirement*>(requirement.get()))
                ofPlace = LevelRequirement::GetLevelRequirement(place->GetEnvironment());
            if (const auto* own = ofPlace ? ofPlace.get() : dynamic_cast<const LevelRequirement*>(requirement.get()))
                level = std::max(level, own->GetLevel());
            comesWithLand |= dynamic_cast<const PastureSizeRightRequirement*>(requirement.get()) != nullptr;
        }
        // What the player is taken to earn in ten minutes; the minutes below are as good as these
        // numbers.
        static const std::map<Resource, float> kEarnedInTenMinutes = { { HappyStars, 37 }, { Wool, 23 }, { Wood, 49 }, { Petal, 24 }, { Gem, 4 } };
        std::vector<std::string> price;
        float minutes = 0;
        for (const CurrencyPrices& part : item->itemPrice)
        {
            // Wool and wood have no plural, nor has a single piece: "1 star", "3 petals", "5
            // wool".
            price.push_back(Format("{0} {1}{2}", part.amount, part.resource == HappyStars ? "star" : Text::Lower(NameOf(part.resource)), part.amount == 1 || part.resource == Wool || part.resource == Wood ? "" : "s"));
            // The resources are earned side by side, so the slowest part counts, not the sum: 74
            // stars take 20 minutes and 23 wool take 10, which makes 20.
            minutes = std::max(minutes, 10 * static_cast<float>(part.amount) / kEarnedInTenMinutes.at(part.resource));
        }
        // The star after a name marks goods that also need land on the right. Minutes are rounded
        // up for the text, while sorting uses the exact value.
        levels[level].emplace_back(minutes, Format("{0}{1} {2} ({3})", item->GetLocalizedDisplayName(), comesWithLand ? "*" : "", Text::Join(price, " + "), static_cast<int>(std::ceil(minutes))));
    }
    for (auto& [level, items] : levels)
    {
        // By minutes, so that each row starts with what can be had soonest; equal ones go by their
        // text.
        std::ranges::sort(items);
        std::string row;
        for (const auto& [minutes, item] : items)
            row += (row.empty() ? "" : ", ") + item;
        std::printf("| %d | %s |\n", level, row.c_str());
    }
}
