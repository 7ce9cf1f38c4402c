// The counters of the resources, and the pickups that fly there.

#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/ScreenSizeController.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/HappyStarInputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Scripts/Items/ThingsTest.h"

using State = StateHandler::State;

// Runs the purse, its counters and the flying pickups together on a clock that the tests move
// themselves. The constructor sets up the interface camera first, then the purse and the display,
// and waits until the counters have slid out. A test then changes amounts or starts a pickup, lets
// time pass with Seconds() and compares what is on the screen, through Seen(), with what the purse
// holds. Since a pickup counts on arrival, the two can differ for a while.
class ResourceDisplayTest : public ThingsTest
{
protected:
    ResourceDisplayTest()
    {
        // The function captures nothing, so the time it returns has to be static.
        Time::SetSource([] { return sRealTime; });
        Screen::SetSize(1280, 720, 160);
        SceneObject* interface = SceneObject::Create("UICamera");
        interface->setTag("UI_Camera");
        interface->transform()->setPosition({ 0, 200, 0 });
        auto* flat = interface->Add<Camera>();
        flat->setOrthographic(true);
        flat->setSize(1);
        interface->Add<ScreenSizeController>();
        // The corner that Seen() compares with depends on the camera and the screen size, so both
        // are in place before this.
        ScreenHelper::Recalculate();

        SceneObject* object = SceneObject::Create("Resources");
        purse = object->Add<ResourceManager>();
        display = object->Add<ResourceDisplay>();
        auto* bar = new Sprite("bar", new Texture(Image(280, 80)), { 0, 0, 280, 80 }, {});
        // One entry for each of the five resources, with the index as its type; all share the same
        // bar.
        std::vector<ResourceDisplay::ResourceGraphics> graphics(5);
        for (size_t i = 0; i < graphics.size(); ++i)
        {
            graphics[i].type = static_cast<Resource>(i);
            graphics[i].barBack = graphics[i].barFront = bar;
        }
        SetField(display.get(), "resourceGraphics", graphics);
        Seconds(6);                                             // what a new player gets shows for a moment
    }
    // Takes the clock away again, so that later tests don't run on a time that stands still.
    ~ResourceDisplayTest() override { Time::SetSource(nullptr); }

    static void Seconds(double seconds)
    {
        // Adding 0.5 rounds to whole ticks of 0.05 seconds, so that a product just below a whole
        // number doesn't lose one: 0.4 gives 8 ticks, 1.5 gives 30.
        for (int i = 0; i < static_cast<int>(seconds * 20 + 0.5); ++i)
        {
            // Real time and game time move by the same amount, whichever of them a counter or a
            // pickup goes by.
            sRealTime += 0.05;
            Steps(1, 0.05);
        }
    }
    // From the top; those that aren't seen are missing.
    std::string Seen() const
    {
        // The map sorts upwards, so the negated height puts the topmost first. Counters at the
        // same height share an entry, in the order of the list below.
        std::map<float, std::string> seen;
        // A counter that has slid out lies at or beyond the right edge.
        const float edge = ScreenHelper::GetScreenUpperRightCorner(true, true).x;
        for (const Resource resource : { Resource::Gem, Resource::HappyStars, Resource::Wool, Resource::Wood, Resource::Petal })
            if (const Vector3 place = display->GetResourceDisplayPosition(resource); place.x < edge)
                seen[-place.y] += NameOf(resource) + " ";
        std::string all;
        for (const auto& [height, names] : seen)
            all += names;
        return all;
    }
    std::string Text(Resource resource) const { return display->GetResourceDisplay(resource)->InChildren<TextBox>()->text(); }
    int Held(Resource resource) const { return purse->ResourceAmounts().at(resource); }
    static ResourceInputHandler* Pickup(ObjectPool::ObjectType type) { return New<ResourceInputHandler>(type, { 0, 0, 2 }); }

    // Nothing sets it back between tests, so a test may rely on the time that passes but not on
    // the value itself.
    static double sRealTime;
    Ref<ResourceManager> purse;
    Ref<ResourceDisplay> display;
};
double ResourceDisplayTest::sRealTime = 0;

