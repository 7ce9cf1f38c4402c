// PopupIncreasePasture.h
// Offers the next piece of land: how many more sheep it feeds, and what it costs.
#pragma once

#include "Scripts/Menu/Popups/PopupYesNoPrice.h"

class PopupIncreasePasture : public PopupYesNoPrice
{
public:
    static Popup* Create(const PopupQueue::PopupIncreasePastureParameters& parameters);

protected:
    // So many more sheep.
    static Row CreateContent(Vector2 size, int amount);
    void Fill(const PopupQueue::PopupIncreasePastureParameters& parameters);

private:
    static const ComponentClass<PopupIncreasePasture> registered;
};
