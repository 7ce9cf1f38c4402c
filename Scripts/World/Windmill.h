// Windmill.h
// Sails that turn with the wind at once; RotateByWind takes its time.
#pragma once

#include "Engine/Core/Behaviour.h"

namespace Cloud
{
class CloudMaster;
}

class Windmill : public Behaviour
{
protected:
    void Update() override;

private:
    static const ComponentClass<Windmill> registered;

    Ref<Cloud::CloudMaster> mCloudMaster;               // whose wind; none: the pasture's. Set in the scene, like the next one
    float speed = 1;                                    // degrees per second for each unit of wind
};
