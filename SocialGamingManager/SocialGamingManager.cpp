/*
 * Carries the game's calls to a module, and the module's answers to the delegates. An answer comes
 * in as a number with arguments; OnNativeMessageReceived looks the number up in a table, and the
 * handler found there updates what the connector holds, tells the delegates, or does both.
 * Messages name players, requests and quests by identifier, so these must have been told before a
 * message that refers to them: players before a login, scores or requests, a request before its
 * recipients. The connector's maps and CurrentPlayer are the state that calls and answers share.
 */
#include "SocialGamingManager/SocialGamingManager.h"

#include "CoreFramework/PluginRegistry.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Texture.h"
#include "SocialGamingManager/SocialGamingConnectorJava.h"

using namespace kzutil;
using namespace kzinternal;

// Handed to the registry as a function pointer with the type "googleplay", so that a connector can
// be made from its identifier and type without the caller knowing the class.
static std::unique_ptr<AbstractBackendConnector> CreateGooglePlay(const std::string& moduleIdentifier, const std::string& moduleType)
{
    LogInfo("SocialGamingBackendGooglePlay::CreateBackend");
    return std::make_unique<SocialGamingConnectorJava>(moduleIdentifier, moduleType, "com.kz.framework.SocialGamingBackendGooglePlay");
}

static void RegisterGooglePlay()
{
    LogInfo("SocialGamingBackendGooglePlay::RegisterPlugin");
    PluginRegistry::RegisterModuleType({ "googleplay", &CreateGooglePlay }, ClassInfo::Of<SocialGamingManager>());
    PluginRegistry::RegisterPlugin({ "SocialGamingBackend-GooglePlay", "2.0.0", "" });
}

static const PluginAttribute plugins[] = { { 5, &SocialGamingManager::RegisterPlugin }, { 10, &RegisterGooglePlay } };

void SocialGamingManager::RegisterPlugin() { PluginRegistry::RegisterPlugin({ "SocialGamingManager", "2.0.0", "" }); }

// Built on SocialGamingConnector, whose operations have empty bodies, so the game can call a
// module that has no service behind it.
ServiceManager::Module SocialGamingManager::CreateDummyConnector(const std::string& moduleIdentifier)
{
    return std::make_unique<BackendDummy<SocialGamingConnector>>(moduleIdentifier);
}

// ---------------------------------------------------------------- Operations that look something up

SocialGaming::Player SocialGamingManager::GetActivePlayer(Name moduleIdentifier) const
{
    const Connector* module = ReadyModule(moduleIdentifier);
    // None means either that there is no ready module or that nobody has signed in; the caller
    // can't tell which.
    return module ? module->CurrentPlayer : nullptr;
}

void SocialGamingManager::SetActivePlayer(const Player& player, Name moduleIdentifier)
{
    Connector* module = ReadyModule(moduleIdentifier);
    if (!module)
        return;
    // Kept here as well as passed on, so GetActivePlayer gives the new player at once, without
    // waiting for an answer. An empty player clears it.
    module->CurrentPlayer = player;
    module->SetActivePlayer(player);
}

void SocialGamingManager::RequestPlayerAvatar(const Player& player, Name module)
{
    // Without a player nothing is asked, and so no delegate hears of a picture. Otherwise the
    // answer arrives in ImageLoaded.
    if (player)
        Ask(module, &Connector::RequestImage, player->PlayerIdentifier, ImageRequestType::IMAGE_REQUEST_PLAYER_AVATAR, player->AvatarUrl);
}

void SocialGamingManager::RequestQuestIcon(const std::shared_ptr<const Quest>& quest, Name module)
{
    // The address is the one the quest was first told with, since Quest::Update keeps it.
    if (quest)
        Ask(module, &Connector::RequestImage, quest->QuestIdentifier, ImageRequestType::IMAGE_REQUEST_QUEST_ICON, quest->IconImageUrl);
}

void SocialGamingManager::RequestQuestBanner(const std::shared_ptr<const Quest>& quest, Name module)
{
    // Differs from the icon in the address and the type; by the type ImageLoaded chooses which
    // delegate operation to call.
    if (quest)
        Ask(module, &Connector::RequestImage, quest->QuestIdentifier, ImageRequestType::IMAGE_REQUEST_QUEST_BANNER, quest->BannerImageUrl);
}

