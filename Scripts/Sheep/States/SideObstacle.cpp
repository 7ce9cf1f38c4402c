/*
 * Finds out with a sideways ray whether the leading edge of a moving sheep has entered an
 * obstacle, and where the sheep must stand so that this edge just touches it. SetBack gathers the
 * obstacles near a sheep and applies the first stop that FindStop yields.
 */
#include "Scripts/Sheep/States/SideObstacle.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Sheep/SheepMover.h"

static constexpr float kStep = 0.25f;                           // lower things don't stop a sheep

std::optional<float> SideObstacle::FindStop(const Collider& obstacle, Vector3 center, float width, float speed)
{
    const float side = Sign(speed);
    Hit hit;
    // Starts a quarter of the width ahead of the centre, on the side the sheep moves to.
    if (!obstacle.Ray({ center + Vector3(side * width / 4, kStep), Vector3::right() * side }, width, hit))
        return {};
    // Multiplying by side makes the distance positive in both directions. With width 2, centre 0
    // and movement to the right, a hit at 0.8 is nearer than 1, so the stop is 0.8 - 1 = -0.2; a
    // hit at 1.3 is out of reach.
    if ((hit.point.x - center.x) * side >= width / 2)
        return {};
    return hit.point.x - side * width / 2;
}

bool SideObstacle::SetBack(SheepMover& sheep, float speed)
{
    auto* handler = sheep.Get<InputHandler>();
    const Vector3 position = sheep.transform()->position();
    const Vector3 size = handler->colliderSize();
    const Vector3 center = position + Vector3(handler->averageColliderCenter().x, 0, size.z / 2);
    for (const Collider* obstacle : Physics::Sphere(position, size.x, Layers::MaskOf(LayerID::CollisionObject3D)))
        if (const auto stop = FindStop(*obstacle, center, size.x, speed))
        {
            sheep.Place({ *stop, position.y, position.z });
            return true;
        }
    return false;
}
