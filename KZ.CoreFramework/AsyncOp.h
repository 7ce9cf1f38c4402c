// AsyncOp.h
// Something that the newer framework does over several frames. It runs while somebody waits for it:
//
//     const auto loading = ResourceUtil::LoadResourceAsync<SceneObject>("Cloud", ".prefab");
//     co_await loading->Wait();
//     SceneObject* cloud = loading->Result();
#pragma once

#include "Engine/Core/EngineObject.h"
#include "Engine/Core/Routine.h"

#include <memory>
#include <optional>
#include <typeinfo>

namespace KZ::ContentManagement::AssetBundles
{
class AsyncOpBase : public std::enable_shared_from_this<AsyncOpBase>
{
public:
    virtual ~AsyncOpBase() = default;

    std::function<Routine()> Coroutine;                 // does the work, or only waits for it
    bool IsDone = false;
    std::string DebugInfo;

    // The first who waits lets the work run; whoever comes later waits for its end, and starts it anew when the first was
    // stopped. Work that fails brings no result, but it's done all the same.
    Routine Wait() { return WaitFor(shared_from_this()); }

private:
    struct Turn
    {
        explicit Turn(bool& isRunning) : isRunning(isRunning) { isRunning = true; }
        ~Turn() { isRunning = false; }
        bool& isRunning;
    };
    static Routine WaitFor(std::shared_ptr<AsyncOpBase> self)
    {
        while (!self->IsDone)
        {
            if (self->mIsRunning || !self->Coroutine)
            {
                co_await NextFrame();
                continue;
            }
            const Turn turn(self->mIsRunning);
            co_await self->Coroutine();
            self->IsDone = true;
        }
    }

    bool mIsRunning = false;
};

// Reading the result before it's there is a mistake, and throws.
template <class T> class AsyncOp : public AsyncOpBase
{
public:
    const T& Result() const { return mResult.value(); }
    void Finish(T result)
    {
        mResult = std::move(result);
        IsDone = true;
    }

private:
    std::optional<T> mResult;
};

// Engine things: none until it's there, and again once it's gone. Something of another kind throws.
template <class T> class AsyncOp<T*> : public AsyncOpBase
{
public:
    T* Result() const
    {
        EngineObject* found = mResult;
        T* result = As<T>(found);
        if (found && !result)
            throw std::bad_cast();
        return result;
    }
    void Finish(EngineObject* result)
    {
        mResult = result;
        IsDone = true;
    }

private:
    Ref<EngineObject> mResult;
};

template <class T> std::shared_ptr<AsyncOp<T>> NewAsyncOp(std::function<Routine(std::shared_ptr<AsyncOp<T>>)> work)
{
    auto op = std::make_shared<AsyncOp<T>>();
    const std::weak_ptr<AsyncOp<T>> self = op;
    op->Coroutine = [self, work = std::move(work)] { return work(self.lock()); };
    return op;
}
}
