// ItemSetColor.h
// A brush with paint, for wool and for whatever else can be painted.
#pragma once

#include "Scripts/Animation/SheepColor.h"
#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemSetColor : public ShopItemSheep
{
public:
    int GetHighlightBitMask() const override;

    SheepColor GetColor() const { return color; }

protected:
    void UseItem(InputHandler& sheep) override;
    bool CanBeUsedOn(const InputHandler& target) const override;
    bool WakesSleepers() const override { return false; }
    int PayForItem() override;
    void FieldsSet() override;                          // its icon shows the paint

private:
    static const ComponentClass<ItemSetColor> registered;

    SheepColor color = SheepColor::kWhite;              // set in the template
};
