// ThunderTargetCollider.h
// Sits beside a collider whose lightning target is on another object.
#pragma once

#include "Engine/Core/Component.h"
#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class ThunderTargetCollider : public Component
{
public:
    Ref<ThunderTarget> target;                                  // set in the template

private:
    static const ComponentClass<ThunderTargetCollider> registered;
};
