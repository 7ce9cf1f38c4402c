// SocialGamingManager.h
// Signing in, leaderboards, achievements, gifts and wishes between players, and quests. What is asked here is answered
// later, to the listeners.
//
// A player is signed in when there is an active one.
#pragma once

#include "CoreFramework/AbstractManager.h"
#include "SocialGamingManager/SocialGamingConnector.h"

namespace kzutil
{
class SocialGamingManager : public kzinternal::AbstractManager<SocialGamingManager, kzinternal::SocialGamingConnector, SocialGaming::Delegate>, public SocialGaming
{
public:
    // What the phone answers, by its numbers. The arguments of each stand in Host/SocialGamingService.h.
    enum CallbackMethods
    {
        CALLBACK_FIRE_ON_LOGIN = 0,
        CALLBACK_FIRE_ON_LOGIN_FAILED = 1,
        CALLBACK_FIRE_ON_LOGOUT = 2,
        CALLBACK_FIRE_ON_CREATE_PLAYER = 3,
        CALLBACK_FIRE_ON_IMAGE_LOADED = 4,
        CALLBACK_FIRE_ON_SOCIAL_GAMING_UI_CLOSED = 5,
        CALLBACK_FIRE_ON_SCORE_SUBMITTED = 6,
        CALLBACK_FIRE_ON_FAILED_TO_SUBMIT_SCORE = 7,
        CALLBACK_FIRE_ON_SCORES_RECEIVED = 8,
        CALLBACK_FIRE_ON_FAILED_TO_RECEIVE_SCORES = 9,
        CALLBACK_FIRE_ON_ACHIEVEMENTS_RECEIVED = 10,
        CALLBACK_FIRE_ON_FAILED_TO_RECEIVE_ACHIEVEMENTS = 11,
        CALLBACK_FIRE_ON_ACHIEVEMENT_UNLOCKED = 12,
        CALLBACK_FIRE_ON_ACHIEVEMENT_SUBMITTED = 13,
        CALLBACK_FIRE_ON_FAILED_TO_SUBMIT_ACHIEVEMENT = 14,
        CALLBACK_FIRE_ON_CREATE_NATIVE_REQUEST = 15,
        CALLBACK_FIRE_ON_ADD_NATIVE_REQUEST_RECIPIENT = 16,
        CALLBACK_FIRE_ON_REQUEST_SENT = 17,
        CALLBACK_FIRE_ON_FAILED_TO_SEND_REQUEST = 18,
        CALLBACK_FIRE_ON_REQUEST_ACCEPTED = 19,
        CALLBACK_FIRE_ON_FAILED_TO_ACCEPT_REQUEST = 20,
        CALLBACK_FIRE_ON_REQUEST_DISMISSED = 21,
        CALLBACK_FIRE_ON_FAILED_TO_DISMISS_REQUEST = 22,
        CALLBACK_FIRE_ON_RECEIVED_REQUESTS = 23,
        CALLBACK_FIRE_ON_FAILED_TO_RECEIVE_REQUESTS = 24,
        CALLBACK_FIRE_ON_REQUEST_RECEIVED = 25,
        CALLBACK_FIRE_ON_REQUEST_REMOVED = 26,
        CALLBACK_FIRE_ON_REQUESTS_SELECTED = 27,
        CALLBACK_FIRE_ON_QUEST_ACCEPTED = 28,
        CALLBACK_FIRE_ON_FAILED_TO_ACCEPT_QUEST = 29,
        CALLBACK_FIRE_ON_QUEST_CLAIMED = 30,
        CALLBACK_FIRE_ON_FAILED_TO_CLAIM_QUEST = 31,
        CALLBACK_FIRE_ON_QUEST_RECEIVED = 32,
        CALLBACK_FIRE_ON_QUESTS_LOADED = 33,
        CALLBACK_FIRE_ON_FAILED_TO_LOAD_QUESTS = 34,
        CALLBACK_FIRE_ON_QUEST_COMPLETED = 35,
    };

    static void RegisterPlugin();

    // ---- players
    void Login(Name module = "") { Ask(module, &Connector::Login); }
    void Logout(Name module = "") { Ask(module, &Connector::Logout); }
    void RequestPlayerAvatar(const Player& player, Name module = "");
    void ShowUserProfile(Name userIdentifier, Name module = "") { Ask(module, &Connector::ShowUserProfile, userIdentifier); }
    Player GetActivePlayer(Name module = "") const;
    void SetActivePlayer(const Player& player, Name module = "");
    Player GetPlayer(Name playerIdentifier, Name module = "") const { return Find(&Connector::Players, playerIdentifier, module); }

