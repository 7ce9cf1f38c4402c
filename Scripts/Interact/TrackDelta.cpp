/*
 * Turns a movement in pixels into one in screen heights and one in world units, and adds such
 * movements part by part.
 */
#include "Scripts/Interact/TrackDelta.h"

#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/GlobalGameObjects.h"

TrackDelta::TrackDelta(Vector2 screenDelta, float timeDelta, bool isUI) : deltaTime(timeDelta)
{
    static constexpr float kDepth = 10;
    const Vector3 middle(static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2, kDepth);
    // On a screen 1000 pixels high, 100 pixels become 0.1, sideways too, since both axes are
    // divided by the height.
    relativeDelta = Vector3(screenDelta.x, screenDelta.y) / static_cast<float>(Screen::Height());
    // Without a camera, worldDelta keeps its default.
    if (const Camera* camera = isUI ? GlobalGameObjects::UICamera() : Camera::Game())
        worldDelta = camera->ScreenToWorld(middle + Vector3(screenDelta.x, screenDelta.y)) - camera->ScreenToWorld(middle);
}

TrackDelta TrackDelta::operator+(const TrackDelta& other) const
{
    TrackDelta sum = *this;
    sum.relativeDelta += other.relativeDelta;
    sum.deltaTime += other.deltaTime;
    sum.worldDelta += other.worldDelta;
    return sum;
}
