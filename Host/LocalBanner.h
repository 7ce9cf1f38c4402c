// LocalBanner.h
// A bar across the top of the window, where another game would show an advert.
#pragma once

#include "Engine/Core/Ref.h"
#include "Host/AdService.h"

class SceneObject;

class LocalBanner : public AdService
{
public:
    bool create(const std::string&, const std::string&, const BackendData&) override { return true; }
    void dispose(const std::string& module) override;
    void requestAd(const std::string& module) override;
    void setAdVisibility(const std::string& module, bool visible) override;
    int getAdWidth(const std::string& module) override;
    int getAdHeight(const std::string& module) override;

private:
    void Show();

    bool mHasAd = false;
    bool mVisible = true;
    Ref<SceneObject> mBanner;
};
