// PopupQueue.h
// Every dialog is asked for here: whoever wants one fills its parameters, and the queue shows one after the
// other. There are no dialogs yet: requests are dropped.
#pragma once

#include "Engine/Maths/Vector.h"
#include "Scripts/Shop/ShopItem.h"

#include <functional>
#include <memory>
#include <string>

// Those that the rest of the game asks for.
class PopupEnvironmentSelection;
class PopupGems;
class PopupMissingResources;
class PopupOKText;
class PopupResourceShop;
class PopupStorageIncrease;
class ResourceInputHandler;
class Sprite;

class PopupQueue
{
public:
    // What a dialog does to the counters and panels around it.
    enum class Visibility
    {
        kShow = 0,
        kOpen = 1,
        kHide = 2,
        kKeepState = 3,
    };

    enum class PopupPriorities
    {
        kLow = -1,
        kDefault = 0,
        kHigh = 1,
    };

    struct PopupParameters
    {
        virtual ~PopupParameters() = default;

        std::function<void()> Callback;                 // it was closed
        bool AddBackgroundPlane = false;
        Visibility ShopVisibility = Visibility::kKeepState;
        Visibility ResourceDisplayVisibility = Visibility::kKeepState;
        Visibility FlockSizeVisibility = Visibility::kHide;
        Visibility XpBarVisibility = Visibility::kKeepState;
        bool ShouldPause = true;
        PopupPriorities PopupPriority = PopupPriorities::kDefault;
    };
    struct PopupOKTextParameters : PopupParameters
    {
        std::string Title;
        std::string Text;
        std::function<void()> CallbackConfirm;
        float TextBoxHeight = 0.3f;
        Vector2 size = { 1.8f, 1 };
    };
    struct PopupEnvironmentSelectionParameters : PopupParameters
    {
        Ref<Sprite> CategoryIcon;
        Ref<Sprite> BackButton;
        Ref<Sprite> ButtonBackground;
    };
    struct PopupResourceShopParameters : PopupParameters
    {
        ::Resource Resource = ::Resource::Gem;          // whose page it shows
    };
    struct PopupStorageIncreaseParameters : PopupParameters
    {
        ::Resource resourceType = ::Resource::Gem;
        Ref<ResourceInputHandler> resourceInputHandler; // that found no room
    };
    struct PopupGemsParameters : PopupParameters
    {
        std::function<void()> CallbackCancel;
        std::function<void()> CallbackSuccess;
    };
    struct PopupMissingResourcesParameters : PopupParameters
    {
        std::string Title;
        std::string Text;
        std::function<void()> CallbackConfirm;
        std::function<void()> CallbackCancel;
        std::vector<ShopItem::CurrencyPrices> Prices;
        std::vector<ShopItem::CurrencyPrices> MissingResources;
    };

    static bool PopupAlreadyInQueue(const PopupParameters&) { return false; }       // one of that kind
    template <class T> static void CreatePopup(std::shared_ptr<PopupParameters>) {}
};
