/*
 * Turns fingers, the mouse and the pad's A button into InputBegin, InputUpdate and InputEnded
 * calls with a screen position, which the derived handlers answer. Touch and mouse events do the
 * shop's work first and then go on to ModularInputHandler. A release goes the other way round: the
 * base lets go first, then LetGo lowers whatever Raise made bounce up. Long presses run beside
 * this through the callbacks of LongPressable, and mLongPressedItem carries the description from
 * their start to their end.
 */
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopHudInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Shop/ShopHud/HighlightableShopObject.h"
#include "Scripts/Shop/ShopHud/ItemDescription.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"

const ComponentClass<ShopHudInputHandler> ShopHudInputHandler::registered =
    ComponentClass<ShopHudInputHandler>("ShopHudInputHandler").Base<ModularInputHandler>().Interface<ILongPressFilter>();

void ShopHudInputHandler::InitInput()
{
    SetPriority(PRIORITY_HUD_SHOP);
    mShopHud = GlobalGameObjects::ShopHud();
    // The component has to be there by now: one that is added later gets no callbacks from here,
    // and holding a thing would then tell nothing.
    if (auto* longPress = Get<LongPressable>())
    {
        longPress->callbackSuccess.Add(this, &ShopHudInputHandler::Longpressed);
        longPress->callbackInputEnd.Add(this, &ShopHudInputHandler::LongpressGone);
    }
}

// The panel slides away under a quick finger: what is closed takes no press.
bool ShopHudInputHandler::WantsToClaim() { return !TimeScaleHandler::IsPaused() && mShopHud && mShopHud->shopVisible; }

// ---------------------------------------------------------------- One pointer

void ShopHudInputHandler::TouchBegin(int fingerId)
{
    mShopHud->mShopGamePadInputHandler->RemoveAllHighlights();
    // A finger that can't be found gets no InputBegin, though the base still hears of it. So an
    // InputEnded may come without a begin before it.
    if (Touch touch; Helper::GetTouchByFingerId(fingerId, touch))
        InputBegin(touch.position);
    ModularInputHandler::TouchBegin(fingerId);
}

void ShopHudInputHandler::TouchUpdate(int fingerId, Vector2 movement, const Touch& touch)
{
    InputUpdate(touch.position);
    ModularInputHandler::TouchUpdate(fingerId, movement, touch);
}

void ShopHudInputHandler::TouchEnded(int fingerId, const Touch& touch)
{
    InputEnded(touch.position);
    ModularInputHandler::TouchEnded(fingerId, touch);
}

void ShopHudInputHandler::MouseBegin(int mouseBtn)
{
    mShopHud->mShopGamePadInputHandler->RemoveAllHighlights();
    InputBegin(Input::MousePosition());
    ModularInputHandler::MouseBegin(mouseBtn);
}

void ShopHudInputHandler::MouseUpdate(int btnId, Vector2 movement)
{
    InputUpdate(Input::MousePosition());
    ModularInputHandler::MouseUpdate(btnId, movement);
}

void ShopHudInputHandler::MouseEnded(int mouseBtn)
{
    InputEnded(Input::MousePosition());
    ModularInputHandler::MouseEnded(mouseBtn);
}

// The pad comes for one press. Whoever has taken it by then keeps it.
void ShopHudInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    ShopGamePadInputHandler& shopPad = *mShopHud->mShopGamePadInputHandler;
    // The pad has no pointer of its own, so the place of the highlighted object stands in for one.
    // Button A gives a begin and an end, but no InputUpdate between them.
    if (gamePad.GetButtonDown(GamePadButton::kButtonA))
        InputBegin(shopPad.GetHighlightedScreenPosition());
    else if (gamePad.GetButtonUp(GamePadButton::kButtonA))
    {
        InputEnded(shopPad.GetHighlightedScreenPosition());
        if (HasUserInput())
            GiveInputsToHandler(shopPad);
    }
    ModularInputHandler::GamePadUpdate(gamePad, movement);
}

void ShopHudInputHandler::ReleaseTouchInput(int fingerId)
{
    ModularInputHandler::ReleaseTouchInput(fingerId);
    LetGo();
}

void ShopHudInputHandler::ReleaseMouseInput(int mouseBtn)
{
    ModularInputHandler::ReleaseMouseInput(mouseBtn);
    LetGo();
}

void ShopHudInputHandler::ReleaseControllerInput(int number)
{
    ModularInputHandler::ReleaseControllerInput(number);
    LetGo();
}

// Only one object is remembered. Raising a second one without LetGo before it would leave the
// first one large.
void ShopHudInputHandler::Raise(HighlightableShopObject* thing)
{
    mRaised = thing;
    if (thing)
        thing->BounceUp();
}

// It clears mRaised, so a second call does nothing. An override has to call this one too, or what
// was raised stays up.
void ShopHudInputHandler::LetGo()
{
    if (mRaised)
        mRaised->BounceDown();
    mRaised = nullptr;
}

// ---------------------------------------------------------------- A long press

ItemDescription* ShopHudInputHandler::DescriptionAt(Vector2 screenPosition) const
{
    // Null when nothing lies there or when the thing has no description. IsValidLongpressLocation
    // asks the same question, so the filter and the long press agree on what can be held.
    const HighlightableShopObject* thing = ObjectAt(screenPosition);
    return thing ? thing->Get<ItemDescription>() : nullptr;
}

void ShopHudInputHandler::Longpressed(Vector2 position)
{
    // Kept because the end of the press brings no position with which to look it up again.
    mLongPressedItem = DescriptionAt(position);
    if (mLongPressedItem)
        mLongPressedItem->OnLongPress();
}

void ShopHudInputHandler::LongpressGone()
{
    if (mLongPressedItem)
        mLongPressedItem->OnLongPressEnded();
    mLongPressedItem = nullptr;
}
