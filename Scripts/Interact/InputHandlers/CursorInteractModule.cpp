/*
 * Keeps a shop item beside the pad's cursor and uses it on what the cursor has highlighted. Create
 * builds the icon with this component on it, but the caller still has to hand the module to
 * CursorInputHandler::SetInteractModule, which later destroys it and runs abortCallback.
 */
#include "Scripts/Interact/InputHandlers/CursorInteractModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Shop/ShopHud/ItemNotUsed.h"
#include "Scripts/Shop/ShopItem.h"

#include <algorithm>

const ComponentClass<CursorInteractModule> CursorInteractModule::registered = ComponentClass<CursorInteractModule>("CursorInteractModule");

SceneObject* CursorInteractModule::CreateIcon(const ShopItem& item)
{
    constexpr float kSize = 0.2f;
    SceneObject* icon = item.SupplyIcon(LayerID::UI);
    icon->SetParent(GlobalGameObjects::UICamera()->object());
    // The longer side becomes 0.2: a sprite of 0.5 x 0.4 is scaled by 0.4 and measures 0.2 x 0.16.
    if (item.icon)
        icon->transform()->setLocalScale(Vector3::one() * (kSize / std::max(item.icon->size().x, item.icon->size().y)));
    return icon;
}

CursorInteractModule* CursorInteractModule::Create(ShopItem& item, CursorInputHandler& cursor, std::function<void()> abort)
{
    auto* module = CreateIcon(item)->Add<CursorInteractModule>();
    module->mShopItem = &item;
    module->mCursorInputHandler = &cursor;
    module->abortCallback = std::move(abort);
    // Places the icon at once, so it isn't seen elsewhere before its first update.
    module->AfterUpdate();
    return module;
}

int CursorInteractModule::GetHighlightBitmask() const { return mShopItem ? mShopItem->GetHighlightBitMask() : 0; }

// Beside the cursor, so that what lies under it is seen.
void CursorInteractModule::AfterUpdate()
{
    static constexpr Vector3 kBeside{ 0.15f, 0.15f };
    if (const Camera* camera = GlobalGameObjects::UICamera(); camera && mCursorInputHandler)
        transform()->setPosition(camera->ScreenToWorld({ mCursorInputHandler->GetScreenPosition(), 0 }) + kBeside);
}

void CursorInteractModule::OnTriggered()
{
    const ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
    InputHandler* target = highlights ? highlights->GetHighlightedObject(mCursorInputHandler) : nullptr;
    if (!target)
    {
        // A second icon shows the refusal. The module keeps the item, so the player can try again
        // elsewhere.
        SceneObject* refused = CreateIcon(*mShopItem);
        refused->transform()->setPosition(transform()->position() - Vector3::forward());
        refused->Add<ItemNotUsed>();
        return;
    }
    mShopItem->ActivateItem(target, false);
    // Has to stay last, since it destroys the object this module sits on. The abort callback
    // therefore runs after a successful use, too.
    mCursorInputHandler->SetInteractModule(nullptr);
}
