/*
 * Puts received gifts and wishes to the player one at a time, in system dialogs or in the game's
 * own panel, as the setting says. A listener set up in Created fills mQueue, and Update takes the
 * next request from it whenever no question is open. Each answer is wrapped by Finish, which
 * clears mIsAsking and so lets the next question through.
 */
#include "Scripts/Social/RequestHandler.h"

#include "CoreFramework/Framework.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Preferences.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Social/ReceivedRequestPanel.h"

const ComponentClass<RequestHandler> RequestHandler::registered = ComponentClass<RequestHandler>("RequestHandler");

// True for both kinds of question; HasPanels alone then decides which kind is shown.
bool RequestHandler::IsWanted() { return Settings::Text("services.gifts", "") == "dialogs" || HasPanels(); }
bool RequestHandler::HasPanels() { return Settings::Text("services.gifts", "") == "panels"; }

void RequestHandler::Created()
{
    if (!IsWanted())
        return object()->setActive(false);
    // The player's own requests need no answer here. The one now being asked about isn't queued
    // again if the service repeats it; mAsked keeps its value after the answer, so it counts only
    // while mIsAsking is set.
    const auto wait = [this](const RequestManager::SocialRequest& request, const Request& content) {
        if (!RequestManager::IsOutgoingRequest(*request) && (!mIsAsking || request->RequestIdentifier != mAsked))
            mQueue.push({ request, content });
    };
    // The service tells of all of them again.
    RequestManager::LoggedIn.Add(this, [this](const RequestManager::Gaming::Player&) { mQueue = {}; });
    // One handler serves both events, as the kind is read from the request's Type when the
    // question is put.
    RequestManager::RequestReceived.Add(this, wait);
    RequestManager::GiftReceived.Add(this, wait);
}

void RequestHandler::Update()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    // A panel has to wait until the game is in its Game state, and without a state handler it
    // waits too. System dialogs don't depend on the state.
    const bool isFree = !HasPanels() || (states && states->GetState() == StateHandler::State::Game);
    if (mIsAsking || mQueue.empty() || !isFree)
        return;
    // A copy, because pop destroys the front element.
    const RequestHandlerQueueItem next = mQueue.front();
    mQueue.pop();
    // Set before the question is put, so that an answer given during that very call isn't
    // overwritten and the queue doesn't stall.
    mIsAsking = true;
    mAsked = next.socialRequest->RequestIdentifier;
    HasPanels() ? AskInPanel(next.socialRequest, next.dataRequest) : Ask(next.socialRequest, next.dataRequest);
}

// Runs the answer first and then frees the turn. A question can outlive this object: the answer
// still counts then, but the flag is left alone.
std::function<void()> RequestHandler::Finish(std::function<void()> answer)
{
    return [self = Ref(this), answer = std::move(answer)] {
        answer();
        if (self)
            self->mIsAsking = false;
    };
}

void RequestHandler::AskInPanel(const RequestManager::SocialRequest& request, const Request& content)
{
    auto question = std::make_shared<ReceivedRequestPanelParameters>();
    question->request = content;
    question->isWish = request->Type == RequestManager::Gaming::RequestType::WISH;
    question->acceptHandler = Finish([request] { RequestManager::AcceptRequest(request); });
    question->dismissHandler = Finish([request] { RequestManager::DismissRequest(request); });
    // Tells the service nothing, yet has to be wrapped like the others, or mIsAsking would stay
    // set and no further question would come.
    question->laterHandler = Finish([] {});
    question->ResourceDisplayVisibility = PopupQueue::Visibility::kShow;
    question->AddBackgroundPlane = true;
    PopupQueue::CreatePopup<ReceivedRequestPanel>(question);
}

void RequestHandler::Ask(const RequestManager::SocialRequest& request, const Request& content)
{
    const bool isWish = request->Type == RequestManager::Gaming::RequestType::WISH;
    // A request can come without a sender.
    const std::string sender = request->Sender ? request->Sender->PlayerName : "Somebody";
    kzutil::Framework::DisplaySystemDialog(sender + (isWish ? " needs help" : " sent you a gift"),
        sender + (isWish ? " needs:\n" : " sent:\n") + DescribeResources(content),
        isWish ? "Send gift" : "Accept gift", Finish([request] { RequestManager::AcceptRequest(request); }),
        isWish ? "Reject request" : "Dismiss gift", Finish([request] { RequestManager::DismissRequest(request); }));
}

std::string RequestHandler::DescribeResources(const Request& content)
{
    // Gives a line only to amounts above zero: three balls of wool and no wood make the single
    // line "3 balls of wool".
    std::vector<std::string> lines;
    const auto add = [&](int amount, const char* what) {
        if (amount > 0)
            lines.push_back(std::to_string(amount) + what);
    };
    add(content.HappyStarAmount(), " happy stars");
    add(content.WoolAmount(), " balls of wool");
    add(content.WoodAmount(), " wood");
    add(content.PetalAmount(), " petals");
    return lines.empty() ? "Nothing?!?" : Text::Join(lines, "\n");
}
