// A new game, played by touches alone: challenges bring the player to level 5, to a larger storage and into the snow.
// He sees what everybody sees: where things are, what a challenge asks for, and what he can pay.

#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/Shop/ResourceShop/FlexGridModule.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>
#include <set>

using enum ObjectPool::ObjectType;

namespace
{
// Plays a new game through simulated touches until the snow and level 5 are reached, then restarts
// it and compares what was kept. PlayUntil repeats Play; each step first deals with an open popup,
// an item still waiting for its place or a waiting mark, and only then works on the running
// challenges. Answer decides about popups and notes in accepted what was taken on, while skills
// ties a challenge to the action that advances it and the item it needs. The actions go through
// Player, whose waits let the game move on between touches.
class WholeGameTest : public testing::Test
{
protected:
    // ---- what the player sees
    static int Level() { return GlobalGameObjects::PlayerStats()->Level(); }
    static int Held(Resource resource) { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource); }
    static int Room(Resource resource) { return GlobalGameObjects::ResourceManager()->ResourceMax().at(resource); }
    static Environments Place() { return GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment(); }
    // The result is dereferenced at once, so item must be one that the shop holds. CanBuy tests
    // for NO_ITEM before it comes here.
    static ShopItem& Ware(ItemEnum item) { return *GlobalGameObjects::ShopItemHolder()->GetItem(item); }
    // NO_ITEM counts as payable, so skills and challenges that need no ware pass. An affordable
    // ware still fails while it is in its cooldown.
    static bool CanBuy(ItemEnum item) { return item == NO_ITEM || (Ware(item).CanBeBought() && Ware(item).HasEnoughResources() && !Ware(item).IsInCooldown()); }
    bool IsInReach(const SceneObject* object) const
    {
        // Keeps touches away from the screen's borders. In a window of 1280 by 720, x must lie
        // between 150 and 1080 and y between 60 and 620, with the limits themselves excluded.
        const Vector2 place = player.PlaceOf(object);
        return place.x > 150 && place.x < static_cast<float>(Screen::Width()) - 200 && place.y > 60 && place.y < static_cast<float>(Screen::Height()) - 100;
    }
    // Picks at random among the adults within reach, and among the babies only if no adult is.
    // Null means that nobody can be touched right now, so callers have to check.
    SceneObject* AnySheep() const
    {
        for (const ObjectPool::ObjectType type : { kSheepAdult, kSheepBaby })
        {
            std::vector<SceneObject*> flock = ObjectPool::GetInstance().GetObjectsInPasture(type);
            std::erase_if(flock, [&](const SceneObject* sheep) { return !IsInReach(sheep); });
            if (!flock.empty())
                return Random::Pick(flock);
        }
        return nullptr;
    }

