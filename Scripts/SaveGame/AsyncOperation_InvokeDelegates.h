// AsyncOperation_InvokeDelegates.h
// Tells everybody who waits for the loaded game, one a frame: each of them may have much to set up.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/General/AsyncLoadOperation.h"

class AsyncOperation_InvokeDelegates : public AsyncLoadOperation
{
public:
    explicit AsyncOperation_InvokeDelegates(Event<>::List delegates) : mDelegates(std::move(delegates)) {}

protected:
    Routine Update() override;

private:
    Event<>::List mDelegates;
};
