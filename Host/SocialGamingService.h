// SocialGamingService.h
// Players, leaderboards, achievements, gifts between players, and quests. The module comes first.
//
// Players, requests and quests are always described (3, 15, 16, 32) before anything else is said about them.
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
        kRequest = 15,                  // request, sender, kind; the content
        kRecipient = 16,                // request, recipient, "1" when he has accepted it, "1" when he has used it up
        kRequestSent = 17,
        kSendRequestFailed = 18,        // "1" when the player changed his mind
        kRequestAccepted = 19,          // request; so are the next three
        kAcceptRequestFailed = 20,
        kRequestDismissed = 21,
        kDismissRequestFailed = 22,
        kRequests = 23,                 // "0", then all requests
        kRequestsFailed = 24,
        kRequestReceived = 25,          // request
        kRequestRemoved = 26,           // request
        kRequestsSelected = 27,         // "1" when they still wait for the game, then the requests
        kQuestAccepted = 28,            // quest; so are the next three
        kAcceptQuestFailed = 29,
        kQuestClaimed = 30,
        kClaimQuestFailed = 31,
        kQuest = 32,                    // quest, name, description, milestone, progress, total, icon, banner, begin, end, state; the reward
        kQuestsLoaded = 33,
        kQuestsFailed = 34,
        kQuestCompleted = 35,           // quest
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
