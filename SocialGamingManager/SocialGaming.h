// SocialGaming.h
// What the social-gaming service talks about: players, scores, achievements, gifts and wishes between players, quests;
// and who hears of it.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Files/Files.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

class Texture;

namespace kzutil
{
// The manager and its modules are made of it: SocialGamingManager::PlayerProfile.
struct SocialGaming
{
    using Name = const std::string&;            // what something is called by game and service

    enum class LeaderboardContext
    {
        GLOBAL,
        FRIENDS,
        USER_ONLY,
    };
    enum class LeaderboardTimescope
    {
        DAY,
        WEEK,
        MONTH,
        YEAR,
        COMPLETE,
    };
    enum class ImageRequestType
    {
        IMAGE_REQUEST_PLAYER_AVATAR,
        IMAGE_REQUEST_QUEST_ICON,
        IMAGE_REQUEST_QUEST_BANNER,
    };
    enum class RequestType
    {
        GIFT,
        WISH,
    };
    enum class RecipientStatus
    {
        RECIPIENT_STATUS_PENDING,
        RECIPIENT_STATUS_ACCEPTED,
    };

    struct PlayerProfile
    {
        std::string PlayerIdentifier;
        std::string PlayerName;
        std::string AvatarUrl;
    };
    using Player = std::shared_ptr<const PlayerProfile>;

    struct ScoreEntry
    {
        int64_t Score = 0;
        kzutil::SocialGaming::Player Player;
    };

    struct Achievement
    {
        std::string AchievementIdentifier;
        int32_t Progress = 0;
        int32_t Total = 0;
        bool IsUnlocked = false;
    };

    // A gift or a wish, from one player to others.
    struct Request
    {
        struct RecipientData
        {
            RecipientStatus Status = RecipientStatus::RECIPIENT_STATUS_PENDING;
            bool Consumed = false;
        };

        std::string RequestIdentifier;
        Player Sender;                          // none when nobody knows him
        RequestType Type = RequestType::GIFT;
        Bytes Data;
        std::map<std::string, RecipientData> mRecipientData;

        std::vector<std::string> Recipients() const;
        bool IsConsumed(const std::string& recipientIdentifier) const { return Recipient(recipientIdentifier).Consumed; }
        RecipientStatus GetRecipientStatus(const std::string& recipientIdentifier) const { return Recipient(recipientIdentifier).Status; }

    private:
        RecipientData Recipient(const std::string& identifier) const;
    };
    using RequestList = std::vector<std::shared_ptr<const Request>>;

    struct Quest
    {
        enum class State
        {
            STATE_UNKNOWN,
            STATE_UPCOMING,
            STATE_OPEN,
            STATE_ACCEPTED,
            STATE_COMPLETED,
            STATE_CLAIMED,
            STATE_EXPIRED,
            STATE_FAILED,
        };

        std::string QuestIdentifier;
        std::string QuestName;
        std::string QuestDescription;
        std::string MilestoneIdentifier;
        int64_t CurrentProgress = 0;
        int64_t TotalProgress = 0;
        std::string IconImageUrl;
        std::string BannerImageUrl;
        uint64_t StartTimestamp = 0;
        uint64_t EndTimestamp = 0;
        State QuestState = State::STATE_UNKNOWN;
        Bytes RewardData;

        void Update(Quest told);                // its pictures and times stay what they were
    };
    using QuestList = std::vector<std::shared_ptr<const Quest>>;

    // Everything is said with the module that says it. Whoever listens overrides what he wants to hear.
    class Delegate
    {
    public:
        using Name = SocialGaming::Name;
        using AboutRequest = const std::shared_ptr<const Request>&;             // none when it's unknown
        using AboutQuest = const std::shared_ptr<const Quest>&;

        virtual ~Delegate() = default;
        virtual void OnLogin(Name /*module*/, const Player&) {}
        virtual void OnLoginFailed(Name /*module*/) {}
        virtual void OnLogout(Name /*module*/) {}                               // the player is still the active one
        virtual void OnScoreSubmitted(Name /*module*/, Name /*leaderboard*/, int64_t /*score*/) {}
        virtual void OnFailedToSubmitScore(Name /*module*/, Name /*leaderboard*/, int64_t /*score*/) {}
        virtual void OnScoresReceived(Name /*module*/, Name /*leaderboard*/, const std::vector<ScoreEntry>&) {}
        virtual void OnFailedToReceiveScores(Name /*module*/, Name /*leaderboard*/) {}
        virtual void OnAchievementsReceived(Name /*module*/, const std::vector<Achievement>&) {}
        virtual void OnFailedToReceiveAchievements(Name /*module*/) {}
        virtual void OnAchievementUnlocked(Name /*module*/, Name /*achievement*/) {}
        virtual void OnAchievementSubmitted(Name /*module*/, Name /*achievement*/) {}
        virtual void OnFailedToSubmitAchievement(Name /*module*/, Name /*achievement*/) {}
        virtual void OnRequestSent(Name /*module*/) {}
        virtual void OnFailedToSendRequest(Name /*module*/, bool /*userCancelled*/) {}
        virtual void OnRequestAccepted(Name /*module*/, AboutRequest) {}
        virtual void OnFailedToAcceptRequest(Name /*module*/, AboutRequest) {}
        virtual void OnRequestDismissed(Name /*module*/, AboutRequest) {}
        virtual void OnFailedToDismissRequest(Name /*module*/, AboutRequest) {}
        virtual void OnReceivedRequests(Name /*module*/, const RequestList&) {}
        virtual void OnFailedToReceiveRequests(Name /*module*/) {}
        virtual void OnRequestReceived(Name /*module*/, AboutRequest) {}
        virtual void OnRequestRemoved(Name /*module*/, AboutRequest) {}
        virtual void OnRequestsSelected(Name /*module*/, const RequestList&) {}
        virtual void OnQuestsLoaded(Name /*module*/, const QuestList&) {}
        virtual void OnFailedToLoadQuests(Name /*module*/) {}
        virtual void OnQuestAccepted(Name /*module*/, AboutQuest) {}
        virtual void OnFailedToAcceptQuest(Name /*module*/, Name /*quest*/) {}
        virtual void OnQuestCompleted(Name /*module*/, AboutQuest) {}
        virtual void OnQuestClaimed(Name /*module*/, AboutQuest) {}
        virtual void OnFailedToClaimQuest(Name /*module*/, Name /*quest*/) {}
        virtual void OnSocialGamingUIClosed(Name /*module*/) {}                 // a page of the service
        // Pictures; none when there is none.
        virtual void OnPlayerAvatarReceived(Name /*module*/, const Player&, const Ref<Texture>&) {}
        virtual void OnQuestIconReceived(Name /*module*/, AboutQuest, const Ref<Texture>&) {}
        virtual void OnQuestBannerReceived(Name /*module*/, AboutQuest, const Ref<Texture>&) {}
    };
};
}
