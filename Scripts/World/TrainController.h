// TrainController.h
// What is heard of a train as long as it is seen: the gate of its tunnel, and now and then its whistle.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Sound/Sound.h"

class TrainController : public Behaviour
{
protected:
    void Start() override;

private:
    static const ComponentClass<TrainController> registered;
    void OnWillDraw();

    // Set in the template.
    float mWhistleWait = 10;                            // seconds from one try to the next
    float mWhitlePropability = 0.5f;                    // of each

    float mWhistleWaitCounter = 0;
    SoundHandle mGate;
    SoundHandle mWhistle;
};
