// PlaceablePropInputHandler.h
// Placement: one prop follows the finger, the mouse or the pad over the pasture until the player accepts the spot,
// cancels, or throws it away. It is either new from the shop, and bought when it is accepted, or the player's
// already, and moved.
//
// It sits on the prop as long as that lasts. Meanwhile the prop's own input and behaviour rest, and nothing else in
// the world can be touched.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceableObjectInputHandler.h"
#include "Scripts/Menu/Popups/PopupHolds.h"
#include "Scripts/ObjectPool/ObjectPool.h"

#include <functional>
#include <memory>

class Collider;
class Consumable;
class InputCollider;
class PlaceableObjectData;
class PlacementDisplay;
class Renderer;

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
    PlaceablePropInputHandler();
    ~PlaceablePropInputHandler() override;

    static SceneObject* currentlyPlaced();              // none: nothing is being placed
    static PlaceablePropInputHandler* Current();        // the handler on it

    // Accepting and cancelling are told first: the handler still holds its input then and may give it away.
    Event<InputHandler*> OnAcceptButtonClicked;
    Event<> OnCancelButtonClicked;                      // afterwards a new prop returns to the pool, an old one to its place
    Event<> OnDustBinButtonClicked;                     // it's over, and whoever listens removes the prop

    void ShowProp();                                    // until the next frame also where it doesn't fit
    void SaveOffset() { mGetOffset = true; }            // the next press keeps its distance to the prop
    bool IsFromShop() const { return mItem != nullptr; }
    bool MakesRoom(const Collider& other) const;        // sheep walk on, and plants and puddles below it go when it is accepted
    bool HasDustBinButton() const { return mHasDustBin; }
    bool HasRandomizeButton() const { return mHasRandomizer; }
    bool HasShopButton() const { return !mHasDustBin && !mHasRandomizer; }

    // ---- the buttons
    void OnAcceptClicked();
    void OnCancelClicked();
    void OnDustBinClicked();
    void OnRandomizeClicked();

    void InputBegin() override { mScrollCamera = true; }
    void InputEnd() override;
    void InputUpdate(Vector2 screenPosition, std::optional<Vector2> movement = {}) override;
    Vector3 GetTargetPosition(Vector2 screenPosition) override;

    bool AllowResourceShopToBeOpened() override { return true; }
    bool AllowScreenshot() override { return false; }
    Vector3 GetPositionForDecayBar() override;
    Camera* GetCameraForCursorHighlights() override;
    void OnBackButtonPressed() override { OnCancelClicked(); }
    int GetBackButtonPriority() const override { return 4; }
    void OnDeactivated() override;

protected:
    void MouseBegin(int btnId) override;
    void MouseUpdate(int btnId, Vector2 movement) override;
    void TouchBegin(int fingerId) override;
    void TouchUpdate(int fingerId, Vector2 movement, const Touch& touch) override;
    void GamePadBegin(int index) override;
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;
    void AfterUpdate() override;
    void Destroyed() override;

private:
    static const ComponentClass<PlaceablePropInputHandler> registered;
    static Ref<PlaceablePropInputHandler> current;

    // ---- beginning and end
    void Begin(const ShopItem& shown, bool addDustBinButton);
    void AddButtons(bool addDustBinButton);
    void RestOwnBehaviour();
    void WakeOwnBehaviour();
    void OnStateChanged(StateHandler::State previous, StateHandler::State state);
    bool CheckAndUpdateValidInput();                    // one button a frame
    void OnSuccess();
    void Cancel();
    void PutBack();
    void FinishDrag();
    void ReportMove() const;
    void ReturnToPool();
    void ResetGamepadCursor();

    // ---- PlaceablePropInputHandlerSpot.cpp: whether it can stand there
    void MoveTo(Vector3 target);
    void DuckGrass();                                   // the tufts below it
    void UpdateSpot();
    bool CheckCollisions();                             // whether it looks as if it fitted
    void Darken(Consumable& consumable, bool dark);
    void ReleaseConsumables();
    void MoveConsumablesAway();
    void StayClearOfShop();

    Ref<PlaceableObjectData> mObjectData;
    std::unique_ptr<PlacementDisplay> mDisplay;
    PopupHolds mHolds;
    Vector3 mStartPosition;
    bool mIsOver = false;
    bool mHasDustBin = false;
    bool mHasRandomizer = false;
    int mLastFrameWithButtonPress = -1;
    EventToken mStateListener = 0;

    // What rests meanwhile.
    std::vector<Ref<Behaviour>> components;
    std::vector<std::pair<Ref<InputCollider>, Ref<InputHandler>>> mInputColliders;
    std::vector<std::pair<Ref<Renderer>, int>> mSortingOrders;

    // The press.
    bool mGetOffset = false;
    Vector2 mInputOffset;                               // from the prop to the finger
    Vector2 mInputStart;
    bool mScrollCamera = false;
    bool mRightTriggerWasPressed = false;
    Vector2 mLastScreenPosition;                        // of the prop

    std::vector<Ref<Consumable>> mConsumablesInRange;   // below it: darker, and moved aside when it is accepted
};
