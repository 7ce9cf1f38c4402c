// PlaceablePropInputHandler.h
// Placement: one prop follows the finger, the mouse or the pad over the pasture until the player accepts the spot,
// cancels, or throws it away. It is either new from the shop, and bought when it is accepted, or the player's
// already, and moved.
//
// It sits on the prop as long as that lasts. Meanwhile nothing else in the world can be touched.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceableObjectInputHandler.h"
#include "Scripts/ObjectPool/ObjectPool.h"

#include <functional>

class PlaceablePropInputHandler : public PlaceableObjectInputHandler, public IBackButtonReceiver
{
public:
    using AcceptButtonClicked = std::function<void(InputHandler* sender)>;
    using CancelButtonClicked = std::function<void()>;
    using DustBinButtonClicked = std::function<void()>;

    // Starts it, with a new object of the pool or with that one. None when it can't be placed. With an item the
    // object is for sale; without a screen position it begins where its template says.
    static PlaceablePropInputHandler* CreateObject(ObjectPool::ObjectType objectType, int variation, AcceptButtonClicked confirmCallback,
        CancelButtonClicked cancelCallback, DustBinButtonClicked dustBinCallback, ShopItem* item, bool addDustBinButton,
        std::optional<Vector2> screenPosition = {});
    static PlaceablePropInputHandler* CreateObject(SceneObject* go, AcceptButtonClicked confirmCallback, CancelButtonClicked cancelCallback,
        DustBinButtonClicked dustBinCallback, ShopItem* item, bool addDustBinButton, std::optional<Vector2> screenPosition = {});

    static SceneObject* currentlyPlaced();              // none: nothing is being placed
    static PlaceablePropInputHandler* Current();        // the handler on it

    // All three come when placement is over.
    Event<InputHandler*> OnAcceptButtonClicked;
    Event<> OnCancelButtonClicked;                      // a new prop is back in the pool, an old one at its place
    Event<> OnDustBinButtonClicked;                     // whoever listens removes it

    void SaveOffset() { mGetOffset = true; }            // the next press keeps its distance to the prop
    bool IsFromShop() const { return mItem != nullptr; }

    void InputBegin() override {}
    void InputEnd() override {}
    void InputUpdate(Vector2, std::optional<Vector2> = {}) override {}
    Vector3 GetTargetPosition(Vector2) override { return transform()->position(); }

    void OnBackButtonPressed() override {}
    int GetBackButtonPriority() const override { return 4; }

private:
    static const ComponentClass<PlaceablePropInputHandler> registered;

    bool mGetOffset = false;
};
