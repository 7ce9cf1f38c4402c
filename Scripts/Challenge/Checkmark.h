// Checkmark.h
// Pops up where something was done that a challenge or a tutorial asked for. It lies on the interface, over that
// point of the pasture. Ask the CheckmarkController for one.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class Animator;

class Checkmark : public Behaviour
{
public:
    static constexpr Vector3 OFFSET_SHEEP{ 0, 1, 0 };           // from a sheep, or something of its size
    static constexpr Vector3 OFFSET_PLANT{ 0, 0.5f, 0 };

    void ShowCheckmark(Vector3 position);
    static Vector3 GetTargetPosition(Vector3 position);

protected:
    void Created() override;

private:
    static const ComponentClass<Checkmark> registered;
    Routine FollowPosition(Vector3 position);

    Ref<Animator> mAnimator;
    RoutineHandle mFollowing;
};
