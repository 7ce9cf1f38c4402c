// The player drags the window's edge: the game looks as if it had begun in a window of that shape.
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>

// Compares the places of buttons and counters after a change of the window's width with those in a
// window that had the final width beforehand. PlacesOf turns handlers into a map from name to
// place, and ExpectSame compares two such maps, one from each course of events. Further tests
// change the width during an animation, or look at hidden counters and the way through the levels.
// The screen's size is shared by the tests, so each leaves it at the usual width.
class PopupExperience;

namespace
{
constexpr int kHeight = 720;
constexpr int kUsual = 1280;
// Pairs of width before and after: one makes the window narrower, the other wider. At a height of
// 720 the shapes run from 4:3 over 16:9 to 12:5.
constexpr std::pair<int, int> kChanges[] = { { kUsual, 960 }, { 960, 1728 } };

using Places = std::map<std::string, Vector2>;

// From the screen's middle.
Places PlacesOf(const Player& player, const std::vector<ModularInputHandler*>& handlers)
{
    Places places;
    for (const ModularInputHandler* handler : handlers)
    {
        std::string name = handler->name();
        // Names can repeat: a second Button becomes Button' and a third Button''. Both sides of a
        // comparison must therefore list their handlers in the same order, or the wrong ones are
        // paired.
        while (places.contains(name))
            name += "'";
        // In a window of 960 by 720 the middle is (480, 360), so a handler at (900, 60) is noted
        // as (420, -300).
        places[name] = player.PlaceOf(handler->object()) - Vector2(static_cast<float>(Screen::Width()), kHeight) / 2;
    }
    return places;
}

void ExpectSame(const Places& places, const Places& expected)
{
    // The loop below only looks for what is expected. A surplus handler shows up in this count
    // alone.
    EXPECT_EQ(places.size(), expected.size());
    for (const auto& [name, place] : expected)
    {
        const auto found = places.find(name);
        // Leaves only this function, so the caller goes on with its next comparison.
        ASSERT_NE(found, places.end()) << name;
        EXPECT_LT(Distance(found->second, place), 2) << name;
    }
}

void Resize(Player& player, int width)
{
    // The frames give the layout time to react before places are read. Tests that need the change
    // in the midst of a movement call SetSize themselves.
    Screen::SetSize(width, kHeight);
    player.Frames(2);
}

// What can be pressed in the menu, on the pasture and beside the open shop.
std::vector<Places> PlayIn(int width, int changed)
{
    std::vector<Places> seen;
    Player player({ .width = width });
    const auto look = [&] {
        // Each look changes the width, notes the places and changes it back, so the next screen is
        // again built in the first shape. With both widths equal nothing changes, which is how the
        // expected places are made.
        Resize(player, changed);
        std::vector<ModularInputHandler*> handlers = Scenes::All<ModularInputHandler>();
        // Only active handlers of the UI layer are compared. Sheep and other things of the pasture
        // have no fixed place at an edge.
        std::erase_if(handlers, [](const ModularInputHandler* handler) { return handler->object()->layer() != LayerID::UI || !handler->isActiveAndEnabled(); });
        seen.push_back(PlacesOf(player, handlers));
        Resize(player, width);
    };
    EXPECT_TRUE(player.WaitForMenu());
    player.Wait(3);
    look();
    EXPECT_TRUE(player.StartPlaying());
    player.Wait(8);
    look();
    GlobalGameObjects::ShopHud()->OpenShop();
    player.Wait(2);
    look();
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    return seen;
}
}

TEST(WindowShapeTest, EverythingKeepsToItsEdge)
{
    for (const auto& [before, after] : kChanges)
    {
        SCOPED_TRACE(std::to_string(before) + " to " + std::to_string(after));
        const std::vector<Places> expected = PlayIn(after, after);
        const std::vector<Places> seen = PlayIn(before, after);
        for (size_t i = 0; i < expected.size(); ++i)
        {
            // The index tells the screen: 0 is the menu, 1 the pasture, 2 the open shop.
            SCOPED_TRACE(i);
            // Two empty maps would be equal too, so there must be something to compare.
            EXPECT_GT(expected[i].size(), 1u);
            ExpectSame(seen[i], expected[i]);
        }
    }
    Screen::SetSize(kUsual, kHeight);
}

TEST(WindowShapeTest, OpenDialogsFollow)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    GlobalGameObjects::PlayerStats()->SetLevel(12);
    player.Wait(1);
    Resize(player, 1728);
    const std::pair<const char*, std::function<void()>> dialogs[] = {
        { "lands", [] { GlobalGameObjects::EnvironmentsManager()->ShowEnvironmentSelectionPopup({}); } },
        { "gems", [] { PopupGems::Offer(); } },
        { "wood", [] {
             auto shop = std::make_shared<PopupQueue::PopupResourceShopParameters>();
             shop->Resource = Resource::Wood;
             PopupQueue::CreatePopup<PopupResourceShop>(shop);
         } },
        { "settings", [] { GlobalGameObjects::MainMenuController()->OpenSettingsMenu(false, false); } },
    };
    for (const auto& [name, open] : dialogs)
        for (const auto& [before, after] : kChanges)
        {
            SCOPED_TRACE(std::string(name) + " from " + std::to_string(before) + " to " + std::to_string(after));
            // Opens the dialog in one width and reads it in another, then closes it for the next
            // round. Called with the final width, it opens and reads in the same shape and so
            // gives the measure for the other call.
            const auto seen = [&](int width) {
                Resize(player, width);
                open();
                player.Wait(1);
                Resize(player, after);
                const Places places = PlacesOf(player, PopupQueue::GetCurrentPopup()->object()->AllInChildren<ModularInputHandler>());
                player.Back();
                player.Wait(1);
                return places;
            };
            const Places expected = seen(after);
            ExpectSame(seen(before), expected);
        }
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    Screen::SetSize(kUsual, kHeight);
}

