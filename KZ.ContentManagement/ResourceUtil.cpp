/*
 * Works through queued loads a few at a time on a routine of the framework's object. Enqueue makes
 * the manager with the first request, the routine takes requests in the order they came, and Load
 * hands each result to the request's Finish. The manager goes when the program quits.
 */
#include "KZ.ContentManagement/ResourceUtil.h"

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/SceneObject.h"
#include "KZ.CoreFramework/Framework.h"
#include "KZ.CoreFramework/RuntimeUtil.h"
#include "KZ.CoreFramework/TimeLimiter.h"

#include <deque>
#include <stdexcept>

using namespace KZ::ContentManagement::AssetBundles;

class ResourceUtil::AsyncLoadManager
{
public:
    explicit AsyncLoadManager(Behaviour& host) { host.StartRoutine(ManagementRoutine()); }
    void Add(Request request) { pendingOperations.push_back(std::move(request)); }

private:
    // At least one a frame, however long it takes.
    Routine ManagementRoutine()
    {
        for (;; co_await NextFrame())
        {
            // continue leads to the co_await in the loop's head, so an empty queue waits a frame,
            // too.
            if (pendingOperations.empty())
                continue;
            limiter.StartTimer(AsyncLoadTimeLimit);
            do
            {
                // Taken out before it's loaded, so a request that fails isn't tried again.
                const Request request = std::move(pendingOperations.front());
                pendingOperations.pop_front();
                EventBase::Guard([&] { Load(request); });
            } while (!pendingOperations.empty() && limiter.IsRunning());
        }
    }

    static void Load(const Request& request)
    {
        EngineObject* found = nullptr;
        try
        {
            found = LoadResource<EngineObject>(request.ResourcePath, request.Extension);
        }
        catch (...)
        {
            request.Finish(nullptr);                    // somebody waits for it
            throw;
        }
        // Outside the try: if Finish itself throws, it isn't called a second time.
        request.Finish(found);
    }

    std::deque<Request> pendingOperations;
    TimeLimiter limiter{ AsyncLoadTimeLimit };
};

void ResourceUtil::Enqueue(Request request)
{
    static std::unique_ptr<AsyncLoadManager> asyncLoadManager;
    static const EventToken end = RuntimeUtil::Quitting().Add([] { asyncLoadManager.reset(); });
    (void)end;
    // A throw below leaves this empty, so a later request tries again.
    if (!asyncLoadManager)
    {
        SceneObject* host = Framework::GetFrameworkObject();
        if (!host)
            throw std::logic_error("Framework must be initialized before resources are loaded over several frames");
        asyncLoadManager = std::make_unique<AsyncLoadManager>(*host->Get<Behaviour>());
    }
    asyncLoadManager->Add(std::move(request));
}
