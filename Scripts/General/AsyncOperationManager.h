// AsyncOperationManager.h
// The host of all loading work. It lives as long as the program.
#pragma once

#include "Engine/Core/Behaviour.h"

class AsyncOperationManager : public Behaviour
{
public:
    static AsyncOperationManager* instance();

private:
    static const ComponentClass<AsyncOperationManager> registered;
    static Ref<AsyncOperationManager> mInstance;
};
