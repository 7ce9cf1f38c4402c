// LocalSocialGaming.h
// A player, his scores and achievements, kept in a file of this machine. His friends are LocalFriends, his quests
// LocalQuests. Pages of the service cover the game until the player closes them.
#pragma once

#include "Host/LocalFriends.h"
#include "Host/LocalQuests.h"
#include "Host/PhonePage.h"
#include "Host/SocialGamingService.h"

class Data;

class LocalSocialGaming : public SocialGamingService
{
public:
    bool create(const std::string& module, const std::string& moduleClass, const BackendData& backendData) override;
    void init(const std::string& module) override;
    void login(const std::string& module) override;
    void logout(const std::string& module) override;
    void requestImage(const std::string& module, const std::string& whose, int kind, const std::string& address) override;
    void sendScore(const std::string& module, const std::string& leaderboard, int64_t score) override;
    void requestScores(const std::string& module, const std::string& leaderboard, int context, int timescope, bool includePlayer) override;
    void showLeaderboard(const std::string& module, const std::string& leaderboard, int context, int timescope) override;
    void requestAchievements(const std::string& module) override;
    void unlockAchievement(const std::string& module, const std::string& achievement, bool forceSend) override;
    void setAchievementProgress(const std::string& module, const std::string& achievement, int steps, bool forceSend) override;
    void showAchievements(const std::string& module) override;
    void showRequests(const std::string& module) override { Answer(module, kPageClosed); }
    void sendRequest(const std::string& module, int kind, const Bytes& content, const Bytes& icon, const std::string& description) override;
    void getRequests(const std::string& module, bool queryInbox) override;
    void acceptRequest(const std::string& module, const std::string& request) override;
    void dismissRequest(const std::string& module, const std::string& request) override;
    void showQuests(const std::string& module, const std::string& quest) override;
    void loadQuests(const std::string& module) override;
    void acceptQuest(const std::string& module, const std::string& quest) override;
    void claimQuest(const std::string& module, const std::string& quest, const std::string& milestone) override;
    void sendQuestEvent(const std::string& module, const std::string& event, int32_t increment) override;

    void LookAround();                                  // once a second: what has come since the game asked?

private:
    static Data ReadFile();
    static int64_t ReadNumber(const char* kind, const std::string& name);
    void ShowPage(const std::string& module, const std::string& title, const std::vector<PhonePage::Line>& lines) const;
    void TellOfNewLetters();
    void TellOfLetter(const std::string& module, const LocalFriends::Letter& letter) const;
    void TellOfQuests(const std::string& module, const std::vector<LocalQuests::Quest>& quests = LocalQuests::OfThisWeek()) const;
    static bool Raise(const char* kind, const std::string& name, int64_t number);           // never lowers it

    std::vector<std::pair<std::string, int>> mAchievements;             // with their steps
    std::optional<std::string> mReader;                 // the module that has asked for letters,
    std::set<std::string> mReadLetters;                 // and those that it knows
    std::optional<std::string> mQuester;                // the module that has asked for quests,
    int64_t mWeek = 0;                                  // and when
    double mNextLook = 0;
};
