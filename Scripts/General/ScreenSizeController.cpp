/*
 * Keeps a camera's viewport and size in step with the banner and the layout. The three Config
 * events all end in CheckForResize, which sets the viewport, the shared banner camera and the
 * orthographic size, and then lets ScreenHelper measure again.
 */
#include "Scripts/General/ScreenSizeController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Constant.h"
#include "Scripts/General/ScreenHelper.h"

const ComponentClass<ScreenSizeController> ScreenSizeController::registered = ComponentClass<ScreenSizeController>("ScreenSizeController")
    .Field("tvLayoutBorder", &ScreenSizeController::tvLayoutBorder);

Ref<Camera> ScreenSizeController::mBannerCamera;

static constexpr float kThinnestBand = 0.001f;

void ScreenSizeController::Created()
{
    Config::OnAdsDisabled.Add(this, &ScreenSizeController::OnAdsDisabled);
    Config::OnAdsEnabled.Add(this, &ScreenSizeController::OnAdsEnabled);
    Config::OnLayoutChanged.Add(this, &ScreenSizeController::OnLayoutChanged);
    mCamera = Get<Camera>();
    // Begins with the full height; room for a banner is made only by a later ads or layout event.
    CheckForResize(true);
}

void ScreenSizeController::Destroyed()
{
    Config::OnAdsDisabled.Remove(this, &ScreenSizeController::OnAdsDisabled);
    Config::OnAdsEnabled.Remove(this, &ScreenSizeController::OnAdsEnabled);
    Config::OnLayoutChanged.Remove(this, &ScreenSizeController::OnLayoutChanged);
}

// A border of 0.1 gives 1.1 in the television layout and 1 otherwise.
float ScreenSizeController::GetTargetOrthographicSize(bool tvLayout) const { return tvLayout ? 1 + tvLayoutBorder : 1; }

void ScreenSizeController::CheckForResize(bool hide)
{
    if (!mCamera)
        return;
    const float free = hide ? 1 : Config::GetAvailableScreenHeight(true);
    // With 0.9 of the height free, another camera gets 0.9 and the band 0.1. The interface camera
    // stays at 1, so once it is there it skips the branch below and leaves the band alone.
    const float viewportHeight = object()->tag() == "UI_Camera" ? 1 : free;      // the interface keeps the whole screen
    if (mCamera->viewport().height != viewportHeight)
    {
        mCamera->setViewport({ 0, 0, 1, viewportHeight });
        UpdateBannerCamera(1 - free);
    }
    mCamera->setSize(GetTargetOrthographicSize(Config::IsTvLayout()));
    // Comes after setSize, because ScreenHelper takes its width and heights at the camera's
    // current size.
    ScreenHelper::Recalculate();
}

void ScreenSizeController::UpdateBannerCamera(float bannerHeight)
{
    // Rounding in 1 - free may leave a tiny rest instead of 0, which must not become a band.
    if (bannerHeight < kThinnestBand)
    {
        if (mBannerCamera)
            Destroy(mBannerCamera->object());
        mBannerCamera = nullptr;
        return;
    }
    if (!mBannerCamera)
    {
        mBannerCamera = SceneObject::Create("BannerCamera")->Add<Camera>();
        mBannerCamera->setBackground(Camera::Background::kColor);
        mBannerCamera->setBackgroundColor(Constant::Color::black);
        // No layer is drawn, only the black background.
        mBannerCamera->setMask(0);
        mBannerCamera->setDepth(2);
    }
    // Viewports count from the bottom: a band of 0.1 starts at 0.9 and reaches the upper edge.
    mBannerCamera->setViewport({ 0, 1 - bannerHeight, 1, bannerHeight });
}
