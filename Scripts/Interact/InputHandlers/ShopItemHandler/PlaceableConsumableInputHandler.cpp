/*
 * Shows the icon of a consumable as a sprite on the UI layer, moves it with the pointer and looks
 * under it for a target when it is let go. CreateObject builds it, InputUpdate places it and
 * InputEnd settles it: with a target the item is activated, without one the drag counts as
 * aborted. Either way the object is destroyed, so one instance serves one drag.
 */
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceableConsumableInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Shop/ShopItem.h"

const ComponentClass<PlaceableConsumableInputHandler> PlaceableConsumableInputHandler::registered =
    ComponentClass<PlaceableConsumableInputHandler>("PlaceableConsumableInputHandler").Base<PlaceableObjectInputHandler>();

PlaceableConsumableInputHandler* PlaceableConsumableInputHandler::CreateObject(ShopItem* item, std::optional<Vector2> screenPosition)
{
    if (!item || item->itemType != ShopItem::ShopItemType::kTypeConsumableItem)
        return nullptr;
    SceneObject* object = SceneObject::Create("Consumable");
    object->setLayer(LayerID::UI);
    object->Add<SpriteRenderer>()->setSprite(item->icon);
    object->Add<BoxCollider>();
    auto* handler = object->Add<PlaceableConsumableInputHandler>();
    handler->Init(item);
    // Without a position the picture stays where it was created until the first InputUpdate.
    if (screenPosition)
        handler->InputUpdate(*screenPosition);
    return handler;
}

Vector3 PlaceableConsumableInputHandler::GetTargetPosition(Vector2 screenPosition)
{
    constexpr float depth = 0.5f;
    const Camera* interface = GlobalGameObjects::UICamera();
    // Without a UI camera this is the present position, so InputUpdate leaves the picture where it
    // is.
    return interface ? interface->ScreenToWorld({ screenPosition, depth }) : transform()->position();
}

void PlaceableConsumableInputHandler::InputBegin() { transform()->setLocalScale(Vector3::one() * 0.3f); }

void PlaceableConsumableInputHandler::InputUpdate(Vector2 screenPosition, std::optional<Vector2>)
{
    transform()->setPosition(GetTargetPosition(screenPosition));
}

void PlaceableConsumableInputHandler::InputEnd()
{
    const Camera* interface = GlobalGameObjects::UICamera();
    // The picture lives in the space of the UI camera, the targets in that of the game camera. The
    // screen position is what links the two.
    InputHandler* target = interface ? TargetAt(interface->WorldToScreen(transform()->position())) : nullptr;
    if (target)
        mItem->ActivateItem(target, false);
    // Told after the item was activated and before the object goes. Either callback may be unset.
    if (const OnConsumableUsed& tell = target ? onConsumableUsed : onConsumableAborted)
        tell();
    Destroy(object());
}

// Of several the one that would take a press there.
InputHandler* PlaceableConsumableInputHandler::TargetAt(Vector2 screenPosition)
{
    static const uint32_t mask = Layers::Mask({ "CollideWithSheep", "Items" });
    const Camera* game = Camera::Game();
    InputHandler* best = nullptr;
    // Starting at 0 with a strict comparison leaves out handlers that don't want the press, and
    // keeps the first of equals: of 0, 2, 5 and 5 the first 5 wins.
    float bestValue = 0;
    for (const Hit& hit : game ? Physics::RayAll(game->ScreenRay(screenPosition), 100, mask) : std::vector<Hit>())
        if (auto* handler = hit.collider->Get<InputHandler>())
            if (const float value = handler->GetPrioritizedInputValue(screenPosition); value > bestValue)
            {
                best = handler;
                bestValue = value;
            }
    return best;
}
