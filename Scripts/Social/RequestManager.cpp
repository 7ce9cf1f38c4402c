/*
 * Carries gifts and wishes between the game and the social-gaming service, with all its state in
 * static members. Calls from the game start something at the service; its replies arrive in the
 * On... methods, which turn them into events for the lists, the questions and the player's stock.
 * Accepting takes two steps: AcceptRequest notes the price under the request's identifier, and
 * payment is announced only once the service confirms. Confirmations that come while nobody
 * listens are kept for PayWhatIsDue.
 */
#include "Scripts/Social/RequestManager.h"

#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/Social/RequestHandler.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "SocialGamingManager/SocialGamingManager.h"

#include <algorithm>

using kzutil::SocialGamingManager;

// The bare names are enough here, since the classes serve only as template arguments of
// CreatePopup.
class PopupGoogleGiftOverview;
class PopupSocialRequest;
class RequestPanel;

RequestManager::Gaming::Player RequestManager::mPlayer;
std::map<std::string, RequestManager::Payment> RequestManager::mRealCostMappings;
std::vector<RequestManager::SocialRequest> RequestManager::mUnpaid;
int RequestManager::mOwedGems = 0;
std::shared_ptr<PopupQueue::PopupSocialRequestParameters> RequestManager::mWishAfterLogin;
bool RequestManager::mIsSending = false;
std::map<std::string, std::vector<RequestManager::IconHandler>> RequestManager::mPendingIconRequests;
Event<const RequestManager::Gaming::Player&> RequestManager::LoggedIn;
Event<const RequestManager::SocialRequest&, const Request&> RequestManager::RequestReceived;
Event<const RequestManager::SocialRequest&, const Request&> RequestManager::GiftReceived;
Event<const RequestManager::Costs&> RequestManager::SentResources;
Event<const Request&> RequestManager::GotResources;
Event<const RequestManager::SocialRequest&> RequestManager::SentRequest;
Event<const RequestManager::SocialRequest&> RequestManager::FailedToSendRequest;

// The setting counts as on either as a flag or as one of the two texts that RequestHandler knows.
bool RequestManager::GOOGLE_GIFTS() { return RequestHandler::IsWanted() || Settings::Flag("services.gifts", false); }

// Clears listeners and icon handlers only. The player, the noted payments, mUnpaid and mOwedGems
// stay, so what the service confirms between two pastures can still be settled by the next one.
void RequestManager::Reset()
{
    LoggedIn.Clear();
    RequestReceived.Clear();
    GiftReceived.Clear();
    SentResources.Clear();
    GotResources.Clear();
    SentRequest.Clear();
    FailedToSendRequest.Clear();
    mPendingIconRequests.clear();
}

// ---------------------------------------------------------------- What the game asks

void RequestManager::GetRequests()
{
    if (GOOGLE_GIFTS())
        SocialGamingManager::Instance()->LoadRequests(true);
}

void RequestManager::Send(const Request& request, const Sprite* icon)
{
    if (!GOOGLE_GIFTS())
        return;
    // Set before the call so that even an immediate reply finds it. The flag is taken back by
    // OnRequestReceived when the wish comes in, or by OnFailedToSendRequest.
    mIsSending = true;
    SocialGamingManager::Instance()->SendRequest(
        Gaming::RequestType::WISH, request.Bytes(), icon ? icon->Pixels().ToPng() : Bytes(), kzutil::Language::Get("T_GIFTS_ASK_HEADLINE"));
}

void RequestManager::AcceptRequest(const SocialRequest& request, const std::optional<Costs>& realCosts, int paidGems)
{
    if (!GOOGLE_GIFTS() || !request || IsOutgoingRequest(*request))
        return;
    Costs costs = realCosts.value_or(Costs());
    // Without given costs a wish is priced by its own content, and the stock must cover each
    // resource. If it asks for 3 wool and 2 wood and there is only 1 wood, the method reports
    // failure and the service is never asked. Costs that the caller gives aren't checked here, and
    // a gift without them is noted with an empty map.
    if (request->Type == Gaming::RequestType::WISH && !realCosts)
        for (const Resource resource : Request::kResources)
        {
            costs[resource] = Request(request->Data).GetAmount(resource);
            if (!GlobalGameObjects::ResourceManager()->HasResource(resource, costs[resource]))
                return FailedToSendRequest(request);
        }
    // Noted before the service is asked, because the reply looks the payment up by this
    // identifier. Accepting the same request again before the reply replaces the entry, so it
    // still leads to one payment.
    mRealCostMappings[request->RequestIdentifier] = { std::move(costs), paidGems };
    SocialGamingManager::Instance()->AcceptRequest(request->RequestIdentifier);
}

void RequestManager::DismissRequest(const SocialRequest& request)
{
    // Nothing changes locally yet; the request leaves the lists when the service confirms and
    // OnRequestDismissed raises SentRequest.
    if (GOOGLE_GIFTS() && request)
        SocialGamingManager::Instance()->DismissRequest(request->RequestIdentifier);
}

