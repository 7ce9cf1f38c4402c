// Dialogs over the real pasture: asked for, pressed, left, and what they do to the game behind them.
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Sound/Sound.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Menu/Popups/PopupChallenge.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupOKText.h"
#include "Scripts/Menu/Popups/PopupPressToContinue.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupSettings.h"
#include "Scripts/Menu/Popups/PopupVideoBalloon.h"
#include "Scripts/Menu/Popups/PopupYesNoPriceText.h"
#include "Scripts/Menu/Popups/PopupYesNoText.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"
#include "Scripts/MessageSystem/MessageTypes/SelectedShopItemMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

namespace
{
// Opens dialogs, messages and banners over a running pasture and leaves them in the ways a player
// can, then checks the answers given and what the game behind did meanwhile. The callbacks of the
// questions append a letter to a shared string, so a missing, wrong or doubled answer shows up as
// a different text. Opening and closing take time, so nearly every step is followed by a wait
// before the next look. The fixture starts the game before each test and checks afterwards that no
// problems were reported.
class DialogsTest : public testing::Test
{
protected:
    DialogsTest()
    {
        EXPECT_TRUE(player.StartPlaying());
        player.Wait(1);
        // Takes out what was reported while starting, so the check at the end is about the test
        // itself.
        player.TakeProblems();
    }
    ~DialogsTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    // Notes every answer in 'answers'.
    std::shared_ptr<PopupQueue::PopupYesNoTextParameters> Question()
    {
        // A new object for each call, so a test can change the priority or a callback without
        // touching other questions.
        auto question = std::make_shared<PopupQueue::PopupYesNoTextParameters>();
        question->Title = "T_LEAVE_GAME_POPUP_TITLE";
        question->Text = "Really?";
        question->CallbackConfirm = [this] { answers += 'y'; };
        question->CallbackCancel = [this] { answers += 'n'; };
        return question;
    }
    void Ask()
    {
        // Old answers are dropped here, so afterwards the string holds the answers to this
        // question. Tests that create their dialogs themselves collect them over several rounds.
        answers.clear();
        PopupQueue::CreatePopup<PopupYesNoText>(Question());
        player.Wait(1);
    }
    void Tap(const char* name) { player.Tap(Scenes::Named(name)); }
    // The manager is tested first, so the queue isn't asked while there is none.
    bool IsOpen() { return GlobalGameObjects::PopupManager() && PopupQueue::GetCurrentPopup(); }

    Player player;
    std::string answers;
};
}

TEST_F(DialogsTest, EveryWayOutOfAQuestionAnswersItOnce)
{
    const Vector2 outside = { 640, 30 };
    // Each row has a name for the failure message, the way out, and the answers expected from it.
    struct
    {
        const char* name;
        std::function<void()> leave;
        const char* answers;
    } ways[] = {
        { "yes", [&] { Tap("ButtonYes"); }, "y" },
        { "no", [&] { Tap("ButtonNo"); }, "n" },
        { "the back key, twice", [&] { player.Back(); player.Back(); }, "n" },
        { "a press outside", [&] { player.Tap(outside); player.Tap(outside); }, "n" },
    };
    // The ways that act twice expect a single "n": the second press comes while the dialog is
    // closing and must not give "nn".
    for (const auto& way : ways)
    {
        Ask();
        // The game stands still while it asks. The player's waits go on all the same, so they can
        // be used with a dialog open.
        EXPECT_EQ(Time::Scale(), 0) << way.name;
        // A press on the dialog must not be taken for one outside it, which would answer "n".
        player.Tap(player.PlaceOf(Scenes::Named("text")));      // on the dialog itself
        EXPECT_EQ(answers, "") << way.name;
        way.leave();
        player.Wait(1);
        EXPECT_EQ(answers, way.answers) << way.name;
        EXPECT_FALSE(IsOpen()) << way.name;
        EXPECT_EQ(Time::Scale(), 1) << way.name;
    }
}

TEST_F(DialogsTest, WhatThePlayerSawOfHisResourcesStaysWhileHeIsAsked)
{
    const ResourceDisplay& counters = *GlobalGameObjects::ResourceDisplay();
    // Starts with the counters hidden, so that what's seen later is the one shown on the next
    // line.
    player.WaitUntil([&] { return !counters.IsVisible(); });
    GlobalGameObjects::ResourceDisplay()->ShowResource(Resource::Gem);
    auto question = Question();
    question->CallbackConfirm = nullptr;                        // yes is an answer all the same
    PopupQueue::CreatePopup<PopupYesNoText>(question);
    // Longer than the counter lasts without a dialog: below it's gone after 1 + 8, here it has to
    // be there after 10.
    player.Wait(10);
    EXPECT_TRUE(counters.IsVisible(Resource::Gem));
    Tap("ButtonYes");
    player.Wait(1);
    EXPECT_FALSE(IsOpen());
    player.Wait(8);
    EXPECT_FALSE(counters.IsVisible(Resource::Gem));
}

