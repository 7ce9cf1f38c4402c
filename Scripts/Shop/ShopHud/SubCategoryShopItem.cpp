/*
 * Builds the entry of one subcategory: a background, an icon and the texts of its description.
 * Init does all the work and has to run first, since the size and the lock that the getters return
 * are set there. The lock is decided once and doesn't follow a later change of environment.
 */
#include "Scripts/Shop/ShopHud/SubCategoryShopItem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Shop/ShopHud/ItemDescription.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>

const ComponentClass<SubCategoryShopItem> SubCategoryShopItem::registered =
    ComponentClass<SubCategoryShopItem>("SubCategoryShopItem").Base<HighlightableCategory>();

void SubCategoryShopItem::Init(const ItemSelectionInputHandler& strip, ShopItem::ShopItemCategory shownCategory, float size)
{
    const ShopItemHolder& items = *ShopItemHolder::GetInstance();
    category = shownCategory;
    const Environments home = items.GetCategoryEnvironment(category);
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    // A category without a home environment is open, and so is any other while there is no manager
    // to ask; otherwise home and current environment must match.
    mLocked = home != Environments::kUndefined && environments && home != environments->CurrentEnvironment();

    Sprite* background = GlobalGameObjects::ShopHud()->subcategoryBackground;
    mSize = background->size();
    // The longer side becomes size: a background of 4 x 2 and a size of 3 give the scale 3 / 4 =
    // 0.75, so 3 x 1.5 is shown. mSize keeps the unscaled 4 x 2.
    transform()->setLocalScale(Vector3::one() * (size / std::max(mSize.x, mSize.y)));
    ShopHudItem::CreatePicture("subcategoryBackground", background, strip.material, object(), {});
    SpriteRenderer* icon = ShopHudItem::CreatePicture(
        "_iconSprite", items.GetCategoryIcon(category), mLocked ? strip.materialGrayscaled : strip.material, object(), { 0, 0, -0.0001f });
    if (mLocked)
        icon->setColor(Color::white().WithAlpha(0));
    object()->SetLayer(LayerID::UI, true);

    auto* description = object()->Add<ItemDescription>();
    // Read back after SetLayer, so that the description gets the UI layer.
    description->layer = object()->layer();
    description->headline = items.GetCategoryHeadline(category);
    description->description = items.GetCategoryContent(category);
}
