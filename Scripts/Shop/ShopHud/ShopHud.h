// ShopHud.h
// The shop's panel at the edge of the screen. There is none to show yet: it stays closed.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"

class ShopGamePadInputHandler;
class ShopHudItem;
class Sprite;

class ShopHud : public Behaviour
{
public:
    bool shopVisible = false;                   // the panel is open
    Event<> shopOpenStateChangedCallback;
    bool mShopIsMoving = false;                 // and slides in or out
    Ref<ShopGamePadInputHandler> mShopGamePadInputHandler;
    Ref<ShopHudItem> mSelectedShopHudItem;

    bool IsShopOnScreen() const { return false; }
    float GetCurrentWidth() const { return 0; }         // in pixels, of what is open
    void MoveShopIntoScreen(bool) {}
    void OpenShop() {}
    void CloseShop() {}
    void SetSelectedShopItem(ShopHudItem* tile);        // the next tap in the world uses it
    template <class T> void ShowTutorial() {}           // on the shop's chest
    void ResetItemSelection() {}                // another environment has other items
    void OnUnlockedEnvironmentSeen() {}         // nothing new to show on the chest

    // ---- set in the scene
    Ref<Sprite> categoryBackgroundBig;
    Ref<Sprite> priceTagBackgroundBoxSmall;
    Ref<Sprite> priceTagBackgroundBoxSmallForeground;
    Ref<Sprite> priceTagBackgroundBoxBig;
    Ref<Sprite> priceTagBackgroundBoxBigForegroundUpper;
    Ref<Sprite> priceTagBackgroundBoxBigForegroundLower;

private:
    static const ComponentClass<ShopHud> registered;
};