TEST_F(DialogsTest, OneAfterTheOtherAndTheMoreImportantOneFirst)
{
    using Notice = PopupQueue::PopupOKTextParameters;
    PopupQueue::CreatePopup<PopupYesNoText>(Question());
    // Queued behind the question, which stays open because both have the same priority.
    PopupQueue::CreatePopup<PopupOKText>(std::make_shared<Notice>());
    player.Wait(1);
    EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupYesNoText>());
    // Asked with a new Notice, so it's found by what it is and not by being the same object.
    EXPECT_TRUE(PopupQueue::PopupAlreadyInQueue(Notice()));
    player.Back();
    player.Wait(1);
    EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupOKText>());

    // A high priority doesn't wait for its turn but takes the place of the notice that is open.
    auto important = Question();
    important->PopupPriority = PopupQueue::PopupPriorities::kHigh;
    PopupQueue::CreatePopup<PopupYesNoText>(important);
    // Looks in the middle of the change: the game must not run for a moment between the two
    // dialogs.
    player.Frames(5);
    EXPECT_EQ(Time::Scale(), 0);
    player.Wait(1);
    EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupYesNoText>());
    EXPECT_EQ(Time::Scale(), 0);
    player.Back();
    player.Wait(1);
    // One press of the back key is enough, so the notice that was pushed aside doesn't come back.
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(DialogsTest, WhatIsTappedWhileSomebodySpeaksAsksOnce)
{
    using enum ObjectPool::ObjectType;
    // The wanted number of clouds goes to 0 before the pool is emptied, or new ones could drift in
    // to make up for those taken away.
    GlobalGameObjects::CloudDensityController()->setCloudTargetAmount(0);
    ObjectPool::GetInstance().PoolAllObjects();                 // no cloud or sheep gets in the way
    ChallengeController& challenges = *GlobalGameObjects::ChallengeController();
    challenges.setEnabled(false);                               // no offers
    // Made by hand from its class name, since the controller that would offer one is switched off.
    challenges.CreateChallengeBalloon(std::shared_ptr<Challenge>(ClassInfo::Find<Challenge>("ChallengeSheepEat").Make<Challenge>()), { 0, 3, 2 }, false);
    std::vector<SceneObject*> things = { challenges.GetBalloonObject("ChallengeSheepEat") };
    for (const auto& [type, x] : { std::pair(kPropWell, -3.f), std::pair(kPropStove, 3.f) })
    {
        things.push_back(ObjectPool::Spawn(type, Vector3(x, 0, 3)));
        // The thing gets time to settle after spawning before its decay is set; at 0 it asks the
        // player something when tapped.
        player.Wait(1);
        things.back()->Get<DecayHandler>()->setDecayValue(0);
    }
    player.Wait(3);
    // A stone does the speaking, as the sheep have all been pooled.
    SceneObject* speaker = ObjectPool::Spawn(kPropStone, Vector3(0, 0, 1));
    for (SceneObject* thing : things)
    {
        TutorialSystem::GetTutorialDisplay()->ShowSpeechBubble(speaker, "Baa", true, {}, {});
        player.Wait(1);
        // Three taps with pauses between them while the bubble is open. Each could queue a dialog
        // of its own, but together they may cause just one.
        for (int tap = 0; tap < 3; ++tap, player.Wait(0.7f))
            player.Tap(thing);
        // Counts the dialogs by closing them one after the other. From -1, closing the bubble
        // gives 0 and the one question gives 1; a second question would give 2.
        int asked = -1;                                         // the bubble
        // The limit of 5 ends the loop if dialogs keep coming.
        for (; IsOpen() && asked < 5; ++asked, player.Wait(1.5f))
            PopupQueue::CloseCurrentPopup();
        EXPECT_EQ(asked, 1) << thing->name();
    }
}

