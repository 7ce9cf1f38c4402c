/*
 * Raises a grown sheep's love value and keeps it idle while the effect and the sound play.
 */
#include "Scripts/Shop/ShopItems/ItemPerfume.h"

#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateIdleForSeconds.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

const ComponentClass<ItemPerfume> ItemPerfume::registered = ComponentClass<ItemPerfume>("ItemPerfume")
    .Base<ShopItemSheep>()
    .Field("loveValue", &ItemPerfume::loveValue);

int ItemPerfume::GetHighlightBitMask() const { return HighlightProperties::HIGHLIGHT_SHEEP_ADULT; }
// IsGrownSheep also refuses a target without FlockSheep, which UseItem needs. The highlight mask
// leaves lambs out to match.
bool ItemPerfume::CanBeUsedOn(const InputHandler& target) const { return ShopItemSheep::CanBeUsedOn(target) && IsGrownSheep(target); }

void ItemPerfume::UseItem(InputHandler& sheep)
{
    sheep.Get<FlockSheep>()->love += loveValue;
    // The state gets its duration of 5.5 and is closed to other states, so that none of them cuts
    // the idling short.
    sheep.Get<SheepStateMachine>()->Force<StateIdleForSeconds>([](StateIdleForSeconds& state) {
        state.duration = 5.5f;
        state.abortableByOtherState = false;
    });
    sheep.Get<ItemEffectController>()->PlayItemEffect("item_perfume 1", { 0.7f, 0.9f, -0.05f }, ItemEffectController::WoolPart::kPartBody);
    PlaySound(sheep, "ShopItemPerfume");
}
