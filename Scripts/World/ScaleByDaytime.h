// ScaleByDaytime.h
// Things that are larger or smaller by night: the light of a lamp.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

#include <vector>

class ScaleByDaytime : public Behaviour
{
protected:
    void Enabled() override { UpdateScale(); }
    void Update() override;

private:
    static const ComponentClass<ScaleByDaytime> registered;

    void UpdateScale();

    Vector3 scaleDay = Vector3::one();                      // set in the scene, all three
    Vector3 scaleNight = Vector3::one();
    std::vector<Ref<Transform>> transforms;
    float mLastDayTimeValue = 0;
};
