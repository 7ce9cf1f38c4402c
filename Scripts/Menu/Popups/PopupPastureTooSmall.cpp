/*
 * Shows the pasture offer beside a thing in the world and follows it. Create fills the dialog with
 * the inherited rows and puts it in place; from Start on a routine moves it each frame. Once the
 * thing is gone, the dialog closes by itself.
 */
#include "Scripts/Menu/Popups/PopupPastureTooSmall.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/Popups/PopupClass.h"

const ComponentClass<PopupPastureTooSmall> PopupPastureTooSmall::registered =
    ComponentClass<PopupPastureTooSmall>("PopupPastureTooSmall").Base<PopupIncreasePasture>();
static const PopupClass<PopupPastureTooSmall> dialog(&PopupPastureTooSmall::Create);

Popup* PopupPastureTooSmall::Create(const PopupQueue::PopupPastureTooSmallParameters& parameters)
{
    auto* popup = NewDialog<PopupPastureTooSmall>();
    popup->mFollowed = parameters.FollowedTransform;
    popup->Fill(parameters);
    // Must follow Fill, which sets the scale that PlaceBeside reads and would put the dialog back
    // in the middle.
    popup->transform()->setPosition(popup->PlaceBeside());
    return popup;
}

void PopupPastureTooSmall::Start()
{
    PopupIncreasePasture::Start();
    StartRoutine(FollowTransform());
}

// A parked object still exists, but counts as gone.
bool PopupPastureTooSmall::IsThere() const { return mFollowed && !mFollowed->isParked(); }

Vector3 PopupPastureTooSmall::PlaceBeside() const
{
    constexpr float kDepth = -3.5f;
    const CameraController* view = GlobalGameObjects::CameraController();
    // Without a thing or a camera the dialog stays where it is.
    if (!IsThere() || !view)
        return transform()->position();
    const Camera& screen = *GlobalGameObjects::UICamera();
    const Vector3 low = screen.ViewportToWorld({ 0, 0, 0 });
    const Vector3 high = screen.ViewportToWorld({ 1, 1, 0 });
    // From the world to the screen with the game's camera, and back into the world of the UI
    // camera, where the dialog lives.
    const Vector3 thing = screen.ScreenToWorld(view->Get<Camera>()->WorldToScreen(mFollowed->transform()->position()));
    const Vector2 half = DEFAULT_SIZE / 2 * transform()->localScale().y;
    // A thing in the left half gets the dialog on its right, and the other way round.
    const float side = thing.x < (low.x + high.x) / 2 ? 1 : -1;
    const float x = thing.x + side * (DEFAULT_SIZE.x / 2 + 0.1f);
    // Kept half a dialog from the edges: with a half width of 1 and a screen from -1.6 to 1.6, x
    // stays within -0.6 and 0.6.
    return { Clamp(x, low.x + half.x, high.x - half.x), Clamp(thing.y, low.y + half.y, high.y - half.y), kDepth };
}

Routine PopupPastureTooSmall::FollowTransform()
{
    // Asked anew each frame, before the thing's position is read.
    for (; IsThere(); co_await NextFrame())
        mRoot->transform()->setPosition(PlaceBeside());
    while (!CanProcessInputs())                         // it is still opening
        co_await NextFrame();
    ClosePopup();
}
