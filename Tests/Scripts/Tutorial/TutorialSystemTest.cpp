// Which lesson comes when, what counts as done, and what a saved game keeps of it.

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Tutorial/TutorialObject.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Tests/Engine/Core/TestScene.h"

#include <gtest/gtest.h>

using State = Tutorial::TutorialState;

// Locked in every real game.
template <int number> class LessonOfTest : public Tutorial
{
public:
    // Each lesson number has its own place and step count. They are static and outlive a test, so
    // the fixture sets them anew every time.
    static inline Ref<SceneObject> place;
    static inline int steps = 0;

    void Init() override
    {
        Tutorial::Init();
        // Set after the base's Init, so that the lesson stays locked until a test unlocks it.
        mState = State::kStateLocked;
    }
    // Without a place there's no target, and the lesson can't begin.
    SceneObject* FindTarget() override { return place; }
    bool OnStart() override
    {
        // The base may refuse to start, and then neither steps nor arrow are set.
        if (!Tutorial::OnStart())
            return false;
        mStepCount = steps;
        Arrow({}, { .tapToProceed = false });
        return true;
    }
};
using First = LessonOfTest<1>;
using Second = LessonOfTest<2>;
// The name given here, not the C++ type, is what the saved records contain.
static const PlainClass<First> first = PlainClass<First>("FirstLessonOfTest").Base<Tutorial>().Rank(1001).NamedInSaves();
static const PlainClass<Second> second = PlainClass<Second>("SecondLessonOfTest").Base<Tutorial>().Rank(1002).NamedInSaves();

// Starts each test in the Game state with both lessons unlocked, none queued, and the same object
// as target of both.
class TutorialSystemTest : public EngineTest
{
protected:
    TutorialSystemTest()
    {
        GlobalGameObjects::ResetAllGameObjects();
        SceneObject::Create("States")->Add<StateHandler>()->SetState(StateHandler::State::Game);
        system = SceneObject::Create("TutorialSystem")->Add<TutorialSystem>();
        First::place = Second::place = SceneObject::Create("Place");
        First::steps = Second::steps = 0;
        system->setTutorialStates("TutorialFeedSheep,kStateDone;\n");          // else a new game begins with it
        Steps(1);
        TutorialSystem::UnlockTutorial<First>();
        TutorialSystem::UnlockTutorial<Second>();
    }

    // The beginning of a name is enough: "FirstLesson" finds "FirstLessonOfTest,kStateDone". The
    // record ends before its semicolon, and a name that isn't there gives an empty text.
    static std::string RecordOf(const std::string& states, const std::string& name)
    {
        const size_t start = states.find(name);
        return start == std::string::npos ? "" : states.substr(start, states.find(';', start) - start);
    }
    // Counts 0.1 seconds for each step and gives up after 60, so a lesson that never begins fails
    // the comparison instead of hanging the test.
    float SecondsUntilActive(ClassInfo lesson)
    {
        float seconds = 0;
        for (; !TutorialSystem::IsTutorialActive(lesson) && seconds < 60; seconds += 0.1f)
            Steps(1);
        return seconds;
    }

    TutorialSystem* system = nullptr;
};

TEST_F(TutorialSystemTest, WhoeverHasALessonLeftWaitsLongerForTheNext)
{
    TutorialSystem::EnqueueTutorial<First>(1);
    EXPECT_NEAR(SecondsUntilActive(ClassInfo::Of<First>()), 1, 0.3f);
    // The first lesson is still unfinished, which adds five seconds to the one asked for.
    TutorialSystem::EnqueueTutorial<Second>(1);
    EXPECT_NEAR(SecondsUntilActive(ClassInfo::Of<Second>()), 6, 0.5f);
}

TEST_F(TutorialSystemTest, OneThatCantBeginKeepsNoOtherWaiting)
{
    // With the first lesson stuck, the second comes after its own second and not after six.
    First::place = nullptr;
    TutorialSystem::EnqueueTutorial<First>(1);
    TutorialSystem::EnqueueTutorial<Second>(1);
    Second::place = SceneObject::Create("Elsewhere");
    EXPECT_NEAR(SecondsUntilActive(ClassInfo::Of<Second>()), 1, 0.3f);
}

TEST_F(TutorialSystemTest, CountsStepsInTurn)
{
    First::steps = 3;
    TutorialSystem::ShowTutorial<First>();
    EXPECT_FALSE(TutorialSystem::FinishTutorial<First>(1)) << "the first step is missing";
    EXPECT_EQ(TutorialSystem::GetTutorialProgress<First>(), 0);
    // The result tells whether the whole lesson is done, so a step that counts returns false as
    // well. It's the progress that shows the difference: 2 of 3 after steps 0 and 1.
    EXPECT_FALSE(TutorialSystem::FinishTutorial<First>(0));
    EXPECT_FALSE(TutorialSystem::FinishTutorial<First>(1, false, {}, SceneObject::Create("Elsewhere")));
    EXPECT_FALSE(TutorialSystem::FinishTutorial<First>(1));
    EXPECT_NEAR(TutorialSystem::GetTutorialProgress<First>(), 2 / 3.f, 0.001f);
    // With true as second argument the lesson ends at once, though step 2 never came and step 0
    // was done before.
    EXPECT_TRUE(TutorialSystem::FinishTutorial<First>(0, true));
    EXPECT_TRUE(TutorialSystem::IsTutorialFinished<First>());
    EXPECT_FALSE(TutorialSystem::FinishTutorial<First>()) << "only once";
}

