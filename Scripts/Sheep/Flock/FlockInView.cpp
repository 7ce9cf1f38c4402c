/*
 * Moves the camera to keep a lone sheep in sight. Welcome places the view once, near the first
 * sheep, as long as the feeding lesson isn't finished. Touched remembers a sheep, and Follow
 * scrolls only for that one, in state Game and with no second sheep in the flock.
 */
#include "Scripts/Sheep/Flock/FlockInView.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class TutorialFeedSheep;

static Ref<SceneObject> sTouched;

void FlockInView::Welcome()
{
    constexpr float kNearMiddle = 3;            // so far to each side it's well seen
    CameraController* controller = GlobalGameObjects::CameraController();
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    if (!controller || !flock || flock->mSheeps.empty() || TutorialSystem::IsTutorialFinished<TutorialFeedSheep>())
        return;
    const float sheep = flock->mSheeps.front()->transform()->position().x;
    const ObjectBounds bounds = controller->GetBounds();
    Vector3 view = controller->GetGamePosition();
    // The inner clamp brings the view within 3 of the sheep; the outer one comes last, so the
    // camera's bounds win. With the sheep at 10 and the view at 0 it goes to 7, or to 5 if maxX is
    // 5.
    view.x = Clamp(Clamp(view.x, sheep - kNearMiddle, sheep + kNearMiddle), bounds.minX, bounds.maxX);
    controller->SetCameraPosition(view);
}

void FlockInView::Touched(SceneObject& sheep) { sTouched = &sheep; }

static bool IsInView(const Camera& camera, Vector3 place)
{
    const Vector3 point = camera.WorldToScreen(place);
    // Only the sides count: a sheep above or below the picture is still taken as in view.
    return point.x > 0 && point.x < static_cast<float>(Screen::Width());
}

void FlockInView::Follow(const SceneObject& sheep)
{
    constexpr float kSpeed = 1;
    const Camera* camera = Camera::Game();
    CameraController* controller = GlobalGameObjects::CameraController();
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    const StateHandler* states = GlobalGameObjects::StateHandler();
    if (sTouched != &sheep || !camera || !controller || !flock || !states || states->GetState() != StateHandler::State::Game)
        return;
    const Vector3 place = sheep.transform()->position();
    if (flock->mSheeps.size() > 1 || IsInView(*camera, place))
        return;
    // The target is the middle of the screen's width, at the height where the sheep already
    // appears.
    controller->ScrollToPoint(place, { static_cast<float>(Screen::Width()) / 2, camera->WorldToScreen(place).y }, kSpeed);
}
