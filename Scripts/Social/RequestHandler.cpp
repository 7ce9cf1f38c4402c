#include "Scripts/Social/RequestHandler.h"

#include "CoreFramework/Framework.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Preferences.h"

const ComponentClass<RequestHandler> RequestHandler::registered = ComponentClass<RequestHandler>("RequestHandler");

bool RequestHandler::IsWanted() { return Settings::Text("services.gifts", "") == "dialogs"; }

void RequestHandler::Created()
{
    if (!IsWanted())
        return object()->setActive(false);
    const auto wait = [this](const RequestManager::SocialRequest& request, const Request& content) {
        if (!RequestManager::IsOutgoingRequest(*request))
            mQueue.push({ request, content });
    };
    RequestManager::RequestReceived.Add(this, wait);
    RequestManager::GiftReceived.Add(this, wait);
}

void RequestHandler::Update()
{
    if (mIsAsking || mQueue.empty())
        return;
    const RequestHandlerQueueItem next = mQueue.front();
    mQueue.pop();
    mIsAsking = true;
    Ask(next.socialRequest, next.dataRequest);
}

void RequestHandler::Ask(const RequestManager::SocialRequest& request, const Request& content)
{
    const bool isWish = request->Type == RequestManager::Gaming::RequestType::WISH;
    const std::string sender = request->Sender ? request->Sender->PlayerName : "Somebody";
    const auto answer = [self = Ref(this)](const std::function<void()>& tell) {
        return [self, tell] {
            tell();
            if (self)
                self->mIsAsking = false;
        };
    };
    kzutil::Framework::DisplaySystemDialog(sender + (isWish ? " needs help" : " sent you a gift"),
        sender + (isWish ? " needs:\n" : " sent:\n") + DescribeResources(content),
        isWish ? "Send gift" : "Accept gift", answer([request] { RequestManager::AcceptRequest(request); }),
        isWish ? "Reject request" : "Dismiss gift", answer([request] { RequestManager::DismissRequest(request); }));
}

std::string RequestHandler::DescribeResources(const Request& content)
{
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
