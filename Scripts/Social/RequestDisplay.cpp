/*
 * Holds the gifts and wishes that still await an answer, and moves the resources of accepted ones
 * into or out of the player's stock. RequestManager's events drive it: new requests are added to
 * mQueue, finished ones are taken off, and listeners get fresh counts after each change. Init runs
 * once loading is over, and subscribes before it settles what is due and asks the service for
 * requests.
 */
#include "Scripts/Social/RequestDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/GiftDisplayInputHandler.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>

const ComponentClass<RequestDisplay> RequestDisplay::registered = ComponentClass<RequestDisplay>("RequestDisplay");
Ref<RequestDisplay> RequestDisplay::instance;

void RequestDisplay::Created()
{
    if (!RequestManager::GOOGLE_GIFTS())
        return object()->setActive(false);
    // Stays empty if gifts are switched off, which Destroyed relies on.
    instance = this;
}

// What comes while the game loads would be overwritten by what is saved.
void RequestDisplay::Init()
{
    RequestManager::RequestReceived.Add(this, &RequestDisplay::Add);
    RequestManager::GiftReceived.Add(this, &RequestDisplay::Add);
    RequestManager::SentRequest.Add(this, &RequestDisplay::Remove);
    RequestManager::GotResources.Add(this, &RequestDisplay::Receive);
    RequestManager::SentResources.Add(this, &RequestDisplay::Pay);
    // OnLogin raises this before it asks for requests, so the list is empty when those of the new
    // player come in.
    RequestManager::LoggedIn.Add(this, [this](const RequestManager::Gaming::Player&) {
        mQueue.clear();
        TellCount();
    });
    // Must follow the subscriptions above. It takes each noted payment out for good and announces
    // it by event, so without listeners the resources would be lost.
    RequestManager::PayWhatIsDue();
    RequestManager::GetRequests();
}

void RequestDisplay::Start()
{
    if (auto* button = Get<GiftDisplayInputHandler>())
        button->OnInputEnd.Add(this, [this] { ShowOverview(Queue()); });
    Helper::RunAfterLoading(*this, [this] { Init(); });
}

void RequestDisplay::Destroyed()
{
    // Reset drops the listeners of everybody, not just this object's, so a display that was
    // switched off in Created must not call it. From then on confirmed acceptances wait in
    // RequestManager until the next Init.
    if (instance == this)
        RequestManager::Reset();
}

// ---------------------------------------------------------------- The list

RequestDisplay::QueueType RequestDisplay::Queue() const { return QueueType({ mQueue.begin(), mQueue.end() }); }

void RequestDisplay::ShowOverview(QueueType requests)
{
    auto overview = std::make_shared<PopupQueue::PopupGoogleGiftOverviewParameters>();
    overview->Queue = std::move(requests);
    overview->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    overview->AddBackgroundPlane = true;
    RequestManager::ShowOverviewPopup(overview);
}

// The service may tell of one again.
void RequestDisplay::Add(const RequestManager::SocialRequest& request, const Request& content)
{
    // Compared by identifier and not by pointer, since a repeated report may come as another
    // object.
    const auto isSame = [&](const auto& item) { return item->socialRequest->RequestIdentifier == request->RequestIdentifier; };
    if (std::ranges::any_of(mQueue, isSame))
        return;
    mQueue.push_back(std::make_shared<RequestHandlerQueueItem>(RequestHandlerQueueItem{ request, content }));
    TellCount();
}

void RequestDisplay::Remove(const RequestManager::SocialRequest& request)
{
    // Does nothing to the list if the request isn't in it; the counts are told all the same.
    std::erase_if(mQueue, [&](const auto& item) { return item->socialRequest->RequestIdentifier == request->RequestIdentifier; });
    TellCount();
}

void RequestDisplay::TellCount()
{
    // With five requests waiting, two of them the player's own, the event carries 5, 2, 3.
    const auto isOutgoing = [](const auto& item) { return RequestManager::IsOutgoingRequest(*item->socialRequest); };
    const auto all = static_cast<int>(mQueue.size());
    const auto outgoing = static_cast<int>(std::ranges::count_if(mQueue, isOutgoing));
    RequestCountChanged(all, outgoing, all - outgoing);
}

// ---------------------------------------------------------------- Payment

// What the storage has no room for lies on the pasture.
void RequestDisplay::Receive(const Request& gift)
{
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    // Goes unit by unit because the limit can be reached halfway: with room for two of five balls
    // of wool, two go into the stock and three are spawned in the world.
    for (const Resource resource : Request::kResources)
        for (int i = 0; i < gift.GetAmount(resource); ++i)
            if (purse.IsAtResourceLimit(resource))
                ResourceManager::SpawnResources(resource, 1, { 1, 1, 1 }, 0.1f);
            else
                purse.AddResource(resource, 1, false);
}

void RequestDisplay::Pay(const RequestManager::Costs& costs)
{
    // AcceptRequest notes an entry for each resource of a wish, even where the wish asks for none,
    // so zeros turn up here and are passed over.
    for (const auto& [resource, amount] : costs)
        if (amount > 0)
            GlobalGameObjects::ResourceManager()->UseResource(resource, amount, false);
}