TEST_F(ResourceDisplayTest, WhatChangesShowsForFourSecondsTheGemsAbove)
{
    EXPECT_EQ(Seen(), "");
    purse->AddResource(Resource::Wool, 2, false);
    Seconds(1);
    EXPECT_EQ(Seen(), "Wool ");
    EXPECT_EQ(Text(Resource::Wool), "7");
    purse->UseResource(Resource::Gem, 1, false);
    Seconds(1.5);
    EXPECT_EQ(Seen(), "Gem Wool ");
    // Wool changed five seconds ago and has left; the gems changed a second later and are still
    // there after four.
    Seconds(2.5);
    EXPECT_EQ(Seen(), "Gem ");
    Seconds(2);
    EXPECT_EQ(Seen(), "");
    EXPECT_FALSE(display->IsVisible());
}

TEST_F(ResourceDisplayTest, AFullStorageStaysOnTheScreen)
{
    // 5 and 10 fill the storage, and a full one keeps its counter beyond the usual time.
    purse->AddResource(Resource::Wood, 10, false);
    Seconds(10);
    EXPECT_EQ(Seen(), "Wood ");
    display->HideAllResources();
    Seconds(1);
    EXPECT_EQ(Seen(), "");
    display->ShowAllResources(true);
    Seconds(10);
    display->HideAllResources();
    Seconds(0.1);
    // The counters are called back 0.1 seconds after they began to leave, and have to turn round
    // on the way.
    display->ShowAllResources(false);                           // it changes its mind
    EXPECT_GT(display->GetCurrentWidth(), 0);
    EXPECT_EQ(Seen(), "Gem HappyStars Wool Wood Petal ");
    // Once released, the counters leave after their time, except the one whose storage is full.
    display->ReleaseAllResources();
    Seconds(6);
    EXPECT_EQ(Seen(), "Wood ");
    // With 14 the storage is no longer full, so nothing holds the counter any more.
    purse->UseResource(Resource::Wood, 1, false);
    Seconds(6);
    EXPECT_EQ(Seen(), "");
}

TEST_F(ResourceDisplayTest, AStorageThatWasFullFromTheStartStaysInTheGameButNotOverTheMenu)
{
    auto& game = *GlobalGameObjects::StateHandler();
    game.SetState(State::Menu);
    purse->AddResource(Resource::Wood, 10, false);              // as loading does
    // The second round shows that going back to the menu leaves nothing behind that would change
    // the next game.
    for (int i = 0; i < 2; ++i)
    {
        game.SetState(State::Game);
        display->ShowAllResources(false);
        // Shown with false, the others leave by themselves, and after ten seconds the full one is
        // left.
        Seconds(10);
        EXPECT_EQ(Seen(), "Wood ") << i;
        game.SetState(State::Transition);
        Seconds(2);
        game.SetState(State::Menu);
        EXPECT_EQ(Seen(), "") << i;
        display->ShowAllResources(true);                        // as a shop there does
        display->ReleaseAllResources();
        // Releasing the counters must not bring the full one back to stay while the menu is open.
        Seconds(6);
        EXPECT_EQ(Seen(), "") << i;
    }
}

TEST_F(ResourceDisplayTest, ACounterStaysInTheOpenShopAlsoWhenItsStorageWasFullFromTheStart)
{
    auto& game = *GlobalGameObjects::StateHandler();
    game.SetState(State::Menu);
    purse->AddResource(Resource::Wood, 10, false);              // as loading does
    game.SetState(State::Game);
    display->ShowAllResources(true);
    // This ends the full storage, which alone would let the counter go; the shop, which shows with
    // true, still has to hold it.
    purse->UseResource(Resource::Wood, 1, false);
    Seconds(6);
    EXPECT_EQ(Seen(), "Gem HappyStars Wool Wood Petal ");
}

TEST_F(ResourceDisplayTest, LongAmountsStayInTheirCounter)
{
    const auto width = [this] { return display->GetResourceDisplay(Resource::Gem)->InChildren<TextBox>()->renderedWidth(); };
    // A new player has 50 gems, so this is the width of two digits.
    const float two = width();
    // 2000000050 has ten digits and still fits into an int. The width is read without letting time
    // pass, so the text has to follow at once.
    purse->AddResource(Resource::Gem, 2000000000, false);
    EXPECT_GT(width(), two);
    EXPECT_LT(width(), display->GetResourceDisplayWidth() / 2);
}