void SocialGamingManager::ClaimQuest(Name questIdentifier, Name module)
{
    // The milestone comes from the quest as the module last told it. For a quest that isn't known
    // nothing is asked, and OnFailedToClaimQuest isn't called either.
    if (const auto quest = GetQuest(questIdentifier, module))
        Ask(module, &Connector::ClaimQuest, questIdentifier, quest->MilestoneIdentifier);
}

// Sorted by identifier, as the map is. The list shares the quests with the module, so a later
// AddQuest shows through pointers the game already has. Empty when there is no ready module.
SocialGaming::QuestList SocialGamingManager::GetQuests(Name moduleIdentifier) const
{
    QuestList quests;
    if (const Connector* module = ReadyModule(moduleIdentifier))
        for (const auto& [identifier, quest] : module->Quests)
            quests.push_back(quest);
    return quests;
}

// ---------------------------------------------------------------- Answers

// Everything is read before anybody hears of it: what can't be read throws, and is heard by nobody.
struct SocialGamingManager::Answer
{
    using Handler = std::function<void(const Answer&)>;

    // OnNativeMessageReceived fills these fields by position, so their order matters. Most are
    // references to what that call was given: an Answer is good only until the handler returns and
    // must not be kept.
    SocialGamingManager& manager;
    Name name;                                  // of the module
    Connector* module;                          // none: nobody knows it
    const MessageArguments& arguments;
    const Bytes& data;

    static const std::map<int, Handler>& Handlers();

private:
    // ---- answers that are only handed on, with what they are about
    static Handler Tells(void (Delegate::*operation)(Name))
    {
        // The operation is captured by value: the parameter is gone by the time the handler runs.
        return [operation](const Answer& answer) { answer.Tell(operation); };
    }
    // The overload follows from the parameters of the delegate operation. OnAchievementUnlocked
    // takes two names and comes here; argument 0 is then the achievement.
    static Handler Tells(void (Delegate::*operation)(Name, Name))
    {
        return [operation](const Answer& answer) { answer.Tell(operation, answer.arguments.Text(0)); };
    }
    static Handler Tells(void (Delegate::*operation)(Name, Name, int64_t))
    {
        return [operation](const Answer& answer) { answer.Tell(operation, answer.arguments.Text(0), answer.arguments.Long(1)); };
    }
    static Handler Tells(void (Delegate::*operation)(Name, Delegate::AboutRequest))
    {
        // A request that isn't known is still told, as none, so listeners have to check it. The
        // overload for quests stays silent instead.
        return [operation](const Answer& answer) { answer.Tell(operation, answer.FindRequest(0)); };
    }
    static Handler Tells(void (Delegate::*operation)(Name, Delegate::AboutQuest))
    {
        return [operation](const Answer& answer) {
            if (const auto quest = answer.manager.GetQuest(answer.arguments.Text(0), answer.name))
                answer.Tell(operation, quest);
        };
    }

    // ---- the others
    void LoggedIn() const;
    void LoginFailed() const;
    void LoggedOut() const;
    void AddPlayer() const;
    void ImageLoaded() const;
    void ScoresReceived() const;
    void AchievementsReceived() const;
    void AddRequest() const;
    void AddRecipient() const;
    // Argument 0 says whether the user cancelled. No overload of Tells takes a flag, hence a
    // method of its own.
    void SendRequestFailed() const { Tell(&Delegate::OnFailedToSendRequest, arguments.Flag(0)); }
    void RequestsReceived() const;
    void RequestsSelected() const;
    void AddQuest() const;
    void QuestsLoaded() const;

    // What the operation takes and what is given are deduced apart, so that the given values may
    // convert, such as a pointer to a Quest into one to a const Quest. With a single pack the two
    // would have to match exactly.
    template <class... Taken, class... Given> void Tell(void (Delegate::*operation)(Name, Taken...), const Given&... given) const
    {
        manager.Tell(operation, name, given...);
    }
    std::shared_ptr<const Request> FindRequest(int argument) const { return manager.GetRequest(arguments.Text(argument), name); }
    RequestList FindRequests() const;
    Ref<Texture> ReadImage() const;
};

