/*
 * Calls the handlers of those still alive, one a frame, through EventBase::Guard.
 */
#include "Scripts/SaveGame/AsyncOperation_InvokeDelegates.h"

Routine AsyncOperation_InvokeDelegates::Update()
{
    for (size_t i = 0; i < mDelegates.size(); co_await NextFrame())
    {
        if (mDelegates[i]->isAlive())
            EventBase::Guard(mDelegates[i]->handler);
        // Counts the handler just passed: the first of four gives 0.25.
        progress = static_cast<float>(++i) / static_cast<float>(mDelegates.size());
    }
    // Needed for an empty list, which skips the loop.
    progress = 1;
}
