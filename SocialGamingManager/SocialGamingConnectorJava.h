// SocialGamingConnectorJava.h
// Leaves everything to the phone. Its service has no pages of single players, and decides itself who is the active one.
#pragma once

#include "CoreFramework/PhoneConnector.h"
#include "Host/SocialGamingService.h"
#include "SocialGamingManager/SocialGamingManager.h"

namespace kzinternal
{
// Each call goes to the service with ModuleIdentifier in front and returns nothing. What comes of
// it arrives later as a message to SocialGamingManager::OnNativeMessageReceived, which finds this
// module again by that name. Enums cross as plain numbers, so the order of their values in
// SocialGaming is part of the agreement with the service: a new value put in the middle would
// shift those after it.
class SocialGamingConnectorJava : public PhoneConnector<kzutil::SocialGamingManager, SocialGamingService>
{
public:
    using PhoneConnector::PhoneConnector;

    void Login() override { service().login(ModuleIdentifier); }
    void Logout() override { service().logout(ModuleIdentifier); }
    // The answer brings whose and the type back with the picture, and ImageLoaded finds the player
    // or quest by them. A quest icon goes out as 1.
    void RequestImage(Name whose, ImageRequestType type, const std::string& url) override { service().requestImage(ModuleIdentifier, whose, int(type), url); }
    void SendScore(Name leaderboard, int64_t score) override { service().sendScore(ModuleIdentifier, leaderboard, score); }
    void RequestScores(Name leaderboard, LeaderboardContext context, LeaderboardTimescope timescope, bool includePlayer) override
    {
        // Friends' scores of the month go out as 1 and 2.
        service().requestScores(ModuleIdentifier, leaderboard, int(context), int(timescope), includePlayer);
    }
    void ShowLeaderboard(Name leaderboard, LeaderboardContext context, LeaderboardTimescope timescope) override
    {
        service().showLeaderboard(ModuleIdentifier, leaderboard, int(context), int(timescope));
    }
    void RequestAchievements() override { service().requestAchievements(ModuleIdentifier); }
    void UnlockAchievement(Name achievement, bool forceSend) override { service().unlockAchievement(ModuleIdentifier, achievement, forceSend); }
    void SetAchievementProgress(Name achievement, int32_t steps, bool forceSend) override
    {
        service().setAchievementProgress(ModuleIdentifier, achievement, steps, forceSend);
    }
    void ShowAchievements() override { service().showAchievements(ModuleIdentifier); }
    void ShowRequests() override { service().showRequests(ModuleIdentifier); }
    void SendRequest(RequestType type, const Bytes& data, const Bytes& icon, const std::string& description) override
    {
        // A gift is 0 and a wish 1. AddRequest casts the number of an incoming request back to
        // RequestType, so both directions use the same values.
        service().sendRequest(ModuleIdentifier, int(type), data, icon, description);
    }
    void LoadRequests(bool queryInbox) override { service().getRequests(ModuleIdentifier, queryInbox); }
    void AcceptRequest(Name request) override { service().acceptRequest(ModuleIdentifier, request); }
    void DismissRequest(Name request) override { service().dismissRequest(ModuleIdentifier, request); }
    void ShowQuests(Name quest) override { service().showQuests(ModuleIdentifier, quest); }
    void LoadQuests() override { service().loadQuests(ModuleIdentifier); }
    void AcceptQuest(Name quest) override { service().acceptQuest(ModuleIdentifier, quest); }
    // The manager takes the milestone from the quest it holds; the game names just the quest.
    void ClaimQuest(Name quest, Name milestone) override { service().claimQuest(ModuleIdentifier, quest, milestone); }
    // The type of the value picks the overload here and in the service: 3 is an increment, 3.f a
    // value.
    void SendQuestEvent(Name event, int32_t increment) override { service().sendQuestEvent(ModuleIdentifier, event, increment); }
    void SendQuestEvent(Name event, float value) override { service().sendQuestEvent(ModuleIdentifier, event, value); }
    void SendQuestEvent(Name event, const std::string& value) override { service().sendQuestEvent(ModuleIdentifier, event, value); }
};
}
