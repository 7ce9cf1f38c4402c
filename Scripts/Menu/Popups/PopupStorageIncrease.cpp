/*
 * Opens a storage shop grid next to a thing on the pasture and keeps it there. Create refuses a
 * thing that is already gone, then sizes the grid to half the screen, scales it and places it.
 * From Start on, a routine moves the dialog with the thing frame by frame and closes it once the
 * thing is collected, parked or gone.
 */
#include "Scripts/Menu/Popups/PopupStorageIncrease.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Shop/ResourceShop/UpgradeStorageSpaceLayout.h"

#include <algorithm>

const ComponentClass<PopupStorageIncrease> PopupStorageIncrease::registered =
    ComponentClass<PopupStorageIncrease>("PopupStorageIncrease").Base<PopupShopGrid>();
static const PopupClass<PopupStorageIncrease> dialog(&PopupStorageIncrease::Create);

// The null test comes first, so that the other two don't touch a thing that no longer exists.
static bool IsThere(const ResourceInputHandler* thing) { return thing && !thing->isCollected() && !thing->object()->isParked(); }

// Half the screen less two gaps: a screen 2 wide with a gap of 0.1 leaves 0.8.
static float WidthBesideThing() { return Popup::GetScreenWorldWidth() / 2 - 2 * UpgradeStorageSpaceLayout::GAP; }

Popup* PopupStorageIncrease::Create(const PopupQueue::PopupStorageIncreaseParameters& parameters)
{
    // Tested before the scene object is created, so a refusal leaves nothing behind to remove.
    if (!IsThere(parameters.resourceInputHandler))
        return nullptr;
    auto* popup = SceneObject::Create("PopupStorageIncreaseParent")->Add<PopupStorageIncrease>();
    popup->mThing = parameters.resourceInputHandler;
    const Vector2 room = RoomBesideCounters();
    popup->mGrid = As<UpgradeStorageSpaceLayout>(popup->CreateGrid("StorageIncreasePopup", parameters.resourceType, { std::min(room.x, WidthBesideThing()), room.y }));
    // It comes unasked: who goes on pressing A on sheep and things buys nothing.
    popup->defaultInputHandler = popup->object()->FindNamed("Back-Button")->Get<InputHandler>();
    popup->transform()->setLocalScale(Vector3::one() * Config::GetAvailableScreenHeight(true));
    popup->transform()->setPosition(popup->mGrid->GetLockedPosition(*popup->mThing));
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_INCREASE_STORAGE_POPUP);
    return popup;
}

void PopupStorageIncrease::FollowScreen() { mGrid->FitInto({ WidthBesideThing(), GetScreenWorldHeight() }); }

void PopupStorageIncrease::Start()
{
    PopupShopGrid::Start();
    StartRoutine(LockToTransform());
}

// The loop ends when the thing is gone, which may be while the dialog can't take input yet. The
// second loop waits that out, and only then is the dialog closed.
Routine PopupStorageIncrease::LockToTransform()
{
    for (; IsThere(mThing); co_await NextFrame())
        if (CanProcessInputs())                         // while it grows its size can't be told
            mRoot->transform()->setPosition(mGrid->GetLockedPosition(*mThing));
    while (!CanProcessInputs())
        co_await NextFrame();
    ClosePopup();
}
