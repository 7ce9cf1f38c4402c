// Developer windows and cheats in the real game.

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/DebugStuff/Cheats.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/PauseHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/OnScreen/OnScreenCheatWindow.h"
#include "Scripts/OnScreen/OnScreenDaytime.h"
#include "Scripts/OnScreen/OnScreenInputModule.h"
#include "Scripts/OnScreen/OnScreenLog.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Shop/ShopItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

namespace
{
// Runs the developer tools in a started game, driven by scripted keys, taps, mouse and pad, and
// reads the effect from the managers, the pool and the log. A flag at construction decides whether
// it's a development game; one test starts without it and expects the same keys to do nothing.
// Each Game ends by checking that no problems were reported. The steps within a test build on each
// other, above all the counts of sheep, so a step put in between shifts the numbers expected
// later.
struct Game : Player
{
    // EXPECT and not ASSERT: the fatal kind returns from its function, which a constructor doesn't
    // allow.
    explicit Game(bool development) : Player({ .development = development })
    {
        EXPECT_TRUE(StartPlaying());
    }
    // Compared with an empty list rather than asked for its size, so a failure prints the problems
    // themselves.
    ~Game() { EXPECT_EQ(TakeProblems(), std::vector<std::string>()); }
};

int CountOf(ObjectPool::ObjectType type) { return ObjectPool::GetInstance().GetObjectCount(type); }
}