TEST_F(DialogsTest, ADialogTakesTheSheepOutOfTheHand)
{
    SceneObject* sheep = GlobalGameObjects::FlockManager()->mSheeps[0]->object();
    sheep->transform()->setPosition({ 0, 0, 3 });
    // Lets the new position take effect before its place on the screen is asked for.
    player.Frames(3);
    const SheepStateMachine& states = *sheep->Get<SheepStateMachine>();
    const Vector2 place = player.PlaceOf(sheep);
    ScriptedInput::PressFinger(0, place);
    // The finger goes up by 140 in small steps with frames between them, so that it's seen as a
    // drag and not as a jump.
    for (float up = 0; up < 150; up += 10)
    {
        ScriptedInput::MoveFinger(0, place + Vector2(0, up));
        player.Frames(2);
    }
    // If the sheep weren't in the hand now, the check after the dialog would pass without meaning
    // anything.
    ASSERT_TRUE(states.Is<StateUserInputMove>());
    // The finger is still down while the dialog opens, so it must be the dialog that ends the
    // grip. It's lifted afterwards, before the button is pressed.
    Ask();
    EXPECT_FALSE(states.Is<StateUserInputMove>());
    ScriptedInput::LiftFinger(0);
    Tap("ButtonNo");
    player.Wait(3);
    // It isn't left hanging where it was dropped: once the game goes on, it falls to the ground.
    EXPECT_NEAR(sheep->transform()->position().y, sheep->Get<SheepMover>()->groundHeight(), 0.1f);
    // The interrupted grip leaves nothing behind that would keep the sheep from being picked up
    // again.
    EXPECT_TRUE(sheep->Get<ModularInputHandler>()->WantsToClaim());
}

TEST_F(DialogsTest, VolumesAreHeardAtOnceAndComeBack)
{
    Tap("PauseButton");
    player.Wait(1);
    ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupSettings>());
    // Drags the thumb from where it is now, so 'to' is a distance and not a value of the slider.
    const auto drag = [&](const char* slider, float to) {
        const SceneObject* object = Scenes::Named(slider);
        const Vector2 thumb = player.PlaceOf(object->FindNamed("ThumbContainer"));
        player.Drag(thumb, thumb + Vector2(to, 0));
    };
    // Farther than the slider is long, so it must stop at its end with exactly 0. The other drag
    // stays somewhere in between.
    drag("MusicSlider", -1000);
    drag("SoundSlider", -120);
    EXPECT_EQ(Config::musicVolume(), 0);
    // The bus itself is asked while the dialog is still open: the change is heard without closing
    // it first.
    EXPECT_EQ(Sound::Bus("Music")->volume(), 0);
    const float sound = Config::soundVolume();
    // Loose bounds, since the exact value depends on the length of the slider. They shut out both
    // ends, so the later comparison can't succeed with a plain 0 or 1.
    EXPECT_GT(sound, 0.2f);
    EXPECT_LT(sound, 0.8f);

    Tap("Back-Button");
    player.Wait(1);
    EXPECT_FALSE(IsOpen());
    // After a restart the values have to come from what was stored. The sound is compared with a
    // small tolerance, the music with exactly 0.
    player.Restart();
    ASSERT_TRUE(player.WaitForMenu());
    EXPECT_EQ(Config::musicVolume(), 0);
    EXPECT_NEAR(Config::soundVolume(), sound, 0.001f);
}

TEST_F(DialogsTest, APriceStandsBetweenNoAndYes)
{
    const std::vector<CurrencyPrices> prices = { { Resource::Gem, 12 }, { Resource::Wood, 1500 } };
    // One price, then two: the tag gets wider, but its middle has to stay in the same place.
    for (size_t count = 1; count <= prices.size(); ++count)
    {
        auto question = std::make_shared<PopupQueue::PopupYesNoPriceTextParameters>();
        question->Text = "T_POPUP_NOT_ENOUGH_RESOURCES_TEXT";
        // Takes the first 'count' prices: 12 gems in the first round, 12 gems and 1500 wood in the
        // second. The cast is there because iterators are moved by a signed number.
        question->Prices.assign(prices.begin(), prices.begin() + static_cast<std::ptrdiff_t>(count));
        question->CallbackConfirm = [this] { answers += 'y'; };
        PopupQueue::CreatePopup<PopupYesNoPriceText>(question);
        player.Wait(1);
        const SceneObject* tag = Scenes::Named("priceTagContainer");
        EXPECT_EQ(tag->AllInChildren<TextBox>().size(), count);
        const float x = tag->transform()->position().x;
        // The mean of the two buttons' places. With the buttons at -2 and 2, the tag would have to
        // be at 0.
        EXPECT_NEAR(x, (Scenes::Named("ButtonNo")->transform()->position().x + Scenes::Named("ButtonYes")->transform()->position().x) / 2, 0.01f);
        Tap("ButtonYes");
        player.Wait(1);
    }
    // One "y" per round, as nothing clears the answers between them.
    EXPECT_EQ(answers, "yy");
}

