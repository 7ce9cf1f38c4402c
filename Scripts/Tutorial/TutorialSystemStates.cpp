// The half of TutorialSystem that keeps what was learned in the saved game.
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>

class AdventureBookIntroduction;
class AdventureBookPurchaseFailed;
class AdventureBookPurchaseSuccess;
class AdventureChestStart;
class AdventureHouseCorrect;
class TutorialCampfire;
class TutorialLongpressSheep;
class TutorialPickFlowers;
class TutorialRateMe;
class TutorialSheepWish;

using enum Tutorial::TutorialState;

// ---------------------------------------------------------------- Writing

// A running tutorial that is to begin anew is saved as available.
static bool IsSavedAsRunning(const Tutorial& tutorial)
{
    return tutorial.IsRunning() && tutorial.saveTutorialStateActive
        && (tutorial.GetState() != kStateHighlight || tutorial.saveTutorialStateHighlight);
}

std::string TutorialSystem::Record(const Tutorial& tutorial) const
{
    const std::string& name = tutorial.name();
    const Tutorial::TutorialState state = tutorial.GetState();
    if (state == kStateLocked || state == kStateDone)
        return Format("{0},{1};\n", name, NameOf(state));
    if (!IsSavedAsRunning(tutorial))
        return Format("{0},{1},{2};\n", name, NameOf(kStateAvailable), IsQueued(tutorial));
    return Format("{0},{1},{2},{3},{4},{5},{6};\n", name, NameOf(state), tutorial.GetProgress(), tutorial.GetTargetId(), tutorial.GetHighlightId(),
        tutorial.hintTimer, tutorial.activeSeconds());
}

std::string TutorialSystem::tutorialStates() const
{
    std::vector<const Tutorial*> sorted;
    for (const auto& tutorial : mAvailableTutorials)
        sorted.push_back(tutorial.get());
    // Tutorials that wait in the queue are saved after the others, the next one last.
    const auto order = [&](const Tutorial* tutorial) {
        const auto place = std::ranges::find(mNextTutorials, tutorial);
        return std::pair(tutorial->GetState(), mNextTutorials.end() - place);
    };
    std::ranges::stable_sort(sorted, {}, order);
    std::string text;
    for (const Tutorial* tutorial : sorted)
        text += Record(*tutorial);
    return text;
}

// ---------------------------------------------------------------- Reading

void TutorialSystem::setTutorialStates(const std::string& states)
{
    for (const std::string& record : Text::Split(states, ";\n"))
        ReadRecord(record);
}

// Fields that can't be read count as 0; a record that can't is passed over.
void TutorialSystem::ReadRecord(const std::string& record)
{
    const std::vector<std::string> fields = Text::Split(record, ",");
    Tutorial* tutorial = fields.empty() ? nullptr : Find(ClassInfo::Find<Tutorial>(fields[0]));
    const std::optional<TutorialState> state = fields.size() > 1 ? FromName<TutorialState>(fields[1]) : std::nullopt;
    const bool isRunning = state == kStateHighlight || state == kStateActive;
    if (!tutorial || !state || fields.size() < (isRunning ? 7u : state == kStateAvailable ? 3u : 2u))
        return;
    tutorial->SetState(*state);
    if (state == kStateDone)
        ++mFinishedTutorials;
    if (state == kStateAvailable && Text::EqualsIgnoringCase(fields[2], "True"))
        Enqueue(*tutorial, TUTORIAL_DELAY_DEFAULT);
    if (!isRunning || IsRunning(*tutorial))
        return;

    const auto whole = [&](size_t index) { return Numbers::ReadInt(fields[index]).value_or(0); };
    const auto progress = static_cast<int>(std::clamp<int64_t>(whole(2), 0, 100));
    if (progress == 0)
    {
        tutorial->SetState(kStateAvailable);
        if (tutorial->enqueueOnTargetRemoved)
            mNextTutorials.push_back(tutorial);
        return;
    }
    mCurrentTutorials.push_back(tutorial);
    tutorial->LoadTutorial(progress, whole(3), whole(4), static_cast<int>(std::clamp<int64_t>(whole(6), 0, INT32_MAX)));
    tutorial->hintTimer = std::clamp(Numbers::ReadFloat(fields[5]).value_or(0), 0.f, Tutorial::HINT_DELAY - 1);
}

// A chain of lessons goes on when the game ended between two of its parts.
void TutorialSystem::OnLoad(const AttributeKinds&)
{
    mTutorialTimer = std::clamp(mTutorialTimer, 0.f, 10.f);                 // a damaged one would hold up all lessons
    const auto goOn = [](ClassInfo finished, ClassInfo next) {
        if (IsTutorialFinished(finished))
            EnqueueTutorial(next);
    };
    goOn(Class<TutorialLongpressSheep>(), Class<TutorialSheepWish>());      // whose sheep may have gone
    goOn(Class<TutorialPickFlowers>(), Class<TutorialRateMe>());
    goOn(Class<TutorialCampfire>(), Class<AdventureChestStart>());
    goOn(Class<AdventureBookPurchaseSuccess>(), Class<AdventureBookIntroduction>());

    // The mill's offer is a dialog, which isn't saved; nor is the message that brings the book.
    const Tutorial* sold = Find(Class<AdventureBookPurchaseSuccess>());
    if (sold && sold->IsAvailable() && !IsQueued(*sold))
        goOn(Class<AdventureHouseCorrect>(), Class<AdventureBookPurchaseFailed>());
    Helper::RunAfterLoading(*this, [] {
        if (AdventureDisplay* book = GlobalGameObjects::AdventureDisplay(); book && IsTutorialFinished<AdventureBookPurchaseSuccess>())
            book->ShowBook();
    });
}
