// TimedState.h
// A state that lasts as long as a clip. It succeeds unless something cuts it short.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class TimedState : public ISheepState
{
public:
    void EndState(ISheepState*) override { (IsOver() ? OnStateSucceded : OnStateFailed)(); }

protected:
    void UpdateState() override;

    bool IsOver() const { return mTimer <= 0; }
    void PlayWhole(const AnimationData& body);                  // with nothing else for the head
    void PlayHead(const AnimationData& head);                   // on a standing body

    float mTimer = 0;                                           // what is left of it

private:
    static const ComponentClass<TimedState> registered;
};
