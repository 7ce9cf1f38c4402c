/*
 * Shows the offer next to an object in the game world and keeps all resources on display
 * meanwhile. Start asks the display to show them and Destroyed releases them, so the two belong
 * together and neither may be dropped alone.
 */
#include "Scripts/Shop/ResourceShop/UpgradeStorageSpaceLayout.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

const ComponentClass<UpgradeStorageSpaceLayout> UpgradeStorageSpaceLayout::registered =
    ComponentClass<UpgradeStorageSpaceLayout>("UpgradeStorageSpaceLayout").Base<FlexGridLayout>();

std::string UpgradeStorageSpaceLayout::GetTitle() const { return kzutil::Language::Get("T_MESSAGE_RESOURCE_STORAGE_FULL"); }

void UpgradeStorageSpaceLayout::Start()
{
    GlobalGameObjects::ResourceDisplay()->ShowAllResources(true);
}

void UpgradeStorageSpaceLayout::Destroyed()
{
    // The display may already be gone when this layout is destroyed, for instance while everything
    // is being torn down.
    if (ResourceDisplay* display = GlobalGameObjects::ResourceDisplay())
        display->ReleaseAllResources();
}

Vector3 UpgradeStorageSpaceLayout::GetLockedPosition(const ResourceInputHandler& resourceInputHandler) const
{
    constexpr float kDepth = -2.5f;
    const Camera& world = *Camera::Game();
    const Vector3 onScreen = world.WorldToScreen(resourceInputHandler.transform()->position());
    // The thing is seen by the game's camera, the popup by the UI camera. The way from one to the
    // other leads over the screen position.
    const Vector3 thing = GlobalGameObjects::UICamera()->ScreenToWorld(onScreen);
    const Vector2 half = GetSize() / 2;
    const float side = onScreen.x < static_cast<float>(Screen::Width()) / 2 ? 1 : -1;
    const Vector3 low = ScreenHelper::GetScreenLowerLeftCorner(true);
    const Vector3 high = ScreenHelper::GetScreenUpperRightCorner(true, true);
    // With the thing at x = -3 and a popup 2 wide, the centre goes to -3 + 1 + 0.1 = -1.9, so the
    // popup's edge is GAP away from the thing's centre. Near the screen's edges the clamp wins
    // over that distance.
    return { Clamp(thing.x + side * (half.x + GAP), low.x + half.x, high.x - half.x - GAP), Clamp(thing.y, low.y + half.y, high.y - half.y - GAP), kDepth };
}