const std::map<int, SocialGamingManager::Answer::Handler>& SocialGamingManager::Answer::Handlers()
{
    // Made at the first call and kept. Methods of Answer can stand beside the lambdas because
    // std::function calls a member pointer on the Answer it is given.
    static const std::map<int, Handler> handlers = {
        { CALLBACK_FIRE_ON_LOGIN, &Answer::LoggedIn },
        { CALLBACK_FIRE_ON_LOGIN_FAILED, &Answer::LoginFailed },
        { CALLBACK_FIRE_ON_LOGOUT, &Answer::LoggedOut },
        { CALLBACK_FIRE_ON_CREATE_PLAYER, &Answer::AddPlayer },
        { CALLBACK_FIRE_ON_IMAGE_LOADED, &Answer::ImageLoaded },
        { CALLBACK_FIRE_ON_SOCIAL_GAMING_UI_CLOSED, Tells(&Delegate::OnSocialGamingUIClosed) },
        { CALLBACK_FIRE_ON_SCORE_SUBMITTED, Tells(&Delegate::OnScoreSubmitted) },
        { CALLBACK_FIRE_ON_FAILED_TO_SUBMIT_SCORE, Tells(&Delegate::OnFailedToSubmitScore) },
        { CALLBACK_FIRE_ON_SCORES_RECEIVED, &Answer::ScoresReceived },
        { CALLBACK_FIRE_ON_FAILED_TO_RECEIVE_SCORES, Tells(&Delegate::OnFailedToReceiveScores) },
        { CALLBACK_FIRE_ON_ACHIEVEMENTS_RECEIVED, &Answer::AchievementsReceived },
        { CALLBACK_FIRE_ON_FAILED_TO_RECEIVE_ACHIEVEMENTS, Tells(&Delegate::OnFailedToReceiveAchievements) },
        { CALLBACK_FIRE_ON_ACHIEVEMENT_UNLOCKED, Tells(&Delegate::OnAchievementUnlocked) },
        { CALLBACK_FIRE_ON_ACHIEVEMENT_SUBMITTED, Tells(&Delegate::OnAchievementSubmitted) },
        { CALLBACK_FIRE_ON_FAILED_TO_SUBMIT_ACHIEVEMENT, Tells(&Delegate::OnFailedToSubmitAchievement) },
        { CALLBACK_FIRE_ON_CREATE_NATIVE_REQUEST, &Answer::AddRequest },
        { CALLBACK_FIRE_ON_ADD_NATIVE_REQUEST_RECIPIENT, &Answer::AddRecipient },
        { CALLBACK_FIRE_ON_REQUEST_SENT, Tells(&Delegate::OnRequestSent) },
        { CALLBACK_FIRE_ON_FAILED_TO_SEND_REQUEST, &Answer::SendRequestFailed },
        { CALLBACK_FIRE_ON_REQUEST_ACCEPTED, Tells(&Delegate::OnRequestAccepted) },
        { CALLBACK_FIRE_ON_FAILED_TO_ACCEPT_REQUEST, Tells(&Delegate::OnFailedToAcceptRequest) },
        { CALLBACK_FIRE_ON_REQUEST_DISMISSED, Tells(&Delegate::OnRequestDismissed) },
        { CALLBACK_FIRE_ON_FAILED_TO_DISMISS_REQUEST, Tells(&Delegate::OnFailedToDismissRequest) },
        { CALLBACK_FIRE_ON_RECEIVED_REQUESTS, &Answer::RequestsReceived },
        { CALLBACK_FIRE_ON_FAILED_TO_RECEIVE_REQUESTS, Tells(&Delegate::OnFailedToReceiveRequests) },
        { CALLBACK_FIRE_ON_REQUEST_RECEIVED, Tells(&Delegate::OnRequestReceived) },
        { CALLBACK_FIRE_ON_REQUEST_REMOVED, Tells(&Delegate::OnRequestRemoved) },
        { CALLBACK_FIRE_ON_REQUESTS_SELECTED, &Answer::RequestsSelected },
        { CALLBACK_FIRE_ON_QUEST_ACCEPTED, Tells(&Delegate::OnQuestAccepted) },
        { CALLBACK_FIRE_ON_FAILED_TO_ACCEPT_QUEST, Tells(&Delegate::OnFailedToAcceptQuest) },
        { CALLBACK_FIRE_ON_QUEST_CLAIMED, Tells(&Delegate::OnQuestClaimed) },
        { CALLBACK_FIRE_ON_FAILED_TO_CLAIM_QUEST, Tells(&Delegate::OnFailedToClaimQuest) },
        { CALLBACK_FIRE_ON_QUEST_RECEIVED, &Answer::AddQuest },
        { CALLBACK_FIRE_ON_QUESTS_LOADED, &Answer::QuestsLoaded },
        { CALLBACK_FIRE_ON_FAILED_TO_LOAD_QUESTS, Tells(&Delegate::OnFailedToLoadQuests) },
        { CALLBACK_FIRE_ON_QUEST_COMPLETED, Tells(&Delegate::OnQuestCompleted) },
    };
    return handlers;
}

