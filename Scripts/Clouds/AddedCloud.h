// AddedCloud.h
// A place for a puff at the side of a cloud.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Clouds/SizeCategory.h"

class SceneObject;

namespace Cloud
{
struct AddedCloud
{
    Ref<SceneObject> cloud;                                 // none: the place is free
    SizeCategory cloudSize = SizeCategory::kNone;           // small or medium
    Vector3 anchorPoint;                                    // where it belongs, in the cloud's space
    float movementModifier = 0;                             // how fast it catches up
};
}
