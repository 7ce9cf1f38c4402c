// StateFlashed.h
// Lightning struck the sheep: for a moment its bones are seen. Then it falls over, or it dies.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class LongPressable;

class StateFlashed : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortForced; }
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeFlashed() const override { return false; }
    bool CanBeCrashed() const override { return !IsDeadly(); }             // it would die of something else

protected:
    void AfterUpdateState() override;
    void Destroyed() override;

private:
    static const ComponentClass<StateFlashed> registered;

    void ShowBones();
    void HideBones();
    void GoOn();
    bool IsDeadly() const;

    float mTimeFlashed = 0;                                     // seconds left
    Ref<SceneObject> mBones;                                    // in place of the body
    Ref<SceneObject> mChild;                                    // the body
    Ref<LongPressable> mLongPress;
};
