// SocialGamingService.h
// Players, leaderboards, achievements, gifts between players, and quests. The module comes first.
//
// A player is always described (3) before anything else is said about him.
#pragma once

#include "Host/PhoneService.h"

class SocialGamingService : public PhoneService
{
public:
    enum AnswerNumber
    {
        kLogin = 0,                     // player
        kLoginFailed = 1,
        kLogout = 2,
        kPlayer = 3,                    // player, name, address of a picture
        kImage = 4,                     // whose, kind, width, height; the picture
        kPageClosed = 5,
        kScoreSubmitted = 6,            // leaderboard, score
        kScoreFailed = 7,               // the same
        kScores = 8,                    // leaderboard, then player and score of each
        kScoresFailed = 9,              // leaderboard
        kAchievements = 10,             // of each: name, progress, total, "1" when it's unlocked
        kAchievementsFailed = 11,
        kAchievementUnlocked = 12,      // name; so are the next two
        kAchievementSubmitted = 13,
        kAchievementFailed = 14,
        kSendRequestFailed = 18,        // "1" when the player changed his mind
        kAcceptRequestFailed = 20,      // request
        kDismissRequestFailed = 22,     // request
        kRequests = 23,                 // "0", then all requests
        kAcceptQuestFailed = 29,        // quest
        kClaimQuestFailed = 31,         // quest
        kQuestsLoaded = 33,
    };

    virtual void login(const std::string&) {}
    virtual void logout(const std::string&) {}
    virtual void requestImage(const std::string&, const std::string&, int, const std::string&) {}       // whose, kind, address
    virtual void sendScore(const std::string&, const std::string&, int64_t) {}                          // leaderboard, score
    virtual void requestScores(const std::string&, const std::string&, int, int, bool) {}               // leaderboard, whose, since when, with the player?
    virtual void showLeaderboard(const std::string&, const std::string&, int, int) {}
    virtual void requestAchievements(const std::string&) {}
    virtual void unlockAchievement(const std::string&, const std::string&, bool) {}                     // name; send it at once?
    virtual void setAchievementProgress(const std::string&, const std::string&, int, bool) {}           // name, steps
    virtual void showAchievements(const std::string&) {}
    virtual void showRequests(const std::string&) {}
    virtual void sendRequest(const std::string&, int, const Bytes&, const Bytes&, const std::string&) {}        // kind, content, icon, description
    virtual void getRequests(const std::string&, bool) {}
    virtual void acceptRequest(const std::string&, const std::string&) {}
    virtual void dismissRequest(const std::string&, const std::string&) {}
    virtual void showQuests(const std::string&, const std::string&) {}                                  // one quest, or "" for all
    virtual void loadQuests(const std::string&) {}
    virtual void acceptQuest(const std::string&, const std::string&) {}
    virtual void claimQuest(const std::string&, const std::string&, const std::string&) {}              // quest, milestone
    virtual void sendQuestEvent(const std::string&, const std::string&, int32_t) {}
    virtual void sendQuestEvent(const std::string&, const std::string&, float) {}
    virtual void sendQuestEvent(const std::string&, const std::string&, const std::string&) {}
};
