// StateWaitForEndOfAnimation.h
// The sheep plays one clip to its end.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"
#include "Scripts/Shop/NoItem.h"

class StateWaitForEndOfAnimation : public ISheepState
{
public:
    const AnimationData* animationToEnd = nullptr;
    bool isHeadAnimation = false;
    bool abortableByOtherState = true;
    ItemEnum sourceItem = NO_ITEM;                              // the item that caused it

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override;

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateWaitForEndOfAnimation> registered;

    void OnAnimationChanged(const AnimationData* oldData, const AnimationData& newData);

    float mLength = 0;                                          // what is left of it
};