    // ---- leaderboards
    void RequestScores(Name leaderboard, LeaderboardContext context, LeaderboardTimescope timescope, bool includePlayer, Name module = "")
    {
        Ask(module, &Connector::RequestScores, leaderboard, context, timescope, includePlayer);
    }
    void SendScore(Name leaderboard, int64_t score, Name module = "") { Ask(module, &Connector::SendScore, leaderboard, score); }
    void ShowLeaderboard(Name leaderboard, LeaderboardContext context, LeaderboardTimescope timescope, Name module = "")
    {
        Ask(module, &Connector::ShowLeaderboard, leaderboard, context, timescope);
    }

    // ---- achievements
    void RequestAchievements(Name module = "") { Ask(module, &Connector::RequestAchievements); }
    void UnlockAchievement(Name achievement, bool forceSend, Name module = "") { Ask(module, &Connector::UnlockAchievement, achievement, forceSend); }
    void SetAchievementProgress(Name achievement, int32_t steps, bool forceSend, Name module = "")
    {
        Ask(module, &Connector::SetAchievementProgress, achievement, steps, forceSend);
    }
    void ShowAchievements(Name module = "") { Ask(module, &Connector::ShowAchievements); }

    // ---- gifts and wishes
    void ShowRequests(Name module = "") { Ask(module, &Connector::ShowRequests); }
    void SendRequest(RequestType type, const Bytes& data, const Bytes& icon, const std::string& description, Name module = "")
    {
        Ask(module, &Connector::SendRequest, type, data, icon, description);
    }
    void LoadRequests(bool queryInbox, Name module = "") { Ask(module, &Connector::LoadRequests, queryInbox); }
    void AcceptRequest(Name requestIdentifier, Name module = "") { Ask(module, &Connector::AcceptRequest, requestIdentifier); }
    void DismissRequest(Name requestIdentifier, Name module = "") { Ask(module, &Connector::DismissRequest, requestIdentifier); }
    const RequestList& GetPendingRequests() const { return mPendingGameRequests; }          // of all modules
    std::shared_ptr<const Request> GetRequest(Name requestIdentifier, Name module = "") const { return Find(&Connector::Requests, requestIdentifier, module); }

    // ---- quests
    void ShowQuests(Name module = "") { ShowQuest("", module); }
    void ShowQuest(Name questIdentifier, Name module = "") { Ask(module, &Connector::ShowQuests, questIdentifier); }
    void LoadQuests(Name module = "") { Ask(module, &Connector::LoadQuests); }
    void AcceptQuest(Name questIdentifier, Name module = "") { Ask(module, &Connector::AcceptQuest, questIdentifier); }
    void ClaimQuest(Name questIdentifier, Name module = "");                                // one that has been loaded
    void RequestQuestIcon(const std::shared_ptr<const Quest>& quest, Name module = "");
    void RequestQuestBanner(const std::shared_ptr<const Quest>& quest, Name module = "");
    // Something has happened that a quest may count.
    void SendQuestEvent(Name event, int32_t increment, Name module = "") { Ask<Name, int32_t>(module, &Connector::SendQuestEvent, event, increment); }
    void SendFloatQuestEvent(Name event, float increment, Name module = "") { Ask<Name, float>(module, &Connector::SendQuestEvent, event, increment); }
    void SendQuestEvent(Name event, const std::string& value, Name module = "") { Ask<Name, Name>(module, &Connector::SendQuestEvent, event, value); }
    std::shared_ptr<const Quest> GetQuest(Name questIdentifier, Name module = "") const { return Find(&Connector::Quests, questIdentifier, module); }
    QuestList GetQuests(Name module = "") const;

    void OnNativeMessageReceived(int callbackMethod, Name moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

protected:
    Module CreateDummyConnector(const std::string& moduleIdentifier) override;

private:
    struct Answer;                              // of the service

    template <class... Taken, class... Given> void Ask(Name moduleIdentifier, void (Connector::*operation)(Taken...), const Given&... given)
    {
        if (Connector* module = ReadyModule(moduleIdentifier))
            (module->*operation)(given...);
    }
    template <class Record> Record Find(std::map<std::string, Record> Connector::*table, Name identifier, Name moduleIdentifier) const
    {
        const Connector* module = ReadyModule(moduleIdentifier);
        if (!module)
            return nullptr;
        const auto found = (module->*table).find(identifier);
        return found == (module->*table).end() ? nullptr : found->second;
    }

    RequestList mPendingGameRequests;
};
}
