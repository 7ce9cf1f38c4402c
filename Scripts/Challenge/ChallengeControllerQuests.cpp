// Gem quests, which can be solved for some hours only, and the item quests of old saves. None are offered yet.

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/ChallengeController.h"

void ChallengeController::ListenToGemQuestTimes() {}
void ChallengeController::AllowGemQuests() { allowGemQuests = true; }
void ChallengeController::StartGemQuest() {}
void ChallengeController::HandleGemQuestTimings() {}
void ChallengeController::HandleNewGemQuest() {}
void ChallengeController::OnCameraShotEnded(bool) {}
void ChallengeController::AppPaused(bool) {}
bool ChallengeController::IsGemQuestCurrentlyActive() const { return false; }
int ChallengeController::GetRemainingDurationGemChallenge() const { return 0; }
ChallengeController::ChallengePointer ChallengeController::ChooseNextGemQuest() { return nullptr; }

Routine ChallengeController::CheckTimedQuest() { co_return; }

// Always two, whatever a damaged file says.
static std::vector<Date> List(const std::array<Date, ChallengeController::GEM_QUESTS_IN_ADVANCE>& times) { return { times.begin(), times.end() }; }
static void Take(std::array<Date, ChallengeController::GEM_QUESTS_IN_ADVANCE>& times, const std::vector<Date>& saved)
{
    for (size_t i = 0; i < times.size(); ++i)
        times[i] = i < saved.size() ? saved[i] : Date::Min();
}
std::vector<Date> ChallengeController::savedGemQuestStartTimes() const { return List(gemQuestStartTimes); }
std::vector<Date> ChallengeController::savedGemQuestEndTimes() const { return List(gemQuestEndTimes); }
void ChallengeController::setSavedGemQuestStartTimes(const std::vector<Date>& times) { Take(gemQuestStartTimes, times); }
void ChallengeController::setSavedGemQuestEndTimes(const std::vector<Date>& times) { Take(gemQuestEndTimes, times); }
