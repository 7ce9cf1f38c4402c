// PopupMissingResources.h
// Says what the player is short of, and offers to pay it with gems. Where there are friends, they may be asked for it.
#pragma once

#include "Scripts/Menu/Popups/PopupYesNoPriceText.h"

class PopupMissingResources : public PopupYesNoPriceText
{
public:
    static Popup* Create(const PopupQueue::PopupMissingResourcesParameters& parameters);

private:
    // Amounts with their pictures, one to four.
    static Row CreateMissingResourcesBox(const std::vector<CurrencyPrices>& missingResources);
    static const ComponentClass<PopupMissingResources> registered;
    Row CreateFriendsButton(const std::vector<CurrencyPrices>& missingResources);
};
