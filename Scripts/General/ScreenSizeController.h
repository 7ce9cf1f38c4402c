// ScreenSizeController.h
// Fits its camera to the screen: below the banner, and a little wider in the television layout.
#pragma once

#include "Engine/Core/Behaviour.h"

class Camera;

class ScreenSizeController : public Behaviour
{
public:
    float tvLayoutBorder = 0;                           // what the television layout adds to the camera's size

    void OnAdsDisabled() { CheckForResize(true); }
    void OnAdsEnabled() { CheckForResize(false); }
    void OnLayoutChanged() { CheckForResize(false); }

    void CheckForResize(bool hide);                     // hide: as if there were no banner
    void UpdateBannerCamera(float bannerHeight);        // the black band behind the banner, as a part of the screen's height
    float GetTargetOrthographicSize(bool tvLayout) const;

protected:
    void Created() override;
    void Destroyed() override;

private:
    static const ComponentClass<ScreenSizeController> registered;
    static Ref<Camera> mBannerCamera;                   // one for all controllers

    Ref<Camera> mCamera;
};
