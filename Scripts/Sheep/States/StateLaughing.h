// StateLaughing.h
// The sheep has a short laugh.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateLaughing : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool SupportsSmoothFlip() const override { return true; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateLaughing> registered;

    float mTimer = 0;
};
