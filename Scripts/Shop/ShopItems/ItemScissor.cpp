/*
 * Shears a grown sheep that has wool. The item ends the wool tutorial, forces StateShearWool and
 * plays the sound; the shearing itself is left to that state.
 */
#include "Scripts/Shop/ShopItems/ItemScissor.h"

#include "Engine/Sound/Sound.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateShearWool.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

class TutorialWool;

const ComponentClass<ItemScissor> ItemScissor::registered = ComponentClass<ItemScissor>("ItemScissor").Base<ShopItemSheep>();

int ItemScissor::GetHighlightBitMask() const { return HighlightProperties::HIGHLIGHT_SHEEP_WITH_HAIR; }

bool ItemScissor::CanBeUsedOn(const InputHandler& target) const
{
    // The order matters: IsGrownSheep makes sure that FlockSheep is there before its wool size is
    // read.
    return ShopItemSheep::CanBeUsedOn(target) && IsGrownSheep(target) && target.Get<FlockSheep>()->GetWoolSize() > WoolSizeController::WoolSize::kSizeNone;
}

void ItemScissor::UseItem(InputHandler& sheep)
{
    TutorialSystem::FinishTutorial<TutorialWool>();
    sheep.Get<SheepStateMachine>()->Force<StateShearWool>();
    Sound::Play("ShopItemScissors", { .position = sheep.transform()->position() });
}
