/*
 * Watches whether the shop has a selected item and, when that changes, enters or leaves the list
 * of those who ask for a highlight. While it is entered, GetHighlightProperties() answers with the
 * item's mask and the screen position of the sheep nearest to the middle. A press that isn't the
 * pad's ends the selection through UseSelectedItem(), after the open strip has been given the
 * inputs. The selection itself lives in the shop and is read afresh through Selected().
 */
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/SelectedShopItemHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItem.h"

#include <limits>
#include <utility>

const ComponentClass<SelectedShopItemHandler> SelectedShopItemHandler::registered =
    ComponentClass<SelectedShopItemHandler>("SelectedShopItemHandler").Base<IInputModule>().Interface<IHighlightRequester>();

void SelectedShopItemHandler::Init() { setPriority(kPrioritySelectedShopItemHandler); }

static const ShopItem* Selected()
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    return shop && shop->mSelectedShopHudItem ? shop->mSelectedShopHudItem->GetShopItem() : nullptr;
}

void SelectedShopItemHandler::Update()
{
    ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
    const bool isSelected = Selected() != nullptr;
    // The order matters: without the highlight handler mIsLooking isn't touched, so the change is
    // still noticed once there is one.
    if (!highlights || std::exchange(mIsLooking, isSelected) == isSelected)
        return;
    isSelected ? highlights->AddHighlightRequester(this) : highlights->RemoveHighlightRequester(this);
}

// The sheep in the middle of the view, or what lies there.
HighlightProperties SelectedShopItemHandler::GetHighlightProperties()
{
    const ShopItem* item = Selected();
    const Vector2 middle(static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2);
    Vector2 nearest = middle;
    float best = std::numeric_limits<float>::infinity();
    const Camera* camera = Camera::Game();
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
    {
        // Without a camera each sheep counts as being in the middle. Without sheep the middle
        // itself stays the answer.
        const Vector2 place = camera ? Vector2(camera->WorldToScreen(sheep->transform()->position())) : middle;
        if (const float distance = (place - middle).sqrMagnitude(); distance < best)
        {
            best = distance;
            nearest = place;
        }
    }
    return { object(), item ? item->GetHighlightBitMask() : 0, nearest, true };
}

// The strip takes the press over, as if the item had been dragged here.
bool SelectedShopItemHandler::UseSelectedItem()
{
    ShopHud* shop = GlobalGameObjects::ShopHud();
    if (!shop || !shop->mSelectedShopHudItem)
        return false;
    // With the shop closed there is no strip to hand over to, and the press merely drops the
    // selection.
    if (ItemSelectionInputHandler* strip = shop->shopVisible ? shop->GetCurrentItemSelectionInputHandler() : nullptr)
    {
        Get<InputHandler>()->GiveInputsToHandler(*strip);
        if (auto* longPress = strip->Get<LongPressable>())
            longPress->EnableLongpress(false);
    }
    shop->SetSelectedShopItem(nullptr);
    // False in every case, even when the inputs were handed over.
    return false;
}