TEST(DeveloperTools, CheatsDoWhatTheySay)
{
    Game game(true);
    using Type = ObjectPool::ObjectType;
    EXPECT_TRUE(Config::CheatsEnabled());
    FlockManager& flock = *GlobalGameObjects::FlockManager();
    // The pasture may have sheep, clouds and herbs from the start, so most checks below are
    // relative to these three counts.
    const int sheep = flock.GetSheepCount();
    const int clouds = CountOf(Type::kCloudCloud);
    const int herbs = CountOf(Type::kConsumableHerb);

    // Through the window, by touch: "Cheats" is the first entry of the list, "Spawn Sheep" the first cheat.
    game.Type(KeyCode::kTab);
    // Taps count y from the bottom, windows from the top, so places in a window are subtracted
    // from the screen's height of 720: 75 below the top is y = 645.
    game.Tap({ 150, 720 - 75 });
    auto* window = Scenes::First<OnScreenCheatWindow>();
    ASSERT_TRUE(window->show());
    // 65 below the window's upper edge, wherever it opened. With rect.y = 40 this would be 720 -
    // 105 = 615.
    game.Tap({ window->rect.x + 100, 720 - (window->rect.y + 65) });
    EXPECT_EQ(flock.GetSheepCount(), sheep + 1);

    // Tells whether the wheel moved the camera. The mouse has to be moved first, because its place
    // decides who gets the wheel.
    const auto turnWheelAt = [&](Vector2 place) {
        const Vector3 before = Camera::Game()->transform()->position();
        ScriptedInput::MoveMouse(place);
        ScriptedInput::TurnWheel(3);
        game.Wait(0.5f);
        return Distance(Camera::Game()->transform()->position(), before) > 0.1f;
    };
    EXPECT_FALSE(turnWheelAt({ window->rect.x + 100, 720 - (window->rect.y + 65) })) << "it's the window's";
    // The window is hidden, not just avoided, before the wheel is tried on the pasture.
    window->setShow(false);
    EXPECT_TRUE(turnWheelAt({ 700, 300 }));

    game.Type(KeyCode::kS);
    // One sheep came through the window and one by key.
    EXPECT_EQ(flock.GetSheepCount(), sheep + 2);
    game.Type(KeyCode::kH);
    EXPECT_EQ(CountOf(Type::kSheepHeart), 1);
    game.Type(KeyCode::kT);
    EXPECT_EQ(CountOf(Type::kCloudCloud), clouds + 1);
    game.Type(KeyCode::kC);
    EXPECT_EQ(CountOf(Type::kConsumableHerb), herbs + 1);
    game.Type(KeyCode::kN);
    EXPECT_TRUE(flock.mSheeps.front()->IsSheepTroubled());
    game.Type(KeyCode::kX);
    game.Wait(3);
    // Compared with 0 and not with 'herbs': the ones that were there before have to go as well.
    EXPECT_EQ(CountOf(Type::kConsumableHerb), 0);
    // Two kills close together. With 'sheep' + 2 in the flock, two different victims leave 'sheep'
    // healthy ones; hitting the same one twice would leave 'sheep' + 1.
    GlobalGameObjects::Cheats()->CheatQueue = { KeyCode::kK, KeyCode::kK };
    game.Frames(2);
    EXPECT_EQ(std::ranges::count_if(flock.mSheeps, [](const auto& one) { return one->health.value() > SheepValue::LIMIT_LETHAL; }), sheep) << "each time another one";
    // The victims leave the flock a little later than they lose their health, so the count is
    // waited for.
    EXPECT_TRUE(game.WaitUntil([&] { return flock.GetSheepCount() == sheep; }));
    for (const KeyCode key : { KeyCode::kY, KeyCode::kR, KeyCode::kZ })
    {
        game.Type(key);
        // The log is searched for the name of each key, so one key's message can't stand in for
        // another's.
        EXPECT_TRUE(std::ranges::any_of(game.log(), [&](const LogLine& line) { return Text::Contains(line.text, "nothing yet for the cheat on " + NameOf(key)); }));
    }

    const ShopItemHolder& shop = *GlobalGameObjects::ShopItemHolder();
    const auto locked = [&] { return std::ranges::count_if(shop.GetAllShopItems(), &ShopItem::IsLocked); };
    // More than one item must be locked beforehand, or the check after the cheat would prove
    // nothing.
    EXPECT_GT(locked(), 1);
    game.Type(KeyCode::kU);
    EXPECT_EQ(locked(), 1) << "only the place holder";

    // A task is offered at once; its balloon can be put out of sight.
    game.Type(KeyCode::kQ);
    ASSERT_TRUE(game.WaitUntil([] { return PopupQueue::IsOpenWith<PopupQueue::PopupChallengeParameters>(); }));
    // The queue hands out the general type; the cast gets at the callback for accepting the task.
    const auto offer = std::dynamic_pointer_cast<PopupQueue::PopupChallengeParameters>(PopupQueue::currentlyOpenPopupParameters());
    // Calls the answer directly instead of pressing the button. That doesn't close the dialog,
    // hence the next line.
    offer->CallbackConfirm();
    PopupQueue::CloseCurrentPopup();
    // A balloon that doesn't exist yet counts as not seen, so this can be polled from the start. A
    // hidden one still exists, but its renderer is off.
    const auto seen = [] {
        const auto* balloon = Scenes::First<ChallengeBalloon>();
        return balloon && balloon->object()->InChildren<Renderer>()->enabled();
    };
    ASSERT_TRUE(game.WaitUntil(seen));
    // The same key hides the balloon and brings it back.
    game.Type(KeyCode::kO);
    EXPECT_FALSE(seen());
    game.Type(KeyCode::kO);
    EXPECT_TRUE(seen());

    game.Type(KeyCode::kF12);
    EXPECT_FALSE(GlobalGameObjects::Cheats()->CheatsEnabled());
    game.Type(KeyCode::kS);
    EXPECT_EQ(flock.GetSheepCount(), sheep) << "switched off";
}

