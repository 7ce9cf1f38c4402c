// SocialGamingConnector.h
// A module that knows players, and what they have sent each other and been asked to do. As it stands here it
// never answers: nobody can sign in.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"
#include "SocialGamingManager/SocialGaming.h"

namespace kzinternal
{
class SocialGamingConnector : public AbstractBackendConnector, public kzutil::SocialGaming
{
public:
    using AbstractBackendConnector::AbstractBackendConnector;

    // What the service has told so far, by identifier. Nothing is ever taken out.
    std::map<std::string, Player> Players;
    std::map<std::string, std::shared_ptr<Quest>> Quests;
    std::map<std::string, std::shared_ptr<Request>> Requests;
    Player CurrentPlayer;                       // who has signed in

    virtual void Login() {}
    virtual void Logout() {}
    virtual void RequestImage(Name /*whose*/, ImageRequestType, const std::string& /*imageUrl*/) {}
    virtual void ShowUserProfile(Name /*player*/) {}
    virtual void SetActivePlayer(const Player&) {}
    virtual void SendScore(Name /*leaderboard*/, int64_t) {}
    virtual void RequestScores(Name /*leaderboard*/, LeaderboardContext, LeaderboardTimescope, bool /*includePlayer*/) {}
    virtual void ShowLeaderboard(Name /*leaderboard*/, LeaderboardContext, LeaderboardTimescope) {}
    virtual void RequestAchievements() {}
    virtual void UnlockAchievement(Name, bool /*forceSend*/) {}
    virtual void SetAchievementProgress(Name, int32_t /*steps*/, bool /*forceSend*/) {}
    virtual void ShowAchievements() {}
    virtual void ShowRequests() {}
    virtual void SendRequest(RequestType, const Bytes& /*data*/, const Bytes& /*icon*/, const std::string& /*description*/) {}
    virtual void LoadRequests(bool /*queryInbox*/) {}
    virtual void AcceptRequest(Name) {}
    virtual void DismissRequest(Name) {}
    virtual void ShowQuests(Name /*only this one*/) {}
    virtual void LoadQuests() {}
    virtual void AcceptQuest(Name) {}
    virtual void ClaimQuest(Name, Name /*milestone*/) {}
    virtual void SendQuestEvent(Name, int32_t) {}
    virtual void SendQuestEvent(Name, float) {}
    virtual void SendQuestEvent(Name, const std::string&) {}
};
}
