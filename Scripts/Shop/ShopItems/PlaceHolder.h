// PlaceHolder.h
// Stands for no item. It can't be unlocked and does nothing.
#pragma once

#include "Scripts/Shop/ShopItem.h"

class PlaceHolder : public ShopItem
{
public:
    void ActivateItem(InputHandler*, bool) override {}
    int GetHighlightBitMask() const override;           // nobody may ask for it

private:
    static const ComponentClass<PlaceHolder> registered;
};