TEST(DeveloperTools, ThePadWorksTheWindows)
{
    Game game(true);
    const int pad = ScriptedInput::AttachPad("Pad");
    game.Frames(3);
    // Down for two frames and up for two, so that the game sees both the press and the release,
    // and two presses in a row stay two.
    const auto press = [&](PadControl control) {
        ScriptedInput::SetPad(pad, control, 1);
        game.Frames(2);
        ScriptedInput::SetPad(pad, control, 0);
        game.Frames(2);
    };
    // Held for five frames but meant as one step. The stick has to come back to the middle before
    // the next push counts.
    const auto push = [&](Vector2 way) {
        ScriptedInput::SetPad(pad, PadStick::kLeft, way);
        game.Frames(5);
        ScriptedInput::SetPad(pad, PadStick::kLeft, {});
        game.Frames(2);
    };
    GamePadDevice& device = *GamePadController::GetGamePad(0);
    // Whoever has the pad at the start is remembered, because he must get it back at the end.
    InputHandler* holder = device.GetClaimee();
    auto& lifted = *GlobalGameObjects::FlockManager()->mSheeps.front()->Get<ModularInputHandler>();
    // Gives the pad to a sheep, so that opening the windows has something to take it away from.
    holder->GiveInputsToHandler(lifted);
    game.Wait(0.5f);
    // Without this the later check that the sheep is let go would pass even if it had never been
    // held.
    ASSERT_EQ(device.GetClaimee(), &lifted);
    press(PadControl::kRightStickButton);
    const OnScreenWindowManager& windows = *OnScreenWindowManager::instance();
    EXPECT_TRUE(windows.IsMainWindowShown());
    EXPECT_TRUE(As<OnScreenInputModule>(device.GetClaimee()));
    EXPECT_FALSE(lifted.HasUserInput()) << "it's let go";

    push({ 0, -1 });                                // "Daytime", however long the stick is held
    press(PadControl::kAction1);
    EXPECT_TRUE(Scenes::First<OnScreenDaytime>()->show());
    // Three separate pushes for three steps; one long push would be a single step.
    push({ 1, 0 });
    push({ 1, 0 });
    push({ 1, 0 });
    press(PadControl::kAction1);
    EXPECT_TRUE(GlobalGameObjects::DayController()->IsNight());

    // Closing goes from the inside out: the first press closes the open window, the second the
    // list it came from.
    press(PadControl::kAction2);
    EXPECT_FALSE(windows.HasVisibleWindows(false));
    press(PadControl::kAction2);
    EXPECT_FALSE(windows.IsMainWindowShown());
    EXPECT_EQ(device.GetClaimee(), holder) << "the game has it again";
}

TEST(DeveloperTools, APausedGameShowsItsPanel)
{
    Game game(true);
    // Finds buttons by their place among the children of the panel, so adding or reordering
    // children there changes what 7 and 8 press.
    const auto tap = [&](int button) { game.Tap(Scenes::Named("UI_Root")->Child(button)); };
    GlobalGameObjects::PauseHandler()->Pause();
    const int gems = GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem);
    tap(7);
    EXPECT_GT(GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem), gems);
    // 54 + 13 = 67 is the height at which the drag below runs as well.
    game.Tap({ 400, 54 + 13 });                                 // the time of day
    game.Drag({ 640, 67 }, { 320, 67 });
    EXPECT_TRUE(GlobalGameObjects::DayController()->IsNight());
    tap(8);
    EXPECT_FALSE(GlobalGameObjects::PauseHandler()->IsPaused());
    // The panel is gone once the game goes on, not merely hidden behind it.
    EXPECT_FALSE(Scenes::Named("UI_Root"));

    // Paused a second time to try the other way out, the back key.
    GlobalGameObjects::PauseHandler()->Pause();
    game.Back();
    EXPECT_FALSE(GlobalGameObjects::PauseHandler()->IsPaused());
}

TEST(DeveloperTools, PlayersNeverMeetThem)
{
    Game game(false);
    const int sheep = GlobalGameObjects::FlockManager()->GetSheepCount();
    // In a development game, Tab leads to the windows, F12 switches the cheats and S adds a sheep.
    for (const KeyCode key : { KeyCode::kTab, KeyCode::kF12, KeyCode::kS, KeyCode::kF1 })
        game.Type(key);
    EXPECT_FALSE(GlobalGameObjects::Cheats()->CheatsEnabled());
    EXPECT_FALSE(OnScreenWindowManager::instance()->HasVisibleWindows(true));
    EXPECT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), sheep);
    EXPECT_FALSE(Files::FolderExists(game.dataFolder() + "/Screenshots"));
}

TEST(DeveloperTools, WhatAnUnknownPadSendsIsShown)
{
    Player player({ .scene = "PadLogger" });
    // Seeding before each load makes the ten runs differ, yet each can be repeated exactly.
    for (uint32_t seed = 0; seed < 10; ++seed)
    {
        Random::Seed(seed);
        Scenes::Load("PadLogger");
        player.Frames(5);
        const auto* window = Scenes::First<OnScreenLog>();
        // Has to be an ASSERT, as the window is dereferenced right after it.
        ASSERT_TRUE(window && window->show());
        // All four edges must lie within 1280 x 720; on failure the window's corner is printed.
        EXPECT_TRUE(window->rect.x >= 0 && window->rect.xMax() <= 1280 && window->rect.y >= 0 && window->rect.yMax() <= 720) << window->rect.x << " " << window->rect.y;
    }
}
