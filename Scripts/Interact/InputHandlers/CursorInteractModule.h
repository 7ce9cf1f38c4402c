// CursorInteractModule.h
// An item of the shop that rides on the pad's cursor until it is used on what the cursor frames, or dropped.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <functional>

class CursorInputHandler;
class SceneObject;
class ShopItem;

class CursorInteractModule : public Behaviour
{
public:
    // The callback runs when it leaves the cursor, however that comes.
    static CursorInteractModule* Create(ShopItem& item, CursorInputHandler& cursor, std::function<void()> abort);

    static SceneObject* CreateIcon(const ShopItem& item);       // as large as it is in the hand

    void OnTriggered();                                 // the player pressed A
    int GetHighlightBitmask() const;                    // what it can be used on
    std::function<void()> abortCallback;

protected:
    void AfterUpdate() override;

private:
    static const ComponentClass<CursorInteractModule> registered;

    Ref<ShopItem> mShopItem;
    Ref<CursorInputHandler> mCursorInputHandler;
};