void RequestManager::RequestPlayerIcon(const Gaming::Player& player, IconHandler handler)
{
    if (!GOOGLE_GIFTS() || !player)
        return;
    // Handlers for the same player share one download: the first asks the service, later ones only
    // join the list. The reply removes the entry, so a call after that asks anew.
    std::vector<IconHandler>& waiting = mPendingIconRequests[player->PlayerIdentifier];
    waiting.push_back(std::move(handler));
    if (waiting.size() == 1)
        SocialGamingManager::Instance()->RequestPlayerAvatar(player);
}

void RequestManager::ShowOverviewPopup(std::shared_ptr<PopupQueue::PopupGoogleGiftOverviewParameters> parameters)
{
    if (GOOGLE_GIFTS())
        PopupQueue::CreatePopup<PopupGoogleGiftOverview>(std::move(parameters));
}

void RequestManager::ShowResourcePopup(std::shared_ptr<PopupQueue::PopupSocialRequestParameters> parameters)
{
    // Signing in comes first, whichever popup follows. The panel branch needs no test of its own,
    // since HasPanels implies that gifts are on.
    if (GOOGLE_GIFTS() && !SocialGamingManager::Instance()->GetActivePlayer())
        AskToSignIn(std::move(parameters));
    else if (RequestHandler::HasPanels())
        PopupQueue::CreatePopup<RequestPanel>(std::move(parameters));
    else if (GOOGLE_GIFTS())
        PopupQueue::CreatePopup<PopupSocialRequest>(std::move(parameters));
}

bool RequestManager::IsOutgoingRequest(const Gaming::Request& request)
{
    // False for every request until a player is known, and for one without a sender.
    return GOOGLE_GIFTS() && mPlayer && request.Sender && request.Sender->PlayerIdentifier == mPlayer->PlayerIdentifier;
}

// ---------------------------------------------------------------- What the service says

void RequestManager::OnLogin(Name, const Gaming::Player& player)
{
    // The order matters. Listeners empty their lists first, then the player is set, without whom
    // OnRequestReceived drops everything, and only then are the requests loaded. While LoggedIn
    // runs, Player() still gives the previous one.
    LoggedIn(player);
    mPlayer = player;
    GetRequests();
    // Taken out before it is shown, so a later login doesn't bring the same wish up again.
    if (auto wish = std::exchange(mWishAfterLogin, nullptr))
        ShowResourcePopup(std::move(wish));
}

// Others' requests are none of the player's business, and neither is what has been used up.
bool RequestManager::IsForPlayer(const Gaming::Request& request)
{
    // Needs mPlayer, which OnRequestReceived has checked. No recipients means that it is open to
    // everybody. With recipients A and B, of whom A has used it up, it is dropped for A and kept
    // for B; the sender keeps it too, until B has also used it.
    const std::vector<std::string> recipients = request.Recipients();
    const bool isOpen = recipients.empty() || std::ranges::any_of(recipients, [&](const std::string& one) { return !request.IsConsumed(one); });
    const std::string& player = mPlayer->PlayerIdentifier;
    const bool names = recipients.empty() || std::ranges::find(recipients, player) != recipients.end();
    return isOpen && !request.IsConsumed(player) && (names || IsOutgoingRequest(request));
}

void RequestManager::OnReceivedRequests(Name module, const Gaming::RequestList& requestList)
{
    for (const SocialRequest& request : requestList)
        OnRequestReceived(module, request);
}

// Before the player is known nobody can tell whom they are for; they are asked for again then.
void RequestManager::OnRequestReceived(Name, AboutRequest request)
{
    if (!request || !mPlayer)
        return;
    const Request content(request->Data);
    // The first request of the player's own that arrives after Send is taken for the wish just
    // sent. The test for the sender stands first, so requests of others leave the flag set.
    if (IsOutgoingRequest(*request) && std::exchange(mIsSending, false))
        TellWhoWasAsked(*request);
    // The player's own requests pass as well, and RequestDisplay counts them as outgoing. Content
    // of an incompatible version is dropped without a word.
    if (content.VersionCompatible() && IsForPlayer(*request))
        (request->Type == Gaming::RequestType::WISH ? RequestReceived : GiftReceived)(request, content);
}

// ---------------------------------------------------------------- What becomes of a wish

// Only who has signed in has friends.
void RequestManager::AskToSignIn(std::shared_ptr<PopupQueue::PopupSocialRequestParameters> parameters)
{
    auto question = std::make_shared<PopupQueue::PopupYesNoTextParameters>();
    question->Title = "T_GOOGLE_LOGIN_TITLE";
    question->Text = kzutil::Language::Get("T_GIFTS_SIGN_IN");
    question->AddBackgroundPlane = true;
    // The wish is remembered only when the player agrees. OnLogin then reopens its popup, while
    // OnLoginFailed forgets it.
    question->CallbackConfirm = [parameters = std::move(parameters)] {
        mWishAfterLogin = parameters;
        SocialGamingManager::Instance()->Login();
    };
    PopupQueue::CreatePopup<PopupYesNoText>(question);
}

