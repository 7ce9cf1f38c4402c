// PopupYesNoPrice.h
// Asks whether the player wants to pay that. The price stands between no and yes.
#pragma once

#include "Scripts/Menu/Popups/PopupYesNo.h"

class PopupYesNoPrice : public PopupYesNo
{
public:
    static Popup* Create(const PopupQueue::PopupYesNoPriceParameters& parameters);

    // A tag with one or two prices, and how high it is.
    static SceneObject* CreatePriceTag(const std::vector<CurrencyPrices>& prices, float& height);

protected:
    Row GetButtons(float width, const PopupQueue::PopupYesNoPriceParameters& parameters);
    PopupInputhandler* AddPopupInputhandler() override;

private:
    static const ComponentClass<PopupYesNoPrice> registered;

    bool mCostsGems = false;
};
