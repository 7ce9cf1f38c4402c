// Sheep turn around when they are tapped.
#include "Engine/Core/ComponentClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

// Points at the sheep, explains the tap and sets the task on a board, provided that the base lets
// the lesson start; once solved, it enqueues the throwing lesson.
class TutorialThrowSheep;

class TutorialTurnSheep : public Tutorial
{
public:
    bool OnStart() override
    {
        if (!Tutorial::OnStart())
            return false;
        mStepCount = 3;
        Hint("T_HINT_TURN");
        Arrow("T_TUTORIAL_POKE_SHEEP_02");
        Bubble("T_TUTORIAL_TURN_01");
        Board("T_CHALLENGE_DESC_TURN_SHEEP_SINGLE", "tut_turn_sheep", 2);
        return true;
    }
    void OnSolved() override
    {
        Tutorial::OnSolved();
        TutorialSystem::EnqueueTutorial<TutorialThrowSheep>();
    }
};

static const PlainClass<TutorialTurnSheep> registered = PlainClass<TutorialTurnSheep>("TutorialTurnSheep").Base<Tutorial>().Rank(2).NamedInSaves();
