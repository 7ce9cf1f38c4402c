/*
 * Completes operations; copies share one state, so every holder of a copy sees the result or error
 * set through another.
 */
#include "Engine/Core/Operation.h"

#include "Engine/Core/EngineObject.h"

Operation Operation::Finished(EngineObject* result)
{
    Operation operation;
    operation.Finish(result);
    return operation;
}

Operation Operation::Failed(const std::string& error)
{
    Operation operation;
    operation.Fail(error);
    return operation;
}

void Operation::Finish(EngineObject* result) const
{
    mState->result = result;
    mState->progress = 1;
    mState->done = true;
}

void Operation::Fail(const std::string& error) const
{
    mState->error = error;
    // A failure counts as done with full progress, so only the error text tells it apart.
    mState->progress = 1;
    mState->done = true;
}
