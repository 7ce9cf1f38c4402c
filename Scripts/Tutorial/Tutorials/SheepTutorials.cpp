// The first minutes: to throw and roll a sheep, to leave it alone until it is happy, and to play with it.
#include "Engine/Core/Log.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Tutorial/Tutorials/Lesson.h"

// Each lesson puts its pointers and texts in order in Show and hands on in Next. Throwing leads to
// rolling, and rolling to leaving the sheep alone. That lesson names no successor in Next:
// ForceHappyStar unlocks the first star lesson instead. Next comes playing, which unlocks the
// second star lesson, and that one leads to the shop. Both star lessons begin locked, so they
// depend on these unlock calls.
class ChallengeCollectHappystarSingle;
class TutorialDisrupt;
class TutorialFirstHappyStar;
class TutorialPlay;
class TutorialRollSheep;
class TutorialShop;

class TutorialThrowSheep : public Lesson
{
    void Show() override
    {
        Hint("T_HINT_THROW");
        Arrow("T_TUTORIAL_POKE_SHEEP_03");
        Bubble("T_TUTORIAL_THROW_01");
        Board("T_TUTORIAL_THROW_02", "tut_throw_sheep", 2);
    }
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialRollSheep>(); }
};
TUTORIAL(TutorialThrowSheep)

class TutorialRollSheep : public Lesson
{
    void Show() override
    {
        Hint("T_HINT_ROLL");
        Arrow("T_TUTORIAL_POKE_SHEEP_03");
        Bubble("T_TUTORIAL_ROLL_01");
        Board("T_TUTORIAL_ROLL_02", "tut_roll_sheep", 2);
    }
    void Next() override
    {
        TutorialSystem::EnqueueTutorial<TutorialDisrupt>();
        // The next lesson is about a happy sheep, so the mood is filled up here for it.
        if (FlockSheep* sheep = TargetSheep())
            sheep->mood = 100;
    }
};
TUTORIAL(TutorialRollSheep)

// A happy sheep that nobody disturbs gives a star.
class TutorialDisrupt : public Lesson
{
    void Show() override
    {
        canBeSolvedDuringHighlight = true;
        Hint("T_HINT_DISRUPT");
        Arrow();
        Bubble("T_TUTORIAL_DISRUPT_01");
        Board("T_TUTORIAL_DISRUPT_02", "tut_happystar", 0).Then([this] { ForceHappyStar(); });
    }
    // Without the forced star, skipping would leave the first star lesson locked and the chain
    // would stop here.
    void OnSkip() override
    {
        Tutorial::OnSkip();
        ForceHappyStar();
    }
    bool GetShowCheckmark() const override { return false; }

    void ForceHappyStar()
    {
        // Unlocked before the star is forced, so that the lesson is open by the time there is a
        // star. It's unlocked even if there is no target or the target has no PlanController.
        TutorialSystem::UnlockTutorial<TutorialFirstHappyStar>();
        if (PlanController* plans = mTarget ? mTarget->Get<PlanController>() : nullptr)
            plans->forceHappyStar();
    }
};
TUTORIAL(TutorialDisrupt)

// ---------------------------------------------------------------- stars

// A star that waits for the player's tap.
class StarLesson : public Lesson
{
protected:
    void Init() override
    {
        Tutorial::Init();
        // After the base Init, so that this state is the one that stays.
        mState = TutorialState::kStateLocked;
    }
    SceneObject* FindTarget() override
    {
        SceneObject* star = FindFloatingStar();
        if (!star)
            LogError("Tutorial can't find a valid target.");
        return star;
    }
    void Show() override
    {
        mSolveOnQueueEnd = true;
        Hint("T_HINT_HAPPY_STARS", HintType::kHintHappystar);
        Arrow("T_TUTORIAL_HAPPY_STARS_01", { .claimTap = false });
        // A star that collected itself would leave the player nothing to tap.
        if (auto* star = mTarget->Get<CollectableInputHandler>())
            star->autoCollect = false;
    }
};

class TutorialFirstHappyStar : public StarLesson
{
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialPlay>(); }
};
TUTORIAL(TutorialFirstHappyStar)

class TutorialHappyStars : public StarLesson
{
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialShop>(); }
    bool GetShowCheckmark() const override { return false; }
};
TUTORIAL(TutorialHappyStars)

class TutorialPlay : public Lesson
{
    void Show() override
    {
        // Playing has to have something to improve: a sheep that the roll lesson left at 100 drops
        // to 25 here, and Next lifts it to 75.
        SetMood(25);
        Hint("T_HINT_PLAY", HintType::kHintPlay);
        Arrow("T_TUTORIAL_POKE_SHEEP_03");
        Bubble("T_TUTORIAL_PLAY_01");
        Bubble("T_TUTORIAL_PLAY_02");
        Challenge(ClassInfo::OfDeclared<ChallengeCollectHappystarSingle>());
    }
    void Next() override
    {
        TutorialSystem::UnlockTutorial<TutorialHappyStars>();
        SetMood(75);
    }
    bool GetShowCheckmark() const override { return false; }

    void SetMood(float mood)
    {
        if (FlockSheep* sheep = TargetSheep())
            sheep->mood = mood;
    }
};
TUTORIAL(TutorialPlay)
