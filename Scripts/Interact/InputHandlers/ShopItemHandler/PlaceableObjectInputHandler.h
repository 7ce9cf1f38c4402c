// PlaceableObjectInputHandler.h
// The base of what the player moves over the pasture for an item of the shop: it follows the finger, the mouse or
// the pad.
#pragma once

#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include <optional>

class ShopItem;

class PlaceableObjectInputHandler : public InputHandler
{
public:
    virtual void Init(ShopItem* item);
    virtual void InputBegin() = 0;
    virtual void InputEnd() = 0;
    virtual void InputUpdate(Vector2 screenPosition, std::optional<Vector2> movement = {}) = 0;     // the movement: of a pad only
    virtual Vector3 GetTargetPosition(Vector2 screenPosition) = 0;          // in the world

    void PlaceAtPastureFront();
    void PlaceInPastureCenter();

    float GetInputValue(Vector2) override { return 1; }
    bool WantsToClaim() override { return !HasUserInput(); }

protected:
    void MouseBegin(int) override { InputBegin(); }
    void MouseUpdate(int btnId, Vector2 movement) override;
    void MouseEnded(int) override { InputEnd(); }
    void TouchBegin(int) override { InputBegin(); }
    void TouchUpdate(int fingerId, Vector2 movement, const Touch& touch) override;
    void TouchEnded(int, const Touch&) override { InputEnd(); }
    void GamePadBegin(int) override { InputBegin(); }
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

    Vector2 ScreenPosition() const;                     // where it is, through the game's camera

    bool mCanBeUsed = false;                            // here
    Ref<ShopItem> mItem;                                // that is being bought; none: it's the player's already

private:
    static const ComponentClass<PlaceableObjectInputHandler> registered;

    void PlaceAtDepth(float z);
};
