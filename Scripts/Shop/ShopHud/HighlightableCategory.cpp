/*
 * Keeps the count badge on a category. UpdateUnlockDisplay only stores the number and marks it as
 * changed; the next Update writes it into the label and fits that to the badge, or removes the
 * badge when nothing is left. The badge is made on demand, by default only for categories without
 * a parent.
 */
#include "Scripts/Shop/ShopHud/HighlightableCategory.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"

const ComponentClass<HighlightableCategory> HighlightableCategory::registered =
    ComponentClass<HighlightableCategory>("HighlightableCategory").Base<HighlightableShopObject>();

bool HighlightableCategory::IsAllowedToDisplayUnlock() const
{
    return ShopItemCategoryRelations::GetParentCategoryFor(category) == ShopItem::ShopItemCategory::kNone;
}

void HighlightableCategory::UpdateUnlockDisplay(int amountOfUnlocks)
{
    // Happens for an amount of 0 too; Update then takes the new badge away again.
    if (!mUnlockDisplay && IsAllowedToDisplayUnlock())
        CreateUnlockDisplay();
    mAmount = amountOfUnlocks;
    mIsDirty = true;
}

void HighlightableCategory::RemoveUnlockDisplay()
{
    if (mUnlockDisplay)
        Destroy(mUnlockDisplay);
    mUnlockDisplay = nullptr;
}

// In the upper right corner.
void HighlightableCategory::CreateUnlockDisplay()
{
    const ShopHud& shop = *GlobalGameObjects::ShopHud();
    const Vector3 size = GetAbsoluteSize();
    mUnlockDisplay = SceneObject::Create("newUnlocks");
    mUnlockDisplay->SetParent(object(), Keep::Local);
    mUnlockDisplay->transform()->setLocalPosition({ 0.35f * size.x, 0.35f * size.y, -0.11f });
    mUnlockDisplay->Add<SpriteRenderer>()->setSprite(shop.unlockedIndicatorCategory);

    SceneObject* label = SceneObject::Create("newItemLabel");
    label->SetParent(mUnlockDisplay, Keep::Local);
    label->transform()->setLocalPosition({ 0, 0, -0.1f });
    mUnseenText = Helper::CreateText(*label, shop.materialChestUnlockedItems, "");
    mUnlockDisplay->SetLayer(LayerID::UI, true);
}

void HighlightableCategory::Update()
{
    HighlightableShopObject::Update();
    // Without a badge the change stays marked and is applied once there is one.
    if (!mIsDirty || !mUnlockDisplay || !mUnseenText)
        return;
    mIsDirty = false;
    if (mAmount <= 0)
        return RemoveUnlockDisplay();
    mUnseenText->setText(std::to_string(mAmount));
    mUnseenText->setWordWrap(false);
    // Measured only after the new text is set. A badge of 0.5 by 0.5 and a text of 1 by 0.5 give
    // 0.6 * min(0.5, 1) = 0.3, so the text fills 60 percent of the tighter side.
    const Vector3 text = mUnseenText->meshBounds().size();
    const Vector2 badge = mUnlockDisplay->Get<SpriteRenderer>()->sprite()->size();
    mUnseenText->transform()->setLocalScale(Vector3::one() * (0.6f * std::min(badge.x / text.x, badge.y / text.y)));
}
