// PlanTarget.h
// Something in the pasture that a sheep can be sent to.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class PlanTarget : public Behaviour
{
public:
    // The state of a sheep that arrived: it eats, drinks, plays, or at least looks at it.
    virtual ClassInfo GetDefaultAction(bool isBaby) const;
    // How far from it the sheep stands: to the side, and in depth.
    virtual Vector2 GetOffset(bool isBaby) const;

private:
    static const ComponentClass<PlanTarget> registered;

    ClassInfo defaultState;                             // set in the template; none: what fits it
};
