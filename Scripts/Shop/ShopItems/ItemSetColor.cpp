/*
 * Paints a target in the colour of the item. What has a ColorTarget is recoloured directly, while
 * a sheep is sent into StateChangeColor with the new colour. CanBeUsedOn and UseItem both ask for
 * the ColorTarget first, so they agree on the kind of target.
 */
#include "Scripts/Shop/ShopItems/ItemSetColor.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Animation/CustomColor.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateChangeColor.h"
#include "Scripts/World/ColorZones/ColorTarget.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

#include <algorithm>

const ComponentClass<ItemSetColor> ItemSetColor::registered = ComponentClass<ItemSetColor>("ItemSetColor")
    .Base<ShopItemSheep>()
    .Field("color", &ItemSetColor::color);

// Worked out here and not at construction, when color still has its default.
void ItemSetColor::FieldsSet() { overlayColor = CustomColor::GetColor(color); }

int ItemSetColor::GetHighlightBitMask() const { return ShopItemSheep::GetHighlightBitMask() | HighlightProperties::HIGHLIGHT_COLOR; }

bool ItemSetColor::CanBeUsedOn(const InputHandler& target) const
{
    // Decided here alone, since the base check would refuse whatever has no SheepInputHandler.
    if (const auto* thing = target.Get<ColorTarget>())
        return thing->targetColor() != color;
    const auto* look = target.Get<BaseAnimationController>();
    return look && look->GetWoolColor() != CustomColor::GetColor(color) && ShopItemSheep::CanBeUsedOn(target);
}

void ItemSetColor::UseItem(InputHandler& target)
{
    if (auto* thing = target.Get<ColorTarget>())
        return thing->ChangeColor(itemIdentifier, color);
    target.Get<SheepStateMachine>()->Force<StateChangeColor>([&](StateChangeColor& state) { state.targetColor = color; });
    target.Get<ItemEffectController>()->PlayItemEffect(IsGrownSheep(target) ? "item_brush_man" : "item_brush_baby", { 0, 0, -0.05f },
        CustomColor::GetColor(color), { "fx7_sprite" });
    PlaySound(target, "ShopItemPaintbrush");
}

// Counts the wool before the base class pays, because the stock may be smaller afterwards.
int ItemSetColor::PayForItem()
{
    int wool = 0;
    // No more counts than the player has: a price of 50 with 30 in stock adds 30.
    for (const CurrencyPrices& price : itemPrice)
        if (price.resource == Resource::Wool)
            wool += std::min(price.amount, GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Wool));
    AchievementManager::AddProgress(Achievements::PAINTING_BY_NUMBERS, wool);
    return ShopItemSheep::PayForItem();
}
