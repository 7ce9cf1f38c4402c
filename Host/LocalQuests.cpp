/*
 * Offers the same fixed quests anew each week and stores their state and progress in a file.
 * OfWeek() joins the table with what the file says, so each call works on fresh copies, and a
 * change lasts only once Keep() has written it. A quest goes from open through Accept(), Count()
 * and Claim() in that order.
 */
#include "Host/LocalQuests.h"

#include "Engine/Core/Date.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Data.h"
#include "Host/WholeNumber.h"

#include <algorithm>

// The reward: gems 1, happy stars 2, wool 3, wood 4, petals 5, experience 6. What the balloon is decorated for: 7.
static const LocalQuests::Quest kQuests[] = {
    { "wool", "T_WEEKLY_QUEST_WOOL", "CollectWoolEvent", 20, { 0, 1, 1, 3, 6, 20, 7, 1 }, 0, 0 },
    { "stars", "T_WEEKLY_QUEST_STARS", "CollectHappyStarsEvent", 30, { 0, 1, 5, 10, 6, 20, 7, 2 }, 0, 0 },
    { "seeds", "T_WEEKLY_QUEST_SEEDS", "PlantASeedlingEvent", 3, { 0, 1, 4, 10, 6, 20, 7, 3 }, 0, 0 },
};

static std::string Path() { return Files::DataFolder() + "quests.json"; }

static Data ReadFile()
{
    std::string text;
    // A missing or broken file counts as empty, and the next Keep() writes a new one.
    if (!Files::ReadText(Path(), text))
        return Data::Record();
    try
    {
        return Data::Parse(text, Path());
    }
    catch (const DataError& error)
    {
        LogWarning(error.what());
        return Data::Record();
    }
}

static constexpr int64_t kWeek = 7 * 86400;             // seconds

// Whole weeks since 1970, which began on a Thursday, so the quests change on Thursdays at midnight
// UTC. Second 1700000000 lies in week 2810, which began at 1699488000.
int64_t LocalQuests::ThisWeek() { return Date::Now().ToUnix() / kWeek; }

std::vector<LocalQuests::Quest> LocalQuests::OfWeek(int64_t week)
{
    const Data file = ReadFile();
    std::vector<Quest> quests(std::begin(kQuests), std::end(kQuests));
    for (Quest& quest : quests)
    {
        // The week in the id, as in "wool-2810", separates this week's entry from those of other
        // weeks.
        quest.id += "-" + std::to_string(week);
        quest.begin = week * kWeek;
        quest.end = quest.begin + kWeek;
        // The file can't make a quest expired; only the week decides that, below.
        quest.state = static_cast<State>(std::clamp(WholeNumber<int>(file[quest.id]["state"], kOpen), int(kOpen), int(kClaimed)));
        if (week != ThisWeek())
            quest.state = kExpired;
        quest.progress = std::clamp<int64_t>(WholeNumber(file[quest.id]["progress"]), 0, quest.total);
    }
    return quests;
}

void LocalQuests::Keep(const Quest& quest)
{
    Data entry = Data::Record();
    entry.Set("state", static_cast<int>(quest.state));
    entry.Set("progress", static_cast<double>(quest.progress));
    // The file is read again each time, so that keeping several quests in a row loses none of
    // them.
    const Data before = ReadFile();
    Data file = Data::Record();
    for (const auto& [id, kept] : before.members())
        if (id.ends_with("-" + std::to_string(ThisWeek())))     // the others are over
            file.Set(id, kept);
    file.Set(quest.id, entry);
    Files::WriteText(Path(), file.ToJson(true));
}

bool LocalQuests::Move(const std::string& id, State from, State to)
{
    // Only this week's quests are searched, so a completed one can't be claimed once its week is
    // over. A wrong state changes nothing.
    for (Quest& quest : OfThisWeek())
        if (quest.id == id && quest.state == from)
        {
            quest.state = to;
            Keep(quest);
            return true;
        }
    return false;
}

bool LocalQuests::Accept(const std::string& id) { return Move(id, kOpen, kAccepted); }
bool LocalQuests::Claim(const std::string& id) { return Move(id, kCompleted, kClaimed); }

std::vector<LocalQuests::Quest> LocalQuests::Count(const std::string& event, int64_t increment)
{
    std::vector<Quest> completed;
    for (Quest& quest : OfThisWeek())
    {
        if (quest.event != event || quest.state != kAccepted)
            continue;
        // Progress stops at the total: 18 of 20 and 5 more make 20, which completes the quest. It
        // is then no longer accepted and won't be counted or reported again.
        quest.progress = std::min(quest.progress + increment, quest.total);
        if (quest.progress == quest.total)
        {
            quest.state = kCompleted;
            completed.push_back(quest);
        }
        Keep(quest);
    }
    return completed;
}