// In its last step, or before its first one, what slides or opens must not keep to the old edge.
TEST(WindowShapeTest, WhatMovesMeanwhileFindsItsPlace)
{
    constexpr int kAfter = 960;
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(8);
    const auto shopAndCounters = [&](Places places) {
        // Chest and counters are noted in plain screen coordinates, unlike the handlers. That
        // works because both sides are read at the width kAfter.
        places["chest"] = player.PlaceOf(GlobalGameObjects::ShopHud()->object());
        for (const SceneObject* counter : GlobalGameObjects::ResourceDisplay()->GetResourceDisplays())
            places[counter->name()] = player.PlaceOf(counter);
        return places;
    };
    // The number says how many moments are tried: 2 means a change after 0 and after 1 frame, 45
    // means after 0 to 44 frames.
    const struct { std::function<void()> open; int frames; } dialogs[] = {
        { [] { PopupGems::Offer(); }, 2 },
        { [] { GlobalGameObjects::MainMenuController()->OpenSettingsMenu(false, false); }, 45 },        // one after the other makes room
    };
    for (const auto& dialog : dialogs)
    {
        const auto open = [&](int width, int frame) {
            Resize(player, width);
            dialog.open();
            player.Frames(frame);
            // Set without the two frames of Resize, so the change falls exactly on the chosen
            // frame. The wait afterwards lets the movement come to its end.
            Screen::SetSize(kAfter, kHeight);
            player.Wait(1.5f);
            return shopAndCounters(PlacesOf(player, PopupQueue::GetCurrentPopup()->object()->AllInChildren<ModularInputHandler>()));
        };
        // Needs the dialog that open has left behind, so the two must be called in turn.
        const auto close = [&](int width, int frame) {
            Resize(player, width);
            player.Back();
            player.Frames(frame);
            Screen::SetSize(kAfter, kHeight);
            player.Wait(1);
            return Places{ { "chest", shopAndCounters({})["chest"] } };
        };
        // Opened and closed in the final width from the start: these are the places that each
        // interrupted movement has to reach.
        const Places opened = open(kAfter, 0);
        const Places closed = close(kAfter, 0);
        // Stops at the first frame that fails, since the following ones would mostly repeat the
        // same message.
        for (int frame = 0; frame < dialog.frames && !HasFailure(); ++frame)
        {
            SCOPED_TRACE(frame);
            ExpectSame(open(kUsual, frame), opened);
            ExpectSame(close(kUsual, frame), closed);
        }
    }
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    Screen::SetSize(kUsual, kHeight);
}

TEST(WindowShapeTest, ANarrowerMenuShowsNoCounters)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(8);
    GlobalGameObjects::MainMenuController()->OpenMainMenu();
    player.Wait(0.3f);
    ResourceDisplay& counters = *GlobalGameObjects::ResourceDisplay();
    counters.ShowResource(Resource::HappyStars);        // the last gift of a sheep, on the way there
    // Time for the counter to go away again before the window shrinks.
    player.Wait(5);
    Resize(player, 960);
    // Beyond 960 is outside the narrowed window, so the hidden counter has not come into view.
    EXPECT_GT(player.PlaceOf(counters.GetResourceDisplay(Resource::HappyStars)).x, 960);
    Screen::SetSize(kUsual, kHeight);
}

// There are more than the widest screen shows.
TEST(WindowShapeTest, TheWayThroughTheLevelsStaysWhereItIsRead)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    PlayerStats& stats = *GlobalGameObjects::PlayerStats();
    for (const int level : { 12, stats.MaxLevel })              // the last one stands at the way's end
    {
        stats.SetLevel(level);
        Resize(player, 1728);
        player.Wait(1);
        // Created at the widest shape, so the first width of the loop below is a real change for
        // the open popup.
        PopupQueue::CreatePopup<PopupExperience>(std::make_shared<PopupQueue::PopupExperienceParameters>());
        player.Wait(1);
        // Goes narrower, wider and ends at the usual width, which leaves the screen as the next
        // test expects it.
        for (const int width : { 960, 1728, kUsual })
        {
            Resize(player, width);
            const Vector2 place = player.PlaceOf(Scenes::Named("Level_" + std::to_string(level) + "_Root"));
            EXPECT_GT(place.x, 0) << width;
            EXPECT_LT(place.x, width);
            // The button has to stay near the left edge in every width, while the level only has
            // to be somewhere on the screen.
            EXPECT_LT(player.PlaceOf(Scenes::Named("ButtonBackground")).x, 100) << width;
        }
        player.Back();
        player.Wait(1);
    }
}
