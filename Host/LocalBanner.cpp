/*
 * Stands in for a banner advert with a bar made from a prefab: request, dispose and visibility
 * calls each set one of two flags, and Show() then brings the single bar in line with both.
 */
#include "Host/LocalBanner.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Screen.h"
#include "Host/Advert.h"
#include "Host/NativeLibrary.h"

static LocalBanner sBanner;
static const PhoneService::Provider<AdService> provider(sBanner);

static constexpr char kNetworkError[] = "1";

int LocalBanner::getAdWidth(const std::string&) { return Screen::Width(); }
int LocalBanner::getAdHeight(const std::string&) { return Screen::Height() / 12; }         // "Prefabs/Banner" covers as much

void LocalBanner::requestAd(const std::string& module)
{
    NativeLibrary::After(Advert::LoadingSeconds(), [this, module] {
        if (!Advert::AreThereAny())
            return Answer(module, kFailed, { kNetworkError });
        mHasAd = true;
        Show();
        Answer(module, kReceived);
    });
}

void LocalBanner::setAdVisibility(const std::string&, bool visible)
{
    mVisible = visible;
    Show();
}

void LocalBanner::dispose(const std::string&)
{
    mHasAd = false;
    Show();
}

void LocalBanner::Show()
{
    // The bar is made once, when it is first wanted, and from then on only switched on and off.
    // dispose() just hides it, so a later request shows the same one again.
    if (mHasAd && mVisible && !mBanner)
    {
        SceneObject* banner = Assets::Resource<SceneObject>("Prefabs/Banner");
        mBanner = banner ? Copy(banner) : nullptr;
        if (mBanner)
            mBanner->KeepAcrossScenes();
    }
    if (mBanner)
        mBanner->setActive(mHasAd && mVisible);
}
