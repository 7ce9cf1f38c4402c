// ShopItemSheep.h
// An item that is used on a sheep. One that sleeps is woken first: what was paid takes effect when it stands.
#pragma once

#include "Scripts/Shop/ShopItem.h"
#include "Scripts/Sheep/Needs/SheepNeedSolution.h"

class AnimationData;

class ShopItemSheep : public ShopItem
{
public:
    void ActivateItem(InputHandler* target, bool isForFree) override;
    int GetHighlightBitMask() const override;               // grown sheep and lambs

protected:
    virtual bool CanBeUsedOn(const InputHandler& target) const;     // nothing is paid otherwise
    virtual bool WakesSleepers() const { return true; }
    virtual void UseItem(InputHandler& target) = 0;         // what it does; it was paid

    // ---- what many items do
    static bool IsGrownSheep(const InputHandler& target);
    void PlayClip(const InputHandler& sheep, const AnimationData& clip) const;      // only the player interrupts it
    void PlaySound(const InputHandler& sheep, const std::string& soundGroup);
    static void SolveWish(const InputHandler& sheep, SheepNeedSolution::Solution wish);
    template <class Challenge> static void ReportChallenge(const InputHandler& sheep);

private:
    static const ComponentClass<ShopItemSheep> registered;
};
