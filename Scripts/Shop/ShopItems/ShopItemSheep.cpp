/*
 * Runs the common course of an item for sheep. ActivateItem checks the target, then uses the item
 * at once if it is free or hands the use to BuyItem. UseItem, which the derived class supplies, is
 * called directly or by way of HandleSleepingSheep if the item wakes sleepers. The remaining
 * methods are parts from which the derived items put their UseItem together.
 */
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

#include "Scripts/General/Helper.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepInputHandler.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateWaitForEndOfAnimation.h"

const ComponentClass<ShopItemSheep> ShopItemSheep::registered = ComponentClass<ShopItemSheep>("ShopItemSheep").Base<ShopItem>();

void ShopItemSheep::ActivateItem(InputHandler* target, bool isForFree)
{
    if (!CanBeUsedOn(*target))
        return;
    const ShopItemSuccess use = [this, waiting = Ref<InputHandler>(target)] {
        if (!waiting)
            return 0;                                       // it was gone before the player had decided
        if (WakesSleepers())
            HandleSleepingSheep(waiting, [this](InputHandler* sheep) { UseItem(*sheep); });
        else
            UseItem(*waiting);
        // Counts as used even if UseItem still waits for the sheep to wake up.
        return 1;
    };
    if (isForFree)
        use();
    else
        BuyItem(use, {}, false, target->object());
}

int ShopItemSheep::GetHighlightBitMask() const { return HighlightProperties::HIGHLIGHT_SHEEP_ADULT | HighlightProperties::HIGHLIGHT_SHEEP_BABY; }

// A dying sheep does nothing else any more.
bool ShopItemSheep::CanBeUsedOn(const InputHandler& target) const
{
    const auto* machine = target.Get<SheepStateMachine>();
    // The input handler is a must, the state machine isn't: without one the sheep counts as not
    // dying.
    return target.Get<SheepInputHandler>() && !(machine && machine->IsSheepDying());
}

bool ShopItemSheep::IsGrownSheep(const InputHandler& target)
{
    const auto* sheep = target.Get<FlockSheep>();
    // Also false without FlockSheep, so false doesn't prove that the target is a lamb.
    return sheep && !sheep->IsBaby();
}

void ShopItemSheep::PlayClip(const InputHandler& sheep, const AnimationData& clip) const
{
    if (auto* machine = sheep.Get<SheepStateMachine>())
        machine->Force<StateWaitForEndOfAnimation>([&](StateWaitForEndOfAnimation& state) {
            state.sourceItem = itemIdentifier;
            // The state gets the address, so the clip has to live as long as the state uses it; a
            // temporary won't do.
            state.animationToEnd = &clip;
            state.abortableByOtherState = false;
        });
}

void ShopItemSheep::PlaySound(const InputHandler& sheep, const std::string& soundGroup)
{
    Helper::PlaySoundWhenUnpaused(*this, soundGroup, sheep.transform()->position());
}

void ShopItemSheep::SolveWish(const InputHandler& sheep, SheepNeedSolution::Solution wish)
{
    if (auto* needs = sheep.Get<SheepNeedHandler>())
        needs->OnNeedSolved(wish);
}
