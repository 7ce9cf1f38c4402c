/*
 * Turns a needle and its shadow towards a point on the ground, seen from the prop's root.
 */
#include "Scripts/Adventures/Compass.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"

#include <cmath>
#include <numbers>

const ComponentClass<Compass> Compass::registered = ComponentClass<Compass>("Compass")
    .Field("needle", &Compass::needle)
    .Field("needleShadow", &Compass::needleShadow)
    .Field("root", &Compass::root);

void Compass::UpdateAngle(Vector2 targetPosition)
{
    const Vector3 from = root->localPosition();
    // The needle is drawn pointing left, hence the 180: a target straight to the right gives 0 +
    // 180 and turns it round. The target's y is compared with the root's z.
    const float angle = std::atan2(targetPosition.y - from.z, targetPosition.x - from.x) * 180 / std::numbers::pi_v<float> + 180;
    for (Transform* part : { needle.get(), needleShadow.get() })
        if (part)
            part->setLocalEulerAngles({ 0, 0, angle });
}
