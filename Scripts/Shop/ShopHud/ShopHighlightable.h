// ShopHighlightable.h
// Lets the pad's cursor frame the shop's chest like a button.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class ShopHighlightable : public UIInputModule, public Highlightable
{
public:
    int GetHighlightMask() const override;

private:
    static const ComponentClass<ShopHighlightable> registered;
};
