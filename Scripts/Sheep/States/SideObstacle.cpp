#include "Scripts/Sheep/States/SideObstacle.h"

#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Collider.h"

static constexpr float kStep = 0.25f;                           // lower things don't stop a sheep

std::optional<float> SideObstacle::FindStop(const Collider& obstacle, Vector3 center, float width, float speed)
{
    const float side = Sign(speed);
    Hit hit;
    if (!obstacle.Ray({ center + Vector3(side * width / 4, kStep), Vector3::right() * side }, width, hit))
        return {};
    if ((hit.point.x - center.x) * side >= width / 2)
        return {};
    return hit.point.x - side * width / 2;
}