void SocialGamingManager::OnNativeMessageReceived(int callbackMethod, Name moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData)
{
    const auto handler = Answer::Handlers().find(callbackMethod);
    // Numbers that aren't in the table are ignored. The module may be none here, so a handler that
    // uses it has to check for itself.
    if (handler != Answer::Handlers().end())
        handler->second({ *this, moduleIdentifier, ReadyModule(moduleIdentifier), messageArguments, binaryData });
}

// ---- players

void SocialGamingManager::Answer::LoggedIn() const
{
    if (!module)
        return;
    // Set before the delegates are told, so that GetActivePlayer already gives the new player
    // inside OnLogin. A player who wasn't told through AddPlayer before isn't found: then nobody
    // is signed in and nobody hears of it.
    module->CurrentPlayer = manager.GetPlayer(arguments.Text(0), name);
    if (module->CurrentPlayer)
        Tell(&Delegate::OnLogin, module->CurrentPlayer);
}

void SocialGamingManager::Answer::LoginFailed() const
{
    // Whoever was signed in before is dropped first, so inside OnLoginFailed there is no active
    // player.
    if (module)
        module->CurrentPlayer = nullptr;
    Tell(&Delegate::OnLoginFailed);
}

void SocialGamingManager::Answer::LoggedOut() const
{
    // The other way round than in LoginFailed: listeners can still ask who is leaving. Clearing
    // first would take that from them.
    Tell(&Delegate::OnLogout);
    if (module)
        module->CurrentPlayer = nullptr;
}

void SocialGamingManager::Answer::AddPlayer() const
{
    // Identifier, name and address of the picture. The first telling stays: the same identifier
    // again changes nothing, unlike a quest, which AddQuest updates.
    if (module)
        module->Players.try_emplace(arguments.Text(0), std::make_shared<PlayerProfile>(PlayerProfile{ arguments.Text(0), arguments.Text(1), arguments.Text(2) }));
}

void SocialGamingManager::Answer::ImageLoaded() const
{
    const std::string& whose = arguments.Text(0);
    // The number that RequestImage sent out with the question. One that fits none of the three
    // types is told to nobody.
    const auto type = static_cast<ImageRequestType>(arguments.Int(1));
    if (type == ImageRequestType::IMAGE_REQUEST_PLAYER_AVATAR)
    {
        if (const Player player = manager.GetPlayer(whose, name))
            Tell(&Delegate::OnPlayerAvatarReceived, player, ReadImage());
        // Returns even when the player isn't known, so that his identifier isn't looked for among
        // the quests.
        return;
    }
    const auto quest = manager.GetQuest(whose, name);
    if (quest && type == ImageRequestType::IMAGE_REQUEST_QUEST_ICON)
        Tell(&Delegate::OnQuestIconReceived, quest, ReadImage());
    if (quest && type == ImageRequestType::IMAGE_REQUEST_QUEST_BANNER)
        Tell(&Delegate::OnQuestBannerReceived, quest, ReadImage());
}

Ref<Texture> SocialGamingManager::Answer::ReadImage() const
{
    // Arguments 2 and 3 just say whether there is a picture: 0 by 64 gives none without decoding.
    // The texture gets its size from the decoded image. When decoding fails the result is none
    // too, and the delegates are told all the same.
    const bool hasSize = arguments.Int(2) >= 1 && arguments.Int(3) >= 1;
    std::optional<Image> image = hasSize ? Image::Decode(data) : std::nullopt;
    return image ? new Texture(std::move(*image)) : nullptr;
}

// ---- scores and achievements

void SocialGamingManager::Answer::ScoresReceived() const
{
    if (!module)
        return;
    std::vector<ScoreEntry> scores;
    // Argument 0 is the leaderboard, then come pairs of player and score. With five arguments i is
    // 1 and 3, and the scores are at 2 and 4.
    for (int i = 1; i < arguments.size(); i += 2)
    {
        const ScoreEntry entry = { arguments.Long(i + 1), manager.GetPlayer(arguments.Text(i), name) };
        // Scores of players who aren't known are left out, so listeners find a player in each
        // entry, but the list may be shorter than what was sent.
        if (entry.Player)
            scores.push_back(entry);
    }
    Tell(&Delegate::OnScoresReceived, arguments.Text(0), scores);
}

