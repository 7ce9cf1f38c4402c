// SocialGamingManager.h
// Signing in, leaderboards, achievements, gifts and wishes between players, and quests. What is asked here is answered
// later, to the listeners.
//
// A player is signed in when there is an active one.
#pragma once

#include "CoreFramework/AbstractManager.h"
#include "Host/SocialGamingService.h"
#include "SocialGamingManager/SocialGamingConnector.h"

namespace kzutil
{
// Requests go out through Ask, which has ReadyModule choose a connector and then calls one of its
// methods. Lookups go through Find, which reads the tables that the connectors hold. No request
// here returns a result: answers come in through OnNativeMessageReceived, under the numbers of
// CallbackMethods. The optional module name is handed to ReadyModule as it stands, so the rule for
// choosing a connector lies in that one place.
class SocialGamingManager : public kzinternal::AbstractManager<SocialGamingManager, kzinternal::SocialGamingConnector, SocialGaming::Delegate>, public SocialGaming
{
public:
    // What the phone answers, by its numbers. The arguments of each stand in Host/SocialGamingService.h.
    enum CallbackMethods
    {
        // Each value is taken from the constant of the service, so a number changed there carries
        // over here with the next build. Never write a plain number in this list, or the two sides
        // could drift apart unnoticed.
        CALLBACK_FIRE_ON_LOGIN = SocialGamingService::kLogin,
        CALLBACK_FIRE_ON_LOGIN_FAILED = SocialGamingService::kLoginFailed,
        CALLBACK_FIRE_ON_LOGOUT = SocialGamingService::kLogout,
        CALLBACK_FIRE_ON_CREATE_PLAYER = SocialGamingService::kPlayer,
        CALLBACK_FIRE_ON_IMAGE_LOADED = SocialGamingService::kImage,
        CALLBACK_FIRE_ON_SOCIAL_GAMING_UI_CLOSED = SocialGamingService::kPageClosed,
        CALLBACK_FIRE_ON_SCORE_SUBMITTED = SocialGamingService::kScoreSubmitted,
        CALLBACK_FIRE_ON_FAILED_TO_SUBMIT_SCORE = SocialGamingService::kScoreFailed,
        CALLBACK_FIRE_ON_SCORES_RECEIVED = SocialGamingService::kScores,
        CALLBACK_FIRE_ON_FAILED_TO_RECEIVE_SCORES = SocialGamingService::kScoresFailed,
        CALLBACK_FIRE_ON_ACHIEVEMENTS_RECEIVED = SocialGamingService::kAchievements,
        CALLBACK_FIRE_ON_FAILED_TO_RECEIVE_ACHIEVEMENTS = SocialGamingService::kAchievementsFailed,
        CALLBACK_FIRE_ON_ACHIEVEMENT_UNLOCKED = SocialGamingService::kAchievementUnlocked,
        CALLBACK_FIRE_ON_ACHIEVEMENT_SUBMITTED = SocialGamingService::kAchievementSubmitted,
        CALLBACK_FIRE_ON_FAILED_TO_SUBMIT_ACHIEVEMENT = SocialGamingService::kAchievementFailed,
        CALLBACK_FIRE_ON_CREATE_NATIVE_REQUEST = SocialGamingService::kRequest,
        CALLBACK_FIRE_ON_ADD_NATIVE_REQUEST_RECIPIENT = SocialGamingService::kRecipient,
        CALLBACK_FIRE_ON_REQUEST_SENT = SocialGamingService::kRequestSent,
        CALLBACK_FIRE_ON_FAILED_TO_SEND_REQUEST = SocialGamingService::kSendRequestFailed,
        CALLBACK_FIRE_ON_REQUEST_ACCEPTED = SocialGamingService::kRequestAccepted,
        CALLBACK_FIRE_ON_FAILED_TO_ACCEPT_REQUEST = SocialGamingService::kAcceptRequestFailed,
        CALLBACK_FIRE_ON_REQUEST_DISMISSED = SocialGamingService::kRequestDismissed,
        CALLBACK_FIRE_ON_FAILED_TO_DISMISS_REQUEST = SocialGamingService::kDismissRequestFailed,
        CALLBACK_FIRE_ON_RECEIVED_REQUESTS = SocialGamingService::kRequests,
        CALLBACK_FIRE_ON_FAILED_TO_RECEIVE_REQUESTS = SocialGamingService::kRequestsFailed,
        CALLBACK_FIRE_ON_REQUEST_RECEIVED = SocialGamingService::kRequestReceived,
        CALLBACK_FIRE_ON_REQUEST_REMOVED = SocialGamingService::kRequestRemoved,
        CALLBACK_FIRE_ON_REQUESTS_SELECTED = SocialGamingService::kRequestsSelected,
        CALLBACK_FIRE_ON_QUEST_ACCEPTED = SocialGamingService::kQuestAccepted,
        CALLBACK_FIRE_ON_FAILED_TO_ACCEPT_QUEST = SocialGamingService::kAcceptQuestFailed,
        CALLBACK_FIRE_ON_QUEST_CLAIMED = SocialGamingService::kQuestClaimed,
        CALLBACK_FIRE_ON_FAILED_TO_CLAIM_QUEST = SocialGamingService::kClaimQuestFailed,
        CALLBACK_FIRE_ON_QUEST_RECEIVED = SocialGamingService::kQuest,
        CALLBACK_FIRE_ON_QUESTS_LOADED = SocialGamingService::kQuestsLoaded,
        CALLBACK_FIRE_ON_FAILED_TO_LOAD_QUESTS = SocialGamingService::kQuestsFailed,
        CALLBACK_FIRE_ON_QUEST_COMPLETED = SocialGamingService::kQuestCompleted,
    };

