// ShootingStars.h
// Lets a shooting star cross the sky now and then, in every night without a storm.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class ShootingStars : public Behaviour
{
protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<ShootingStars> registered;
    static bool IsClearNight();

    Ref<SceneObject> star;                                  // set in the scene
    float minDelay = 8;                                     // seconds
    float maxDelay = 30;
    Vector3 skyFrom;                                        // where they begin, seen from above the middle of the view
    Vector3 skyTo;

    float mUntilNext = 0;
};
