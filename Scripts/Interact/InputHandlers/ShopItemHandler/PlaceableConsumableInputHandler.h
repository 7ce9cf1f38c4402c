// PlaceableConsumableInputHandler.h
// The picture of an item that the player drags over the screen and drops on whoever is to have it.
#pragma once

#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceableObjectInputHandler.h"

#include <functional>

class PlaceableConsumableInputHandler : public PlaceableObjectInputHandler
{
public:
    using OnConsumableUsed = std::function<void()>;

    // None for an item that isn't used on somebody.
    static PlaceableConsumableInputHandler* CreateObject(ShopItem* item, std::optional<Vector2> screenPosition = {});

    OnConsumableUsed onConsumableUsed;                  // it was dropped on somebody
    OnConsumableUsed onConsumableAborted;               // or on nobody

    void InputBegin() override;
    void InputEnd() override;
    void InputUpdate(Vector2 screenPosition, std::optional<Vector2> movement = {}) override;
    Vector3 GetTargetPosition(Vector2 screenPosition) override;

private:
    static const ComponentClass<PlaceableConsumableInputHandler> registered;

    static InputHandler* TargetAt(Vector2 screenPosition);
};
