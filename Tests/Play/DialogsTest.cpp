// Dialogs over the real pasture: asked for, pressed, left, and what they do to the game behind them.
#include "Engine/Core/Scenes.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/PopupOKText.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupSettings.h"
#include "Scripts/Menu/Popups/PopupYesNoText.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

namespace
{
class DialogsTest : public testing::Test
{
protected:
    DialogsTest()
    {
        EXPECT_TRUE(player.StartPlaying());
        player.Wait(1);
        player.TakeProblems();
    }
    ~DialogsTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    // Notes every answer in 'answers'.
    std::shared_ptr<PopupQueue::PopupYesNoTextParameters> Question()
    {
        auto question = std::make_shared<PopupQueue::PopupYesNoTextParameters>();
        question->Title = "T_LEAVE_GAME_POPUP_TITLE";
        question->Text = "Really?";
        question->CallbackConfirm = [this] { answers += 'y'; };
        question->CallbackCancel = [this] { answers += 'n'; };
        return question;
    }
    void Ask()
    {
        answers.clear();
        PopupQueue::CreatePopup<PopupYesNoText>(Question());
        player.Wait(1);
    }
    void Tap(const char* name) { player.Tap(Scenes::Named(name)); }
    bool IsOpen() { return GlobalGameObjects::PopupManager() && PopupQueue::GetCurrentPopup(); }

    Player player;
    std::string answers;
};
}

TEST_F(DialogsTest, EveryWayOutOfAQuestionAnswersItOnce)
{
    const Vector2 outside = { 640, 30 };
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
    for (const auto& way : ways)
    {
        Ask();
        EXPECT_EQ(Time::Scale(), 0) << way.name;
        player.Tap(player.PlaceOf(Scenes::Named("text")));      // on the dialog itself
        EXPECT_EQ(answers, "") << way.name;
        way.leave();
        player.Wait(1);
        EXPECT_EQ(answers, way.answers) << way.name;
        EXPECT_FALSE(IsOpen()) << way.name;
        EXPECT_EQ(Time::Scale(), 1) << way.name;
    }
}

TEST_F(DialogsTest, OneAfterTheOtherAndTheMoreImportantOneFirst)
{
    using Notice = PopupQueue::PopupOKTextParameters;
    PopupQueue::CreatePopup<PopupYesNoText>(Question());
    PopupQueue::CreatePopup<PopupOKText>(std::make_shared<Notice>());
    player.Wait(1);
    EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupYesNoText>());
    EXPECT_TRUE(PopupQueue::PopupAlreadyInQueue(Notice()));
    player.Back();
    player.Wait(1);
    EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupOKText>());

    auto important = Question();
    important->PopupPriority = PopupQueue::PopupPriorities::kHigh;
    PopupQueue::CreatePopup<PopupYesNoText>(important);
    player.Frames(5);
    EXPECT_EQ(Time::Scale(), 0);
    player.Wait(1);
    EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupYesNoText>());
    EXPECT_EQ(Time::Scale(), 0);
    player.Back();
    player.Wait(1);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(DialogsTest, ADialogTakesTheSheepOutOfTheHand)
{
    SceneObject* sheep = GlobalGameObjects::FlockManager()->mSheeps[0]->object();
    sheep->transform()->setPosition({ 0, 0, 3 });
    player.Frames(3);
    const SheepStateMachine& states = *sheep->Get<SheepStateMachine>();
    const Vector2 place = player.PlaceOf(sheep);
    ScriptedInput::PressFinger(0, place);
    for (float up = 0; up < 150; up += 10)
    {
        ScriptedInput::MoveFinger(0, place + Vector2(0, up));
        player.Frames(2);
    }
    ASSERT_TRUE(states.Is<StateUserInputMove>());
    Ask();
    EXPECT_FALSE(states.Is<StateUserInputMove>());
    ScriptedInput::LiftFinger(0);
    Tap("ButtonNo");
    player.Wait(3);
    EXPECT_NEAR(sheep->transform()->position().y, sheep->Get<SheepMover>()->groundHeight(), 0.1f);
    EXPECT_TRUE(sheep->Get<ModularInputHandler>()->WantsToClaim());
}

TEST_F(DialogsTest, VolumesAreHeardAtOnceAndComeBack)
{
    Tap("PauseButton");
    player.Wait(1);
    ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupSettings>());
    const auto drag = [&](const char* slider, float to) {
        const SceneObject* object = Scenes::Named(slider);
        const Vector2 thumb = player.PlaceOf(object->FindNamed("ThumbContainer"));
        player.Drag(thumb, thumb + Vector2(to, 0));
    };
    drag("MusicSlider", -1000);
    drag("SoundSlider", -120);
    EXPECT_EQ(Config::musicVolume(), 0);
    EXPECT_EQ(Sound::Bus("Music")->volume(), 0);
    const float sound = Config::soundVolume();
    EXPECT_GT(sound, 0.2f);
    EXPECT_LT(sound, 0.8f);

    Tap("Back-Button");
    player.Wait(1);
    EXPECT_FALSE(IsOpen());
    player.Restart();
    ASSERT_TRUE(player.WaitForMenu());
    EXPECT_EQ(Config::musicVolume(), 0);
    EXPECT_NEAR(Config::soundVolume(), sound, 0.001f);
}