TEST_F(DialogsTest, APressAnywhereContinues)
{
    for (const Vector2 place : { Vector2(100, 600), Vector2(640, 90) })         // the second one is on the words
    {
        PopupQueue::CreatePopup<PopupPressToContinue>(std::make_shared<PopupQueue::PoupupPressToContinueParameters>());
        player.Wait(1);
        // This dialog silences the music too, and the press that closes it has to bring the music
        // back.
        EXPECT_TRUE(Sound::Bus("Music")->isPaused());
        player.Tap(place);
        player.Wait(1);
        EXPECT_FALSE(IsOpen());
        EXPECT_FALSE(Sound::Bus("Music")->isPaused());
    }
}

TEST_F(DialogsTest, ATextIsToldOnceAndWaitsForDialogs)
{
    MessageSystem& messages = *GlobalGameObjects::MessageSystem();
    EXPECT_TRUE(messages.ShowMessage<TextOnlyMessage>("Baa"));
    // The same text is refused right after it was accepted, and again below once it's on the
    // screen.
    EXPECT_FALSE(messages.ShowMessage<TextOnlyMessage>("Baa"));
    player.Wait(1);
    EXPECT_FALSE(messages.ShowMessage<TextOnlyMessage>("Baa"));
    Ask();
    // The message still exists behind the dialog, but its text is switched off.
    EXPECT_FALSE(Scenes::Named("Message")->FindNamed("Text")->activeInTree());
    // Longer than the 4 after which the message is gone below. It's still there when the dialog
    // closes, so the time spent in the dialog isn't taken from it.
    player.Wait(5);
    Tap("ButtonNo");
    player.Wait(1);
    EXPECT_TRUE(Scenes::Named("Message")->FindNamed("Text")->activeInTree());
    player.Wait(4);
    EXPECT_FALSE(Scenes::Named("Message"));
}

// The counters and the chest lie before it.
TEST_F(DialogsTest, ABannerCrossesTheWholeScreenWithItsWordsInTheMiddle)
{
    // A wide screen and a 4:3 one, since the banner has to stretch to the width it finds.
    for (const int width : { 1280, 960 })
    {
        Screen::SetSize(width, 720);
        player.Frames(3);
        SceneObject* icon = SceneObject::Create("Icon");
        icon->Add<SpriteRenderer>()->setSprite(PopupConfiguration::RewardGem());
        GlobalGameObjects::MessageSystem()->ShowMessage<ItemUnlockMessage>({ icon });
        // Measured after it has come in and before it leaves; the wait at the end of the loop lets
        // it go before the next round.
        player.Wait(1.5f);
        const SceneObject* root = Scenes::Named("MessageRoot");
        ASSERT_TRUE(root);
        const Bounds bar = root->Find("Background")->InChildren<StretchBox>()->Get<Renderer>()->bounds();
        // The width in units of the world, like the bounds it's compared with, not in pixels.
        const float screen = Popup::GetScreenWorldWidth();
        EXPECT_NEAR(bar.size().x, screen, 0.01f * screen) << width;
        // A greater z is farther from the viewer, so the banner lies behind the counters and the
        // chest.
        EXPECT_GT(bar.center.z, GlobalGameObjects::ResourceDisplay()->transform()->position().z);
        EXPECT_GT(bar.center.z, GlobalGameObjects::ShopHud()->mChest->transform()->position().z);
        // The glow is the left end of the contents and the text the right end. The middle between
        // the two has to be the middle of the bar: edges at -3 and 3 give 0.
        const float left = root->FindNamed("Glow")->Get<Renderer>()->bounds().min().x;
        const float right = root->FindNamed("Main")->Get<TextBox>()->bounds().max().x;
        EXPECT_NEAR((left + right) / 2, bar.center.x, 0.02f * screen) << width;
        player.Wait(4);
    }
    // The size isn't kept in the fixture, so it's put back by hand for whatever runs next.
    Screen::SetSize(1280, 720);
}

