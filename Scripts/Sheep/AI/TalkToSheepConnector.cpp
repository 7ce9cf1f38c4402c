/*
 * Plays a short scripted conversation, chosen at random, between two sheep that have met.
 * OnArrived installs GoOn as the next task and opens with a random partner. Each call of GoOn
 * deals one line, and the call after the last line lets both plans succeed.
 */
#include "Scripts/Sheep/AI/TalkToSheepConnector.h"

#include "Engine/Core/Random.h"
#include "Scripts/Sheep/AI/PlanTalkToSheep.h"

#include <iterator>

namespace
{
using Act = void (PlanTalkToSheep::*)();
struct Line
{
    Act speaker;                                        // who has just done its part
    Act other;                                          // none: it stays as it is
};

constexpr Act kWaits = &PlanTalkToSheep::StartWaiting;
constexpr Act kTalks = &PlanTalkToSheep::StartTalking;
constexpr Act kLooks = &PlanTalkToSheep::StartWatchingAround;
constexpr Act kLaughs = &PlanTalkToSheep::StartLaughing;

constexpr int kLines = 3;
// One sheep per line needs an act that ends in Advance, which waiting doesn't. In the third
// conversation A waits while B talks, then B waits while A looks around, then A talks while B goes
// on waiting.
constexpr Line kConversations[][kLines] = {
    { { kWaits, kTalks }, { kWaits, kTalks }, { kWaits, kTalks } },
    { { kWaits, kTalks }, { kWaits, kTalks }, { kLaughs, kLaughs } },
    { { kWaits, kTalks }, { kWaits, kLooks }, { kTalks, nullptr } },
};
}

void TalkToSheepConnector::OnArrived()
{
    mConversation = Random::Int(0, static_cast<int>(std::size(kConversations)));
    NextTask = [this](PlanInteraction& sender) { GoOn(sender); };
    GoOn(Random::Chance(0.5f) ? *mPlanA : *mPlanB);
}

void TalkToSheepConnector::GoOn(PlanInteraction& sender)
{
    if (dialogCounter == kLines)
    {
        mPlanA->OnSuccess();
        mPlanB->OnSuccess();
        return;
    }
    // The counter moves on before the acts start, so an act that ends at once already gets the
    // next line.
    const Line& line = kConversations[mConversation][dialogCounter++];
    const auto perform = [](PlanInteraction& plan, Act act) {
        if (act)
            (static_cast<PlanTalkToSheep&>(plan).*act)();
    };
    perform(sender, line.speaker);
    perform(*GetOtherPartner(sender), line.other);
}
