// RequestManager.h
// Gifts and wishes between friends. Who wishes for something asks friends; a friend who accepts the wish pays it. Who
// accepts a gift gets what is in it. The social-gaming service carries them, and says later how it went.
//
// Setting "services.gifts" switches all of it on. Without it nothing here does anything.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Social/ResourcePackage.h"
#include "SocialGamingManager/SocialGaming.h"

#include <functional>
#include <map>
#include <optional>

// One that waits for the player's answer.
struct RequestHandlerQueueItem
{
    std::shared_ptr<const kzutil::SocialGaming::Request> socialRequest;
    Request dataRequest;
};

class RequestManager : public kzutil::SocialGaming::Delegate
{
public:
    using Gaming = kzutil::SocialGaming;
    using SocialRequest = std::shared_ptr<const Gaming::Request>;
    using Costs = std::map<Resource, int>;                      // what is taken from the player's stock
    using IconHandler = std::function<void(const Ref<Texture>&)>;       // none: there's no picture

    static bool GOOGLE_GIFTS();

    static void GetRequests();
    static void Send(const Request& request, const Sprite* icon);       // a wish; the service asks to whom
    // A wish without costs takes what it asks for. Gems that were paid already come back if the service refuses.
    static void AcceptRequest(const SocialRequest& request, const std::optional<Costs>& realCosts = {}, int paidGems = 0);
    static void DismissRequest(const SocialRequest& request);
    static void RequestPlayerIcon(const Gaming::Player& player, IconHandler handler);
    static void ShowOverviewPopup(std::shared_ptr<PopupQueue::PopupGoogleGiftOverviewParameters> parameters);
    static void ShowResourcePopup(std::shared_ptr<PopupQueue::PopupSocialRequestParameters> parameters);
    static bool IsOutgoingRequest(const Gaming::Request& request);      // the player's own
    static const Gaming::Player& Player() { return mPlayer; }           // who has signed in; none at first
    static void PayWhatIsDue();                                 // what the service has said while there was no pasture
    static void Reset();                                        // nobody listens any more

    static Event<const Gaming::Player&> LoggedIn;
    static Event<const SocialRequest&, const Request&> RequestReceived;         // a wish
    static Event<const SocialRequest&, const Request&> GiftReceived;
    static Event<const Costs&> SentResources;                   // a wish was accepted: these are to be paid
    static Event<const Request&> GotResources;                  // a gift was accepted
    static Event<const SocialRequest&> SentRequest;             // accepted or dismissed, it's done
    static Event<const SocialRequest&> FailedToSendRequest;     // it wasn't

    // ---- what the service says
    void OnLogin(Name module, const Gaming::Player& player) override;
    void OnLoginFailed(Name module) override;
    void OnFailedToSendRequest(Name module, bool userCancelled) override;
    void OnReceivedRequests(Name module, const Gaming::RequestList& requestList) override;
    void OnRequestReceived(Name module, AboutRequest request) override;
    void OnRequestAccepted(Name module, AboutRequest request) override;
    void OnFailedToAcceptRequest(Name module, AboutRequest request) override;
    void OnRequestDismissed(Name module, AboutRequest request) override;
    void OnFailedToDismissRequest(Name module, AboutRequest request) override;
    void OnPlayerAvatarReceived(Name module, const Gaming::Player& player, const Ref<Texture>& texture) override;

private:
    struct Payment
    {
        Costs costs;
        int paidGems = 0;
    };
    static void AskToSignIn(std::shared_ptr<PopupQueue::PopupSocialRequestParameters> parameters);
    static void TellWhoWasAsked(const Gaming::Request& wish);
    static void Complain(const char* textKey);
    static bool IsForPlayer(const Gaming::Request& request);
    static std::optional<Payment> TakePayment(const SocialRequest& request);

    static Gaming::Player mPlayer;
    static std::shared_ptr<PopupQueue::PopupSocialRequestParameters> mWishAfterLogin;
    static bool mIsSending;                                     // a wish, of which the service hasn't said who got it
    static std::map<std::string, Payment> mRealCostMappings;                    // of the requests that the service is asked to accept
    static std::vector<SocialRequest> mUnpaid;
    static int mOwedGems;                                       // for wishes that the service has refused
    static std::map<std::string, std::vector<IconHandler>> mPendingIconRequests;        // by player
};
