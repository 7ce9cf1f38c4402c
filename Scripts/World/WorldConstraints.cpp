/*
 * Answers where a point lies relative to the pasture and how high the clouds are above it. The
 * cloud height is a straight line through the heights at the pasture's front and back, worked out
 * anew from the fields at each call.
 */
#include "Scripts/World/WorldConstraints.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<WorldConstraints> WorldConstraints::registered = ComponentClass<WorldConstraints>("WorldConstraints")
    .Field("worldMin", &WorldConstraints::worldMin)
    .Field("worldMax", &WorldConstraints::worldMax)
    .Field("groundMin", &WorldConstraints::groundMin)
    .Field("groundMax", &WorldConstraints::groundMax)
    .Field("cloudFrontHeight", &WorldConstraints::cloudFrontHeight)
    .Field("cloudBackHeight", &WorldConstraints::cloudBackHeight);

Vector3 WorldConstraints::ClampToBounds(Vector3 position) const
{
    return { Clamp(position.x, worldMin.x, worldMax.x), position.y, Clamp(position.z, worldMin.y, worldMax.y) };
}

// A point that ClampToBounds has moved to the border doesn't count as inside.
bool WorldConstraints::IsInWorldBounds(Vector3 position) const
{
    return position.x > worldMin.x && position.x < worldMax.x && position.z > worldMin.y && position.z < worldMax.y;
}

// The pasture needs some depth, or this divides by zero. With heights 2 and 6 over depths 0 to 10
// it is 0.4, and at depth 5 the clouds are at 4.
float WorldConstraints::GetCloudLayerGradient() const { return (cloudBackHeight - cloudFrontHeight) / (worldMax.y - worldMin.y); }
float WorldConstraints::GetCloudLayerBase() const { return cloudFrontHeight - worldMin.y * GetCloudLayerGradient(); }
float WorldConstraints::GetCloudLayerHeight(float z) const { return GetCloudLayerGradient() * z + GetCloudLayerBase(); }
