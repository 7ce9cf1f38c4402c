/*
 * Clears a pool left from before as soon as it is constructed, then calls Initialize once a frame
 * until it returns 1.
 */
#include "Scripts/SaveGame/AsyncOperation_LoadObjectPool.h"

#include "Scripts/ObjectPool/ObjectPool.h"

AsyncOperation_LoadObjectPool::AsyncOperation_LoadObjectPool()
{
    if (ObjectPool::isInitialized())
        ObjectPool::Reset();
}

Routine AsyncOperation_LoadObjectPool::Update()
{
    for (; progress < 1; co_await NextFrame())
        progress = ObjectPool::GetInstance().Initialize(false);
}
