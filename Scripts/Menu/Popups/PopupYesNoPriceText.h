// PopupYesNoPriceText.h
// Says what the player would pay for, and asks for the price.
#pragma once

#include "Scripts/Menu/Popups/PopupYesNoPrice.h"

class PopupYesNoPriceText : public PopupYesNoPrice
{
public:
    static Popup* Create(const PopupQueue::PopupYesNoPriceTextParameters& parameters);

protected:
    static Row CreateDescription(float width, const std::string& key);

private:
    static const ComponentClass<PopupYesNoPriceText> registered;
};