TEST_F(TutorialSystemTest, GoesToWhatTakesItsTargetsPlace)
{
    TutorialSystem::ShowTutorial<First>();
    SceneObject* successor = SceneObject::Create("Successor");
    TutorialSystem::OnObjectRemoved(First::place, successor);
    EXPECT_TRUE(TutorialSystem::IsTutorialTarget(successor));
    // Without a successor the lesson goes back to available. FindTarget still returns the first
    // place, so it can begin again.
    TutorialSystem::OnObjectRemoved(successor);
    EXPECT_EQ(TutorialSystem::GetTutorialState<First>(), State::kStateAvailable);
    EXPECT_LT(SecondsUntilActive(ClassInfo::Of<First>()), 10) << "it comes back by itself";
}

TEST_F(TutorialSystemTest, ReadsWhatItWroteAndWhatIsDamaged)
{
    TutorialSystem::ShowTutorial<First>();
    TutorialSystem::FinishTutorial<First>();
    TutorialSystem::EnqueueTutorial<Second>(3);
    const std::string states = system->tutorialStates();
    EXPECT_EQ(RecordOf(states, "FirstLesson"), "FirstLessonOfTest,kStateDone");
    // A queued lesson is saved with True behind its state, which is how it goes on after loading.
    EXPECT_EQ(RecordOf(states, "SecondLesson"), "SecondLessonOfTest,kStateAvailable,True");

    DestroyNow(system->object());
    system = SceneObject::Create("TutorialSystem")->Add<TutorialSystem>();
    // An unknown lesson, missing fields, an odd state and empty names: none of it may unlock the
    // second lesson, not even the record that calls it active. Good records are still read
    // afterwards by the same system.
    system->setTutorialStates("NoSuchLesson,kStateDone;\nSecondLessonOfTest;\nSecondLessonOfTest,kStateActive,1;\nSecondLessonOfTest,kStateOdd,1;\n,,,;\n");
    EXPECT_EQ(TutorialSystem::GetTutorialState<Second>(), State::kStateLocked);
    system->setTutorialStates(states);
    EXPECT_TRUE(TutorialSystem::IsTutorialFinished<First>());
    EXPECT_LT(SecondsUntilActive(ClassInfo::Of<Second>()), 5);
}

TEST_F(TutorialSystemTest, GoesOnWhateverTheSavedCountdownSays)
{
    TutorialSystem::EnqueueTutorial<First>();
    // More than thirty years. Loading has to cut it down, or no lesson would ever come again.
    system->setTutorialTimer(1e9f);
    system->OnLoad({});
    EXPECT_LT(SecondsUntilActive(ClassInfo::Of<First>()), 15);
}

TEST_F(TutorialSystemTest, ForgetsAHintThatNobodyNeedsAnyMore)
{
    system->setTutorialStates("TutorialHint,kStateAvailable,True;\n");
    EXPECT_EQ(RecordOf(system->tutorialStates(), "TutorialHint"), "TutorialHint,kStateAvailable,True");
    // Four seconds are enough to take the hint out of the queue. Its state stays available, so it
    // isn't counted as done.
    Steps(40);
    EXPECT_EQ(RecordOf(system->tutorialStates(), "TutorialHint"), "TutorialHint,kStateAvailable,False");
}

// Two things of one name: the second one is found when the first has gone, and never takes its place before.
TEST_F(TutorialSystemTest, FindsAThingByItsName)
{
    const auto create = [] {
        auto* thing = SceneObject::Create("Mill")->Add<TutorialObject>();
        thing->setTutorialName("Mill");
        return thing;
    };
    TutorialObject* mill = create();
    Steps(1);
    // The first one has had a step to register before this one asks for the same name.
    TutorialObject* other = create();
    Steps(2);
    EXPECT_EQ(TutorialSystem::GetTutorialObject("Mill"), mill);
    DestroyNow(other->object());
    EXPECT_EQ(TutorialSystem::GetTutorialObject("Mill"), mill);
    other = create();
    Steps(2);
    // The other was there before the name came free, so it has to get the name later than at its
    // own start.
    DestroyNow(mill->object());
    Steps(1);
    EXPECT_EQ(TutorialSystem::GetTutorialObject("Mill"), other);
}
