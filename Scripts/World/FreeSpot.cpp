/*
 * Looks for room on the pasture by drawing one random spot, clamping it to the world's bounds,
 * putting it on the ground and testing it for obstacles. Try makes a single attempt, so a caller
 * that needs a spot has to repeat it.
 */
#include "Scripts/World/FreeSpot.h"

#include "Engine/Core/Random.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>

std::optional<Vector3> FreeSpot::Try(Vector3 center, float radius, const std::function<bool(const Collider&)>& makesRoom)
{
    const Vector3 direction = Vector3(Random::Value() - 0.5f, 0, Random::Value() - 0.5f).normalized();
    Vector3 spot = GlobalGameObjects::WorldConstraints()->ClampToBounds(center + radius * Random::Value() * direction);
    spot.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(spot);
    return IsFree(spot, 0.5f, makesRoom) ? std::optional(spot) : std::nullopt;
}

bool FreeSpot::IsFree(Vector3 spot, float radius, const std::function<bool(const Collider&)>& makesRoom)
{
    static const uint32_t obstacles = Layers::Mask({ "CollideWithSheep", "Items", "CollisionObject3D" });
    // Without makesRoom, one obstacle is enough to refuse the spot; with it, all obstacles must
    // agree.
    return std::ranges::all_of(Physics::Sphere(spot, radius, obstacles), [&](const Collider* one) { return makesRoom && makesRoom(*one); });
}