void RequestManager::OnLoginFailed(Name)
{
    // A failed login is mentioned only if a wish was waiting for it; otherwise it passes in
    // silence.
    if (std::exchange(mWishAfterLogin, nullptr))
        Complain("T_GAMECENTER_ERROR_AUTHENTICATING");
}

void RequestManager::OnFailedToSendRequest(Name, bool userCancelled)
{
    // The exchange stands first so that the flag is cleared even when the player cancelled, which
    // needs no message.
    if (std::exchange(mIsSending, false) && !userCancelled)
        Complain("T_GIFTS_NO_FRIENDS");
}

void RequestManager::Complain(const char* textKey)
{
    auto answer = std::make_shared<PopupQueue::PopupOKTextParameters>();
    answer->Title = "T_ASK_FRIEND";
    answer->Text = kzutil::Language::Get(textKey);
    answer->AddBackgroundPlane = true;
    PopupQueue::CreatePopup<PopupOKText>(answer);
}

void RequestManager::TellWhoWasAsked(const Gaming::Request& wish)
{
    MessageSystem* messages = GlobalGameObjects::MessageSystem();
    if (!messages)
        return;
    // Recipients whom the service can't name are left out.
    std::vector<std::string> names;
    for (const std::string& recipient : wish.Recipients())
        if (const Gaming::Player player = SocialGamingManager::Instance()->GetPlayer(recipient))
            names.push_back(player->PlayerName);
    // A copy, so that the changed icon doesn't stick to the message data shared with others.
    ImportantMessageGemsData look = messages->iapSuccessMessageData;
    look.icon = PopupConfiguration::RequestIcon();
    messages->ShowImportantMessageGems(true, 0, Text::Join(names, ", "), kzutil::Language::Get("T_GIFTS_ASKED"), &look);
}

// ---------------------------------------------------------------- What is answered

// Each acceptance is paid once, however often the service tells of it.
std::optional<RequestManager::Payment> RequestManager::TakePayment(const SocialRequest& request)
{
    // Extracting removes the entry, so a second report of the same request finds nothing. A null
    // request gives an empty node and thus no payment.
    const auto found = request ? mRealCostMappings.extract(request->RequestIdentifier) : decltype(mRealCostMappings)::node_type();
    return found ? std::optional(found.mapped()) : std::nullopt;
}

void RequestManager::OnRequestAccepted(Name, AboutRequest request)
{
    // Takes the way through mUnpaid even when it can be settled at once. A listener on SentRequest
    // is the sign that somebody is there to pay; without one the request stays in the list.
    mUnpaid.push_back(request);
    if (SentRequest.Any())
        PayWhatIsDue();
}

void RequestManager::PayWhatIsDue()
{
    // Without a purse the gems remain owed, as the exchange happens only inside the branch.
    if (ResourceManager* purse = GlobalGameObjects::ResourceManager(); purse && mOwedGems > 0)
        purse->AddResource(Resource::Gem, std::exchange(mOwedGems, 0), false);
    // The list is swapped out before the loop, so an acceptance that a listener brings about goes
    // into a fresh list and not into the one being walked. Requests without a noted payment are
    // skipped.
    for (const SocialRequest& request : std::exchange(mUnpaid, {}))
        if (const std::optional<Payment> payment = TakePayment(request))
        {
            if (request->Type == Gaming::RequestType::WISH)
                SentResources(payment->costs);
            else
                GotResources(Request(request->Data));
            // Comes after the payment, as it tells listeners that the request is finished.
            SentRequest(request);
        }
}

void RequestManager::OnFailedToAcceptRequest(Name, AboutRequest request)
{
    // Taking the entry out also cancels the costs, which were only noted and never charged. Gems
    // were paid beforehand and go back: with paidGems 5, mOwedGems grows by 5 and is paid out now
    // or at the next PayWhatIsDue.
    const std::optional<Payment> payment = TakePayment(request);
    if (!payment)
        return;
    mOwedGems += payment->paidGems;
    if (SentRequest.Any())
        PayWhatIsDue();
    FailedToSendRequest(request);
}

void RequestManager::OnRequestDismissed(Name, AboutRequest request)
{
    // The same event as after an acceptance, but with no payment event before it, so the request
    // just leaves the lists.
    if (request)
        SentRequest(request);
}

void RequestManager::OnFailedToDismissRequest(Name, AboutRequest request)
{
    if (request)
        FailedToSendRequest(request);
}

void RequestManager::OnPlayerAvatarReceived(Name, const Gaming::Player& player, const Ref<Texture>& texture)
{
    // The entry is removed before the handlers run. One that asks for the same player again
    // therefore starts a new download; with the old entry in place the list would never again have
    // size 1.
    if (const auto waiting = mPendingIconRequests.extract(player->PlayerIdentifier))
        for (const IconHandler& handler : waiting.mapped())
            handler(texture);
}
