// AnimationController.h
// Marks an object as animated.
#pragma once

#include "Engine/Core/Component.h"

class AnimationController : public Component
{
private:
    static const ComponentClass<AnimationController> registered;
};
