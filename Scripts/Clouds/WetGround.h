// WetGround.h
// A dark spot that grows where the player lets it rain, until there's a puddle. It dries when the cloud goes too early.
#pragma once

#include "Engine/Core/Behaviour.h"

namespace Cloud
{
class WetGround : public Behaviour
{
public:
    static WetGround* Create();
    void Soak(Vector3 place, float part);                           // in each frame that it rains there; 1: a puddle comes

protected:
    void Update() override;

private:
    static const ComponentClass<WetGround> registered;

    float mRain = 0;
    float mWetness = 0;                                             // 0..1
};
}