void SocialGamingManager::Answer::AchievementsReceived() const
{
    std::vector<Achievement> achievements;
    // Four arguments for each achievement: identifier, progress, total, unlocked. Eight arguments
    // make two. Nothing is stored; the list goes straight to the delegates.
    for (int i = 0; i < arguments.size(); i += 4)
        achievements.push_back({ arguments.Text(i), arguments.Int(i + 1), arguments.Int(i + 2), arguments.Flag(i + 3) });
    Tell(&Delegate::OnAchievementsReceived, achievements);
}

// ---- gifts and wishes

void SocialGamingManager::Answer::AddRequest() const
{
    if (!module)
        return;
    // The message's binary data becomes the content of the request. The recipients start empty and
    // follow one by one through AddRecipient.
    const Request request = { arguments.Text(0), manager.GetPlayer(arguments.Text(1), name), static_cast<RequestType>(arguments.Int(2)), data, {} };
    // A request told again keeps its first version, together with the recipients it has gathered.
    module->Requests.try_emplace(request.RequestIdentifier, std::make_shared<Request>(request));
}

void SocialGamingManager::Answer::AddRecipient() const
{
    // Read before the request is looked up, so arguments that can't be read leave it as it was.
    const Request::RecipientData recipient = { static_cast<RecipientStatus>(arguments.Int(2)), arguments.Flag(3) };
    // Told again, a recipient gets the new status. The request is changed in place, so those who
    // already hold it see this too.
    if (const auto request = manager.Find(&Connector::Requests, arguments.Text(0), name))
        request->mRecipientData[arguments.Text(1)] = recipient;
}

SocialGaming::RequestList SocialGamingManager::Answer::FindRequests() const
{
    RequestList requests;
    // Starts at 1, because RequestsSelected has its flag in argument 0. A request that isn't known
    // goes in as none, so the list keeps its length and order but may have empty entries.
    for (int i = 1; i < arguments.size(); ++i)
        requests.push_back(FindRequest(i));
    return requests;
}

void SocialGamingManager::Answer::RequestsReceived() const
{
    if (module)
        Tell(&Delegate::OnReceivedRequests, FindRequests());
}

// Requests that wait for an answer are kept until the game asks for them.
void SocialGamingManager::Answer::RequestsSelected() const
{
    // The new list replaces one that is still waiting, it isn't added to it. The delegates aren't
    // told in this case.
    if (arguments.Flag(0))
        manager.mPendingGameRequests = FindRequests();
    else
        Tell(&Delegate::OnRequestsSelected, FindRequests());
}

// ---- quests

void SocialGamingManager::Answer::AddQuest() const
{
    if (!module)
        return;
    // Read completely before the map is touched. The lookup below makes an empty entry for a new
    // identifier; if reading threw after that, GetQuests would hand out an empty quest.
    Quest told = {
        .QuestIdentifier = arguments.Text(0),
        .QuestName = arguments.Text(1),
        .QuestDescription = arguments.Text(2),
        .MilestoneIdentifier = arguments.Text(3),
        .CurrentProgress = arguments.Long(4),
        .TotalProgress = arguments.Long(5),
        .IconImageUrl = arguments.Text(6),
        .BannerImageUrl = arguments.Text(7),
        .StartTimestamp = static_cast<uint64_t>(arguments.Long(8)),
        .EndTimestamp = static_cast<uint64_t>(arguments.Long(9)),
        .QuestState = static_cast<Quest::State>(arguments.Int(10)),
        .RewardData = data,
    };
    // A reference to the place in the map: empty for a new quest, and filled through it below. A
    // known quest is updated in place instead of replaced, so pointers handed out earlier stay
    // current.
    std::shared_ptr<Quest>& quest = module->Quests[told.QuestIdentifier];
    if (!quest)
        quest = std::make_shared<Quest>(std::move(told));
    else
        quest->Update(std::move(told));
}

void SocialGamingManager::Answer::QuestsLoaded() const
{
    // Gives the quests the module holds by now, those of earlier loads included, not just the ones
    // that came with this answer.
    if (module)
        Tell(&Delegate::OnQuestsLoaded, manager.GetQuests(name));
}
