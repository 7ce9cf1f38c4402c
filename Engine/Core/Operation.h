// Operation.h
// Work of the engine that takes several frames: a scene, a bundle, an unload. Routines can wait for it.
#pragma once

#include "Engine/Core/Ref.h"

#include <memory>
#include <string>

class Operation
{
public:
    struct State
    {
        float progress = 0;             // 0..1
        bool done = false;
        std::string error;              // empty when all went well
        Ref<EngineObject> result;
    };

    Operation() : mState(std::make_shared<State>()) {}
    static Operation Finished(EngineObject* result = nullptr);
    static Operation Failed(const std::string& error);

    float progress() const { return mState->progress; }
    bool isDone() const { return mState->done; }
    const std::string& error() const { return mState->error; }
    EngineObject* result() const { return mState->result; }

    // For whoever does the work.
    void SetProgress(float progress) const { mState->progress = progress; }
    void Finish(EngineObject* result = nullptr) const;
    void Fail(const std::string& error) const;

private:
    std::shared_ptr<State> mState;
};
