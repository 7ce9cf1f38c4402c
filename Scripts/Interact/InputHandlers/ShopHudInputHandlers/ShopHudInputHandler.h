// ShopHudInputHandler.h
// What the strips and the tabs of the shop have in common: a finger, the mouse or the pad, which presses what it has
// framed, is one pointer to them, and holding a thing tells what it is.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/ILongPressFilter.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"

class HighlightableShopObject;
class ItemDescription;
class ShopHud;

class ShopHudInputHandler : public ModularInputHandler, public ILongPressFilter
{
public:
    float GetInputValue(Vector2) override { return 1; }
    bool WantsToClaim() override;
    bool IsValidLongpressLocation(Vector2 screenPosition) override { return DescriptionAt(screenPosition) != nullptr; }
    void ReleaseTouchInput(int fingerId) override;
    void ReleaseMouseInput(int mouseBtn) override;
    void ReleaseControllerInput(int number) override;

protected:
    void InitInput();                                   // the object has its LongPressable already

    virtual HighlightableShopObject* ObjectAt(Vector2 screenPosition) const = 0;
    virtual void InputBegin(Vector2 position) = 0;
    virtual void InputUpdate(Vector2) {}
    virtual void InputEnded(Vector2 position) = 0;
    virtual void LetGo();                               // the press is over, perhaps because somebody took it away
    void Raise(HighlightableShopObject* thing);         // until then it is larger

    void TouchBegin(int fingerId) override;
    void TouchUpdate(int fingerId, Vector2 movement, const Touch& touch) override;
    void TouchEnded(int fingerId, const Touch& touch) override;
    void MouseBegin(int mouseBtn) override;
    void MouseUpdate(int btnId, Vector2 movement) override;
    void MouseEnded(int mouseBtn) override;
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

    Ref<ShopHud> mShopHud;

private:
    static const ComponentClass<ShopHudInputHandler> registered;

    ItemDescription* DescriptionAt(Vector2 screenPosition) const;
    void Longpressed(Vector2 position);
    void LongpressGone();

    Ref<HighlightableShopObject> mRaised;
    Ref<ItemDescription> mLongPressedItem;
};