TEST_F(ResourceDisplayTest, APickupIsCollectedOnceItLiesStillAndCountsWhenItArrives)
{
    ResourceInputHandler* wool = Pickup(kDefaultResourceWool);
    wool->autoCollectTimer = 0.1f;
    Seconds(0.4);                                               // it still jumps
    // The timer of 0.1 seconds has long run out, but a pickup that still moves isn't taken.
    EXPECT_FALSE(wool->isCollected());
    Seconds(0.5);
    EXPECT_TRUE(wool->isCollected());
    // Collected means on its way: the purse keeps its 5 until the flight ends.
    EXPECT_EQ(Held(Resource::Wool), 5);
    Seconds(1.5);
    EXPECT_EQ(Held(Resource::Wool), 6);
    EXPECT_TRUE(wool->object()->isParked());
}

TEST_F(ResourceDisplayTest, TheLastOneThatFitsDoesNotSeemTooMuch)
{
    purse->AddResource(Resource::Wool, 8, false);               // 13 of 15
    Pickup(kDefaultResourceWool)->UseObject(true);
    Seconds(2);
    EXPECT_EQ(Held(Resource::Wool), 14);
    // On arrival the purse holds 14. If the pickup still took up room as well, that would make 15
    // of 15 and the counter would stay as if the storage were full.
    EXPECT_FALSE(display->IsResourceForced(Resource::Wool));
}

TEST_F(ResourceDisplayTest, WithAFullStoragePickupsWaitForAMinute)
{
    purse->AddResource(Resource::Wool, 10, false);
    ResourceInputHandler* first = Pickup(kDefaultResourceWool);
    first->UseObject(true);
    Seconds(50);
    EXPECT_FALSE(first->isCollected());
    // The limit goes from 15 to 20, and the waiting pickup sets off without being used again.
    purse->IncreaseLimit(Resource::Wool);
    Seconds(2);
    EXPECT_EQ(Held(Resource::Wool), 16);

    // 16 and 10 are cut to the limit of 20, so there is no room again.
    purse->AddResource(Resource::Wool, 10, false);
    ResourceInputHandler* second = Pickup(kDefaultResourceWool);
    second->UseObject(true);
    Seconds(61);
    // After a minute the pickup gives up; the purse still holds 20, so its wool is lost.
    EXPECT_TRUE(second->object()->isParked());
    EXPECT_EQ(Held(Resource::Wool), 20);
}

TEST_F(ResourceDisplayTest, AHappyStarRisesAndCountsOnceAlsoWhenTheGameIsSavedMeanwhile)
{
    auto* star = New<HappyStarInputHandler>(kDefaultResourceStarFlying, { 0, 1, 2 });
    // Otherwise it might be collected before its rise has been checked.
    star->autoCollect = false;
    Seconds(1.5);
    EXPECT_GT(star->transform()->position().y, 2);
    star->UseObject(true);
    // The flying star isn't saved; a resting one in the pasture is saved in its place. A save made
    // during the flight therefore holds the star once.
    EXPECT_FALSE(star->Get<SaveGameObjectPool>()->save);
    ASSERT_EQ(Pool().GetObjectCount(kDefaultResourceStar), 1);
    EXPECT_TRUE(Pool().GetObjectsInPasture(kDefaultResourceStar)[0]->Get<SaveGameObjectPool>()->save);
    Seconds(2);
    // 5 and 1: the resting star must not be counted on top of the one that flew.
    EXPECT_EQ(Held(Resource::HappyStars), 6);
    EXPECT_TRUE(star->object()->isParked());
}

TEST_F(ResourceDisplayTest, WhatFliesCountsAlsoWhenThePastureIsCleared)
{
    Pickup(kDefaultResourcePetal)->UseObject(true);
    Seconds(0.2);
    Pool().PoolAllObjects();
    // Clearing cuts the flight short and counts the petal at once; the check two seconds later
    // shows that it isn't counted again.
    EXPECT_EQ(Held(Resource::Petal), 6);
    Seconds(2);
    EXPECT_EQ(Held(Resource::Petal), 6);
    // A pickup handed out after that has its usual scale, whatever the broken flight did to it.
    EXPECT_EQ(Pickup(kDefaultResourcePetal)->transform()->localScale(), Vector3::one() * 0.8f);
}
