#include "Scripts/General/AsyncLoadOperation.h"

#include "Scripts/General/AsyncOperationManager.h"
#include "Scripts/General/Helper.h"

void AsyncLoadOperation::Schedule(std::shared_ptr<AsyncLoadOperation> operation)
{
    AsyncOperationManager* host = AsyncOperationManager::instance();
    Helper::CallInNextFrame([operation, host] { host->StartRoutine(Run(operation)); }, *host);
}

// Keeps the operation while its work runs. When the work fails, the operation still ends, or whoever
// waits for it would wait for ever.
Routine AsyncLoadOperation::Run(std::shared_ptr<AsyncLoadOperation> operation)
{
    co_await StartOnManager(operation->Update());
    if (operation->progress < 1)
        operation->progress = 1;
}

RoutineHandle AsyncLoadOperation::StartOnManager(Routine routine) { return AsyncOperationManager::instance()->StartRoutine(std::move(routine)); }
