// SheepPartHead.h
// Marks the head. Its first child is the pivot that turns with every clip.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Maths/Vector.h"


class SheepPartHead : public Component
{
public:
    bool GetTouchAreaHit(Vector3 worldPos) const;       // in the box around the head's collider

private:
    static const ComponentClass<SheepPartHead> registered;
};
