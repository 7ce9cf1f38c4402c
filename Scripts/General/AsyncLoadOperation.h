// AsyncLoadOperation.h
// Loading work that takes longer than a frame. It runs on a host of its own, so it survives the scene
// that started it; whoever started it looks at its progress once per frame.
#pragma once

#include "Engine/Core/Routine.h"

#include <memory>

class AsyncLoadOperation : public std::enable_shared_from_this<AsyncLoadOperation>
{
public:
    virtual ~AsyncLoadOperation() = default;

    float progress = 0;                         // 0..1; written by the work itself
    bool isDone() const { return progress >= 1; }

    // Makes the operation and lets its work begin at the end of this frame.
    template <class T, class... Args> static std::shared_ptr<T> Begin(Args&&... args)
    {
        auto operation = std::make_shared<T>(std::forward<Args>(args)...);
        Schedule(operation);
        return operation;
    }

protected:
    AsyncLoadOperation() = default;
    // Does the work, sets the progress, and reaches 1 on every way it can end.
    virtual Routine Update() = 0;
    static RoutineHandle StartOnManager(Routine routine);

private:
    static void Schedule(std::shared_ptr<AsyncLoadOperation> operation);
    static Routine Run(std::shared_ptr<AsyncLoadOperation> operation);
};
