// LocalSocialGaming.h
// One player, his scores and achievements, kept in a file of this machine. Nobody else plays here: there are
// no gifts and no quests. Pages of the service aren't drawn: a line in the log says what would stand there, and they
// close at once.
#pragma once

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
    void sendRequest(const std::string& module, int, const Bytes&, const Bytes&, const std::string&) override { Answer(module, kSendRequestFailed, { "1" }); }
    void getRequests(const std::string& module, bool) override { Answer(module, kRequests, { "0" }); }
    void acceptRequest(const std::string& module, const std::string& request) override { Answer(module, kAcceptRequestFailed, { request }); }
    void dismissRequest(const std::string& module, const std::string& request) override { Answer(module, kDismissRequestFailed, { request }); }
    void showQuests(const std::string& module, const std::string&) override { Answer(module, kPageClosed); }
    void loadQuests(const std::string& module) override { Answer(module, kQuestsLoaded); }
    void acceptQuest(const std::string& module, const std::string& quest) override { Answer(module, kAcceptQuestFailed, { quest }); }
    void claimQuest(const std::string& module, const std::string& quest, const std::string&) override { Answer(module, kClaimQuestFailed, { quest }); }

private:
    static Data ReadFile();
    static int64_t ReadNumber(const char* kind, const std::string& name);
    static bool Raise(const char* kind, const std::string& name, int64_t number);           // never lowers it

    std::vector<std::pair<std::string, int>> mAchievements;             // with their steps
};
