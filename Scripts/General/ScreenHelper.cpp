/*
 * Keeps the screen's width, heights and corners, measured in world units through the interface
 * camera, so that the getters only pick a stored value. Recalculate fills these statics by
 * converting pixel positions with the camera. A frame hook calls it when the window's pixel size
 * has changed and raises the layout event afterwards, so that listeners already read the new
 * values. Before the first measurement the width and heights are 0.
 */
#include "Scripts/General/ScreenHelper.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenSizeController.h"

#include <utility>

float ScreenHelper::mScreenWorldWidth = 0;
float ScreenHelper::mScreenWorldHeightWithoutAds = 0;
float ScreenHelper::mScreenWorldHeightWithAds = 0;
Vector3 ScreenHelper::mLowerLeftScreenCornerOuter;
Vector3 ScreenHelper::mLowerLeftScreenCornerInner;
Vector3 ScreenHelper::mUpperRightScreenCornerOuter;
Vector3 ScreenHelper::mUpperRightScreenCornerInner;
Vector3 ScreenHelper::mUpperRightScreenCornerOuterWithoutAds;
Vector3 ScreenHelper::mUpperRightScreenCornerInnerWithoutAds;

// The player may change the window at any time. Whatever keeps to an edge or fills the screen follows at once.
static const FrameHook following(Engine::Part::kDevices, 900, [] {
    // Starts at 0 x 0, so the first run with a real window counts as a change too.
    static std::pair<int, int> sSize;
    const std::pair size(Screen::Width(), Screen::Height());
    if (std::exchange(sSize, size) == size)
        return;
    ScreenHelper::Recalculate();
    Config::OnLayoutChanged.Raise();
});

void ScreenHelper::Initialize() { Recalculate(); }

void ScreenHelper::Recalculate()
{
    Camera* camera = GlobalGameObjects::UICamera();
    const ScreenSizeController* controller = camera ? camera->Get<ScreenSizeController>() : nullptr;
    // What was measured before stays in place on this way out.
    if (!controller)
        return;                                 // a scene without an interface, or one that is just being put together

    const float width = static_cast<float>(Screen::Width());
    const float height = static_cast<float>(Screen::Height());
    const float belowBanner = height - Config::GetAdHeight(false);
    const auto at = [&](float x, float y) { return camera->ScreenToWorld({ x, y, 0 }); };

    // The difference of two points, so the camera's own position cancels out. Width and heights
    // hold for the size the camera has right now, unlike the corners below.
    mScreenWorldWidth = at(width, 0).x - at(0, 0).x;
    mScreenWorldHeightWithoutAds = at(0, height - Config::GetAdHeight(true)).y - at(0, 0).y;
    mScreenWorldHeightWithAds = at(0, belowBanner).y - at(0, 0).y;

    // Both sets of corners are needed whichever layout is active. The camera therefore takes on
    // each layout's size in turn while its corners are measured, and gets its own size back at the
    // end.
    const float size = camera->size();
    camera->setSize(controller->GetTargetOrthographicSize(true));
    mLowerLeftScreenCornerOuter = at(0, 0);
    mUpperRightScreenCornerOuter = at(width, belowBanner);
    mUpperRightScreenCornerOuterWithoutAds = at(width, height);
    camera->setSize(controller->GetTargetOrthographicSize(false));
    mLowerLeftScreenCornerInner = at(0, 0);
    mUpperRightScreenCornerInner = at(width, belowBanner);
    mUpperRightScreenCornerInnerWithoutAds = at(width, height);
    camera->setSize(size);
}

// When there are ads but the banner is hidden, this is true with the check and false without it: a
// caller who doesn't check keeps the banner's room free.
bool ScreenHelper::IgnoresAds(bool checkAdVisibility) { return !Config::HasAds() || (checkAdVisibility && !Config::GetAdVisibility()); }

float ScreenHelper::GetScreenWorldHeight(bool checkAdVisibility)
{
    return IgnoresAds(checkAdVisibility) ? mScreenWorldHeightWithoutAds : mScreenWorldHeightWithAds;
}

Vector3 ScreenHelper::GetScreenLowerLeftCorner(bool useInnerScreenBounds)
{
    return useInnerScreenBounds ? mLowerLeftScreenCornerInner : mLowerLeftScreenCornerOuter;
}

Vector3 ScreenHelper::GetScreenUpperRightCorner(bool useInnerScreenBounds, bool checkAdVisibility)
{
    if (IgnoresAds(checkAdVisibility))
        return GetScreenUpperRightCornerWithoutAds(useInnerScreenBounds);
    return useInnerScreenBounds ? mUpperRightScreenCornerInner : mUpperRightScreenCornerOuter;
}

void ScreenHelper::GetUpperRightScreenCorner(Vector3& innerBounds, Vector3& outerBounds)
{
    innerBounds = GetScreenUpperRightCorner(true, true);
    outerBounds = GetScreenUpperRightCorner(false, true);
}

Vector3 ScreenHelper::GetScreenUpperRightCornerWithoutAds(bool useInnerScreenBounds)
{
    return useInnerScreenBounds ? mUpperRightScreenCornerInnerWithoutAds : mUpperRightScreenCornerOuterWithoutAds;
}