    // Static, so that it can be called without a manager at hand.
    static void RegisterPlugin();

    // ---- players
    void Login(Name module = "") { Ask(module, &Connector::Login); }
    void Logout(Name module = "") { Ask(module, &Connector::Logout); }
    void RequestPlayerAvatar(const Player& player, Name module = "");
    void ShowUserProfile(Name userIdentifier, Name module = "") { Ask(module, &Connector::ShowUserProfile, userIdentifier); }
    Player GetActivePlayer(Name module = "") const;
    void SetActivePlayer(const Player& player, Name module = "");
    // Gives null both when no connector is ready and when the identifier isn't in its table, so
    // test the result before using it.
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
    // A reference to the manager's own list, not a copy. What it shows can change when the manager
    // changes the list, so copy it if you need a fixed state.
    const RequestList& GetPendingRequests() const { return mPendingGameRequests; }          // of all modules
    // Looks in the table of one connector, not in the list that GetPendingRequests returns. The
    // shared pointer keeps the request alive for the caller even if the table lets go of it.
    std::shared_ptr<const Request> GetRequest(Name requestIdentifier, Name module = "") const { return Find(&Connector::Requests, requestIdentifier, module); }

    // ---- quests
    void ShowQuests(Name module = "") { ShowQuest("", module); }
    void ShowQuest(Name questIdentifier, Name module = "") { Ask(module, &Connector::ShowQuests, questIdentifier); }
    void LoadQuests(Name module = "") { Ask(module, &Connector::LoadQuests); }
    void AcceptQuest(Name questIdentifier, Name module = "") { Ask(module, &Connector::AcceptQuest, questIdentifier); }
    void ClaimQuest(Name questIdentifier, Name module = "");                                // one that has been loaded
    // Takes the quest itself, where ClaimQuest takes an identifier. GetQuest can return null, so
    // check its result before handing it on.
    void RequestQuestIcon(const std::shared_ptr<const Quest>& quest, Name module = "");
    void RequestQuestBanner(const std::shared_ptr<const Quest>& quest, Name module = "");
    // Something has happened that a quest may count.
    void SendQuestEvent(Name event, int32_t increment, Name module = "") { Ask<Name, int32_t>(module, &Connector::SendQuestEvent, event, increment); }
    // Has a name of its own because a float would otherwise fit the whole-number version:
    // SendQuestEvent with 1.5f converts to int32_t and counts 1. The connector's method is
    // overloaded, and the types given to Ask pick the version that takes a float.
    void SendFloatQuestEvent(Name event, float increment, Name module = "") { Ask<Name, float>(module, &Connector::SendQuestEvent, event, increment); }
    // The second Name picks the connector's overload for text. The types must match the parameters
    // of that overload exactly, as a pointer to a method allows no conversions.
    void SendQuestEvent(Name event, const std::string& value, Name module = "") { Ask<Name, Name>(module, &Connector::SendQuestEvent, event, value); }
    std::shared_ptr<const Quest> GetQuest(Name questIdentifier, Name module = "") const { return Find(&Connector::Quests, questIdentifier, module); }
    // Returns a list by value, unlike GetPendingRequests, so the caller can keep it and go through
    // it while other calls are made.
    QuestList GetQuests(Name module = "") const;

    // The way in for all the numbers above. The number comes as a plain int, so the type doesn't
    // keep out values that CallbackMethods lacks.
    void OnNativeMessageReceived(int callbackMethod, Name moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

protected:
    Module CreateDummyConnector(const std::string& moduleIdentifier) override;

private:
    // Only declared here, which keeps its contents out of this header. Being nested, it may use
    // the private members of the manager.
    struct Answer;                              // of the service

    // Taken is deduced from the method and Given from the arguments. With a single pack the two
    // would clash, for instance where the method takes a const std::string& and the argument is
    // deduced as std::string. The arguments are passed on as const references, so nothing is
    // copied at this point.
    template <class... Taken, class... Given> void Ask(Name moduleIdentifier, void (Connector::*operation)(Taken...), const Given&... given)
    {
        // Without a ready connector the request is dropped, and the caller isn't told by a return
        // value.
        if (Connector* module = ReadyModule(moduleIdentifier))
            (module->*operation)(given...);
    }
    // The table is a pointer to a data member, so one template serves players, requests and
    // quests. The record is returned by value, so the caller doesn't hold a reference into the
    // map, which a later change could leave dangling.
    template <class Record> Record Find(std::map<std::string, Record> Connector::*table, Name identifier, Name moduleIdentifier) const
    {
        const Connector* module = ReadyModule(moduleIdentifier);
        // Record must be constructible from nullptr, or this doesn't compile. Keep that in mind
        // when adding a table.
        if (!module)
            return nullptr;
        // find and not the square brackets: those would insert an empty record for an unknown
        // identifier, and a const map doesn't have them.
        const auto found = (module->*table).find(identifier);
        return found == (module->*table).end() ? nullptr : found->second;
    }

    // One list across the modules, while each connector has its own table for GetRequest.
    // GetPendingRequests hands out a reference to it, so changes show at once to whoever holds
    // that.
    RequestList mPendingGameRequests;
};
}
