/*
 * Helps a finger hit things smaller than its tip: a collider's box is projected to the screen and
 * its distance from the finger measured in pixels.
 */
#include "Scripts/Interact/Fingertip.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"

#include <algorithm>
#include <cmath>

// SIZE is in millimetres, 25.4 to the inch: at 254 dpi each one is 10 pixels.
float Fingertip::Pixels() { return SIZE / 25.4f * ScreenData::dpi(); }

std::pair<Vector2, Vector2> Fingertip::BoxOf(const Collider& collider)
{
    const Camera* camera = collider.object()->layer() == LayerID::UI ? GlobalGameObjects::UICamera() : Camera::Game();
    // The empty box makes DistanceTo return none.
    if (!camera)
        return {};
    const Bounds bounds = collider.bounds();
    return { camera->WorldToScreen({ bounds.min().x, bounds.min().y, bounds.center.z }), camera->WorldToScreen({ bounds.max().x, bounds.max().y, bounds.center.z }) };
}

std::optional<float> Fingertip::DistanceTo(const Collider& collider, Vector2 finger)
{
    const auto [from, to] = BoxOf(collider);
    const Vector2 half = (to - from) / 2;
    const float tip = Pixels() / 2;
    // A box at least as large as the tip both ways gets no distance.
    if (half.x <= 0 || half.y <= 0 || std::min(half.x, half.y) >= tip)
        return {};
    const Vector2 away = finger - (from + to) / 2;
    const Vector2 distance = { std::abs(away.x), std::abs(away.y) };
    if (distance.x > std::max(half.x, tip) || distance.y > std::max(half.y, tip))
        return {};
    // With tip 20 and a half width of 10, a finger 15 beside the centre is 5 away.
    return Vector2(std::max(distance.x - half.x, 0.f), std::max(distance.y - half.y, 0.f)).magnitude();
}