    // ---- what the player does
    bool Tap(const char* name)
    {
        // False means that no such object was found and no time has passed, which lets Answer try
        // one button after the other. True only says that a tap was made, not that it had an
        // effect.
        const SceneObject* button = Scenes::Named(name);
        if (!button)
            return false;
        player.Tap(button);
        player.LookAway(0.7f);
        return true;
    }
    // The way is added to the sheep's place on the screen: from (600, 200), a way of (200, 300)
    // ends at (800, 500). With nobody in reach only the waiting remains, so time goes on in either
    // case.
    void Throw(Vector2 way, float watched = 4)
    {
        if (const SceneObject* sheep = AnySheep())
            player.Throw(player.PlaceOf(sheep), player.PlaceOf(sheep) + way);
        player.LookAway(watched);
    }
    void DropOntoAnother()
    {
        const std::vector<SceneObject*> flock = ObjectPool::GetInstance().GetObjectsInPasture(kSheepAdult);
        // The first sheep of the flock is carried to the first other one in reach and let go 200
        // above it, so that it falls down on it. One drop is enough, hence the break. With an
        // empty flock the body never runs and front() is not called.
        for (const SceneObject* sheep : flock)
            if (sheep != flock.front() && IsInReach(sheep) && IsInReach(flock.front()))
            {
                player.Drag(player.PlaceOf(flock.front()), player.PlaceOf(sheep) + Vector2(0, 200), 0.7f);
                break;
            }
        player.LookAway(3);
    }
    void PullTail(float watched = 5)
    {
        const SceneObject* sheep = AnySheep();
        if (const auto* tail = sheep ? sheep->InChildren<SheepPartTailCollider>() : nullptr)
        {
            const Vector2 place = player.PlaceOf(tail->object());
            // Pulls the tail away from the body. With the sheep at x 600, a tail at 640 is drawn
            // to 890 and one at 560 to 310.
            player.Drag(place, place + Vector2(place.x > player.PlaceOf(sheep).x ? 250 : -250, 0));
        }
        player.LookAway(watched);
    }
    void TakePhoto()
    {
        player.Tap(GlobalGameObjects::ScreenshotDisplay()->GetButton());
        player.LookAway(1.5f);
        Tap("ShareButton");
        player.Back();
        player.LookAway(2);
    }
    // Tabs have two levels: a category without a parent has its own tab, any other is reached
    // through its parent's strip. There is no result, since a tap can be lost on the way, so the
    // caller must compare the strip's category afterwards.
    void OpenStrip(ShopItem::ShopItemCategory category)
    {
        using Category = ShopItem::ShopItemCategory;
        ShopHud& shop = *GlobalGameObjects::ShopHud();
        const auto shown = [&] { return shop.GetCurrentItemSelectionInputHandler()->category; };
        const auto tapTab = [&](Category tab, const std::function<bool()>& isThere) {       // again if something took the tap
            // The goal is checked before each tap, so a tab that is already right is left alone.
            // After three vain taps it gives up rather than hang.
            for (int i = 0; i < 3 && !isThere(); ++i)
            {
                player.Tap(shop.GetCategoryInputHandler()->GetCategoryTabForCategory(tab)->object());
                player.LookAway(0.5f);
            }
        };
        tapTab(Category::kNone, [&] { return ShopItemCategoryRelations::GetParentCategoryFor(shown()) == Category::kNone; });   // the way back
        const Category parent = ShopItemCategoryRelations::GetParentCategoryFor(category);
        const Category outer = parent == Category::kNone ? category : parent;
        tapTab(outer, [&] { return shown() == outer; });
        // Either the goal is a tab of its own and nothing is left to do, or the parent's strip did
        // not open, and then the index below would point into the wrong strip.
        if (parent == Category::kNone || shown() != outer)
            return;
        const std::vector<Category> children = ShopItemCategoryRelations::GetChildCategorysFor(parent);
        // The child's position in the list of relations serves as its index in the strip, so both
        // must keep the same order.
        const auto index = static_cast<int>(std::ranges::find(children, category) - children.begin());
        shop.GetCurrentItemSelectionInputHandler()->ShowItem(NO_ITEM, false, index);
        player.Tap(shop.GetCurrentItemSelectionInputHandler()->GetSubCategory(index)->object());
        player.LookAway(0.5f);
    }
    // Its counter leads to where room for it is sold.
    void BuyRoom(Resource resource)
    {
        GlobalGameObjects::ResourceDisplay()->ShowResource(resource, true);
        player.LookAway(1);
        player.Tap(GlobalGameObjects::ResourceDisplay()->GetResourceDisplay(resource));
        // The grid is looked for first, so the popup is only asked about input once the shop's
        // content exists. A tap made earlier could be lost.
        player.WaitUntil([] { return Scenes::First<FlexGridLayout>() && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 5);
        player.Tap(Scenes::First<FlexGridLayout>()->GetModuleAtPosition(0, 1)->object()->Find("Root"));
        player.LookAway(1);
        player.Back();
        player.LookAway(1);
    }
    // Through the shop, where the landscapes have a tab of their own.
    void Travel(const char* landscape)
    {
        ShopHud& shop = *GlobalGameObjects::ShopHud();
        // The chest is tapped below to open the shop, so it has to be closed first. Three steps
        // back are the limit, and a closed shop needs none.
        for (int i = 0; i < 3 && shop.IsShopOnScreen(); ++i)    // it shows something else
        {
            player.Back();
            player.LookAway(1);
        }
        player.Tap(shop.GetChest()->FindNamed("front"));
        player.LookAway(1);
        player.Tap(shop.GetCategoryInputHandler()->GetCategoryTabForCategory(ShopItem::ShopItemCategory::kBackground)->object());
        player.LookAway(1.5f);
        // The landscape is given by the name of its object in the scene, such as Winter_Root. A
        // missing entry is reported here, before the wait for a change that would not come.
        EXPECT_TRUE(Tap(landscape));
        if (PopupQueue::GetCurrentPopup())
            Answer();                                           // gems for the stars that are missing
        player.LookAway(2);
        EXPECT_TRUE(player.WaitUntil([] { return !GlobalGameObjects::EnvironmentsManager()->IsChanging(); }, 60));
        player.LookAway(2);
    }
    // Drags it out of the shop, onto a sheep or a free spot of the pasture.
    void Buy(ItemEnum item)
    {
        // Chosen before the shop opens, but its place is read only when the drag begins, so a
        // sheep that has walked on meanwhile is still met.
        const SceneObject* sheep = AnySheep();
        const bool isForSheep = Ware(item).itemType == ShopItem::ShopItemType::kTypeConsumableItem;
        // What can't be bought now, or has no sheep to go to, costs five seconds of waiting
        // instead. The skill simply gets another turn in a later step.
        if (!CanBuy(item) || (isForSheep && !sheep))
            return player.LookAway(5);
        ShopHud& shop = *GlobalGameObjects::ShopHud();
        if (!shop.IsShopOnScreen())
            player.Tap(shop.GetChest()->FindNamed("front"));
        player.LookAway(0.6f);
        OpenStrip(Ware(item).category);
        ItemSelectionInputHandler& strip = *shop.GetCurrentItemSelectionInputHandler();
        if (strip.category != Ware(item).category)
            return player.Back();                               // something came into the way
        // The strip has to show the item before its icon's place is read, because the drag starts
        // at that point of the screen.
        strip.ShowItem(item, false);
        const Vector2 icon = player.PlaceOf(strip.GetShopHudItemForShopItem(&Ware(item))->object()->FindNamed("_iconSprite"));
        // Consumables go to the sheep. Everything else lands on a random spot with x from 300 to
        // 950 and y from 120 to 300, so repeated purchases don't all ask for the same place.
        player.Drag(icon, isForSheep ? player.PlaceOf(sheep) : Vector2(Random::Float(300, 950), Random::Float(120, 300)), 1);
        player.LookAway(0.5f);
        // Tap waits 0.7 seconds after touching the button. If the button is still there by then,
        // the spot was refused and stepping back gives up the placing.
        if (!isForSheep && Tap("Button_Accept") && Scenes::Named("Button_Accept"))
            player.Back();                                      // there was no room
        player.LookAway(0.5f);
        if (shop.IsShopOnScreen())
            player.Back();
        player.LookAway(4);
    }

    // What the player knows how to do, and what it takes.
    struct Skill
    {
        // The name of the challenge's class, by which Running finds it.
        const char* challenge;
        std::function<void()> play;
        // What must be buyable before Answer accepts the challenge. It may stand for several: the
        // random colour is judged by white, though play picks among three.
        ItemEnum item = NO_ITEM;
    };
    // Play goes through these in order and calls play only for a running challenge, so the entries
    // that read mItem from Running have one to read. They ask for it at that moment because the
    // wanted item belongs to the challenge, not to this table.
    const std::vector<Skill> skills = {
        { "ChallengeThrowSheep", [&] { Throw({ 200, 300 }); } },
        { "ChallengeSheepRoll", [&] { PullTail(); } },
        { "ChallengeFarRoll", [&] { PullTail(); } },
        { "ChallengeSheepEat", [&] { player.LookAway(10); } },
        { "ChallengeSheepDrink", [&] { player.LookAway(10); } },
        { "ChallengeCollectHappystars", [&] { Throw({ 200, 300 }); } },
        { "ChallengeBuyCampfire", [&] { Buy("ItemCampFire"_item); }, "ItemCampFire"_item },
        { "ChallengePlantRandom", [&] { Buy("ItemGrassSeedling"_item); }, "ItemGrassSeedling"_item },
        { "ChallengeDecoItems", [&] { Buy("ItemFence001"_item); }, "ItemFence001"_item },
        { "ChallengeNewSheep", [&] { Buy("ItemBuySheep"_item); }, "ItemBuySheep"_item },
        { "ChallengeHatSpecific", [&] { Buy(Running("ChallengeHatSpecific")->mItem); } },
        { "ChallengeColorSpecific", [&] { Buy(Running("ChallengeColorSpecific")->mItem); } },
        { "ChallengeHatRandom", [&] { Buy("ItemHatBasecap"_item); }, "ItemHatBasecap"_item },
        { "ChallengeColorRandom", [&] { Buy(Helper::Choose("ItemColorWhite"_item, "ItemColorBeige"_item, "ItemColorGrey"_item)); }, "ItemColorWhite"_item },
        { "ChallengeSheepImpact", [&] { DropOntoAnother(); } },
        { "ChallengeHitSheep", [&] { PullTail(); } },
        { "ChallengeShearAllSheep", [&] { Buy("ItemScissors"_item); }, "ItemScissors"_item },
        { "ChallengeCollectWood", [&] { player.LookAway(5); } },
        { "ChallengeCollectWool", [&] { Buy("ItemScissors"_item); }, "ItemScissors"_item },
        { "ChallengePhotoShare", [&] { TakePhoto(); } },
        { "ChallengePhotoFly",
            [&] {
                // No watching after the throw: the photo has to be taken while the sheep is still
                // in the air.
                Throw({ 50, 300 }, 0);
                TakePhoto();
            } },
        { "ChallengePhotoRoll",
            [&] {
                PullTail(0.2f);
                TakePhoto();
            } },
        { "ChallengeSnowball", [&] { PullTail(); } },
        { "ChallengeSnowballRescue",
            [&] {
                // Three seconds leave time for snowballs to form. Whatever balls are then on the
                // pasture get a tap each, and if there are none, only the time passes.
                PullTail(3);
                for (const SceneObject* ball : ObjectPool::GetInstance().GetObjectsInPasture(kSheepSnowball))
                    player.Tap(ball);
                player.LookAway(5);
            } },
        { "ChallengeDecoCategory", [&] { Buy(Running("ChallengeDecoCategory")->mItem); } },
    };
    // Gives a challenge that is merely offered as well as one that runs: Answer uses it for the
    // first, Play for the second. Null has to be expected from it.
    static std::shared_ptr<Challenge> Running(const std::string& challenge) { return ChallengeController::GetChallenge(ClassInfo::Find<Challenge>(challenge)); }

    // Whatever is asked: a challenge is accepted by who can solve it, and new places are welcome.
    void Answer()
    {
        // A popup may still be opening or just closing. After three seconds it goes on with
        // whatever is there.
        player.WaitUntil([] { return !PopupQueue::GetCurrentPopup() || PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3);
        player.LookAway(0.3f);
        // Behind the shop for gems the same offer waits: who can't pay leaves it.
        if (std::exchange(isShortOfGems, PopupQueue::PopupCurrentlyActive<PopupGems>()) && Tap("ButtonNo"))
        {
            hasLeftAnOffer = true;
            return player.LookAway(0.5f);
        }
        bool isKnown = false;
        if (Scenes::Named("ButtonRemove"))
            for (const Skill& skill : skills)
                if (const auto offer = Running(skill.challenge); offer && !accepted.contains(skill.challenge))
                    isKnown = CanBuy(skill.item) && CanBuy(offer->mItem) && accepted.insert(skill.challenge).second;
        // An offer that can be solved skips ButtonRemove and is confirmed. Another offer is
        // declined by ButtonRemove, and nothing more is tapped. A popup without that button gets
        // the first of the three other answers it has, or a step back.
        if (isKnown || !Tap("ButtonRemove"))
            if (!Tap("ButtonConfirm") && !Tap("Btn_Ok") && !Tap("ButtonYes"))
                player.Back();
        player.LookAway(0.5f);
    }
    // One step of the game. The early returns matter: a tap may open a popup, and the next step
    // must answer it before anything on the pasture is touched.
    void Play()
    {
        if (PopupQueue::GetCurrentPopup())
            return Answer();
        if (PlaceablePropInputHandler::currentlyPlaced())
            return player.Back();                               // something came between, and it still waits for its place
        if (const SceneObject* mark = Scenes::Named("exclamationMark"); mark && IsInReach(mark))
        {
            player.Tap(mark);
            return player.LookAway(1.5f);
        }
        bool isBusy = false;
        for (const Skill& skill : skills)
            if (!Running(skill.challenge))
                accepted.erase(skill.challenge);
            else if (const SceneObject* balloon = GlobalGameObjects::ChallengeController()->GetBalloonObject(skill.challenge);
                     Running(skill.challenge)->activeSeconds() > 200 && balloon && IsInReach(balloon))
            {
                // The balloon leads to the challenge's dialog, which the next step answers. Since
                // the challenge is in accepted already, it isn't taken for a new offer there, and
                // ButtonRemove gives it up.
                player.Tap(balloon);                            // that's too hard
                return player.LookAway(1);
            }
            else if (!PopupQueue::GetCurrentPopup())
            {
                skill.play();
                isBusy = true;
            }
        for (const SceneObject* tree : ObjectPool::GetInstance().GetObjectsInPasture(kPropTree))
            if (tree->Get<ItemSpawner>()->canBeHarvested() && IsInReach(tree))
                player.Tap(tree);
        // Many skills need a sheep to throw, pull or dress, so a flock of fewer than four is
        // filled up whenever it can be paid.
        if (GlobalGameObjects::FlockManager()->GetSheepCount() < 4 && CanBuy("ItemBuySheep"_item) && !PopupQueue::GetCurrentPopup())
            Buy("ItemBuySheep"_item);
        if (!isBusy)
            player.LookAway(5);
    }
    bool PlayUntil(const std::function<bool()>& condition, float minutes)
    {
        const double start = Time::Now();
        // Two limits work together: 90 minutes allow 5400 seconds of game time and also 5400
        // steps, so the loop ends even if the clock doesn't move.
        const int mostSteps = static_cast<int>(minutes * 60);                       // time stands still while dialogs are open
        for (int i = 0; i < mostSteps && !condition() && Time::Now() - start < static_cast<double>(minutes) * 60; ++i)
            Play();
        // Asked once more, so that a success in the very last step counts.
        return condition();
    }

    Player player;
    std::set<std::string> accepted;
    bool isShortOfGems = false;
    // Stays set once an offer was left. From then on the test may go to the shop for the snow
    // before level 5.
    bool hasLeftAnOffer = false;
};
}

TEST_F(WholeGameTest, LeadsToLevelFiveAndIntoTheSnow)
{
    ASSERT_TRUE(player.StartPlaying());
    const int room = Room(Resource::HappyStars);
    BuyRoom(Resource::HappyStars);
    EXPECT_GT(Room(Resource::HappyStars), room);

    const auto canPayForSnow = [] {
        const EnvironmentData& snow = GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(Environments::kWinter);
        // The stars alone needn't suffice: what is missing is converted into gems, and those must
        // be covered by the gems held.
        return snow.GetState() == EnvironmentData::State::kStateBuyable
            && ResourceManager::GetMissingResourcesAsGemCosts({ { Resource::HappyStars, snow.GetFinalPrice() } }) <= Held(Resource::Gem);
    };
    // Who couldn't pay when it was offered saves up for it, and so does who closed the offer together with something else.
    const auto hasToAskHimself = [&] { return hasLeftAnOffer || Level() >= 5; };
    // Ends in one of two ways: an accepted offer has already led into the snow, or the journey can
    // be paid. In the second case no popup may be open, because Travel has to reach the shop.
    ASSERT_TRUE(PlayUntil([&] { return Place() == Environments::kWinter || (hasToAskHimself() && canPayForSnow() && !PopupQueue::GetCurrentPopup()); }, 90)) << "level " << Level();
    if (Place() != Environments::kWinter)
        Travel("Winter_Root");
    ASSERT_EQ(Place(), Environments::kWinter);
    ASSERT_TRUE(PlayUntil([] { return Level() >= 5 && !PopupQueue::GetCurrentPopup(); }, 90)) << "level " << Level();
    Travel("Farm_Root");
    EXPECT_EQ(Place(), Environments::kFarm);

    const int level = Level();
    // Who is dying of cold dies in any case.
    const std::vector<SceneObject*> flock = ObjectPool::GetInstance().GetObjectsInPasture(kSheepAdult);
    // Sheep this weak may be lost around the restart, so the count is checked as a range. Of six
    // sheep with two below the limit, four to six may be left.
    const auto dying = std::ranges::count_if(flock, [](const SceneObject* sheep) { return sheep->Get<FlockSheep>()->health.value() < SheepValue::LIMIT_LOW; });
    const int sheep = GlobalGameObjects::FlockManager()->GetSheepCount();
    // The level and the counts were copied before this. The pointers in flock belong to the game
    // that ends here and are not used again.
    player.Restart();
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_EQ(Level(), level);
    EXPECT_EQ(Place(), Environments::kFarm);
    EXPECT_LE(GlobalGameObjects::FlockManager()->GetSheepCount(), sheep);
    EXPECT_GE(GlobalGameObjects::FlockManager()->GetSheepCount(), sheep - static_cast<int>(dying));
    EXPECT_GT(Room(Resource::HappyStars), room);
    // The player has left the snow, yet it must still be his after the restart and not be for sale
    // again.
    EXPECT_EQ(GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(Environments::kWinter).GetState(), EnvironmentData::State::kStateAvailable);
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}