// Its last line would lie under the frame around the button, and only a pad has that.
TEST_F(DialogsTest, ALongTaskMakesRoomForThePadsFrame)
{
    // Opens a task, notes where its description stands, and closes it again, so that each call
    // starts without a dialog. The place is read before closing, while the text surely exists.
    const auto place = [&](const char* task) {
        auto parameters = std::make_shared<PopupQueue::PopupChallengeParameters>();
        parameters->Description = task;
        PopupQueue::CreatePopup<PopupChallenge>(parameters);
        player.Wait(1);
        const float x = Scenes::Named("TextDescription")->transform()->localPosition().x;
        player.Back();
        player.Wait(1);
        return x;
    };
    constexpr char kLong[] = "Throw sheep into the air, catch them, throw them again, and go on until every one of them has forgotten what the ground is like.";
    const float usual = place("Baa.");
    // Without a pad a long text stands exactly where a short one does.
    EXPECT_EQ(place(kLong), usual);
    const int pad = ScriptedInput::AttachPad("Pad");
    player.Frames(2);
    // The stick is pushed and let go, so the pad has been used and not merely attached when the
    // next dialog opens.
    ScriptedInput::SetPad(pad, PadStick::kLeft, { 1, 0 });
    player.Frames(2);
    ScriptedInput::SetPad(pad, PadStick::kLeft, {});
    player.Frames(2);
    // Smaller x means that the text has moved to the left. It takes both the pad and the long
    // text: with the pad, the short one stays in its usual place.
    EXPECT_LT(place(kLong), usual);
    EXPECT_EQ(place("Baa."), usual);
}

TEST_F(DialogsTest, ASelectedItemIsToldUntilThePlayerLetsGoOfIt)
{
    ShopHud& shop = *GlobalGameObjects::ShopHud();
    // A tile made by hand, outside the shop's own list; the item is set because the shop looks at
    // it when the tile is selected.
    auto* tile = SceneObject::Create("Tile")->Add<ShopHudItem>();
    tile->mShopItem = ShopItemHolder::GetInstance()->GetItem("ItemScissors"_item);
    // Two ways to let go: tapping the message, or taking the selection away from the shop. Either
    // must end both the message and the selection.
    for (const bool byTap : { true, false })
    {
        // Selected before the message is shown, since the message lasts as long as the selection.
        shop.SetSelectedShopItem(tile);
        GlobalGameObjects::MessageSystem()->ShowMessage<SelectedShopItemMessage>("Scissors", nullptr, true);
        // Long enough to show that this message doesn't leave by itself.
        player.Wait(6);
        ASSERT_TRUE(Scenes::Named("Message"));
        EXPECT_TRUE(Scenes::Named("Message")->FindNamed("icon"));
        byTap ? Tap("Message") : shop.SetSelectedShopItem(nullptr);
        player.Wait(1);
        EXPECT_FALSE(Scenes::Named("Message"));
        EXPECT_FALSE(shop.mSelectedShopHudItem);
    }
}

TEST_F(DialogsTest, TheOfferOfAVideoStaysUntilTheVideoIsOver)
{
    auto offer = std::make_shared<PopupQueue::PopupVideoBalloonParameters>();
    offer->Title = "T_REWARDED_VIDEO_TITLE_GEM";
    offer->Text = "A gem for a video?";
    offer->Spinner = PopupConfiguration::DailyRewardDoubleSpinner();
    // Saying yes doesn't close this dialog: it stays, with a spinner, until it's closed from
    // outside.
    offer->CallbackConfirm = [this] {
        answers += 'y';
        PopupVideoBalloon::mBalloonPopup->EnableSpinner(true);
    };
    offer->CallbackCancel = [this] { answers += 'n'; };
    PopupQueue::CreatePopup<PopupVideoBalloon>(offer);
    player.Wait(1);
    Tap("ButtonYes");
    // The second press comes while the spinner turns and must not ask for another video; the
    // answers below hold a single "y".
    Tap("ButtonYes");
    player.Wait(1);
    EXPECT_TRUE(IsOpen());
    EXPECT_TRUE(Scenes::Named("Spinner"));
    // Stands for the end of the video. Closing it this way isn't a refusal, so no "n" is added.
    PopupVideoBalloon::mBalloonPopup->ClosePopup();
    player.Wait(1);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(answers, "y");

    // The same offer is opened again, this time to be refused. The answers aren't cleared in
    // between, so the "n" follows the "y" of the first round.
    PopupQueue::CreatePopup<PopupVideoBalloon>(offer);
    player.Wait(1);
    player.Back();
    player.Wait(1);
    EXPECT_EQ(answers, "yn");
}
