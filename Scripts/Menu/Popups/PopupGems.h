// PopupGems.h
// Sells gems to a player who is about to pay with more than there are. However it is closed, what was to be paid is
// offered again.
#pragma once

#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupShopGrid.h"

class PopupGems : public PopupShopGrid
{
public:
    static Popup* Create(const PopupQueue::PopupGemsParameters& parameters);

    // For whoever finds too few in the purse. The callbacks bring back what was to be paid.
    static void Offer(const PopupQueue::Action& bought = {}, const PopupQueue::Action& cancelled = {},
        PopupQueue::Visibility shop = PopupQueue::Visibility::kKeepState);

protected:
    void FollowScreen() override;

private:
    static const ComponentClass<PopupGems> registered;

    void KeepOffCounters();
    float mTaken = 0;                                   // of the screen's width: by shop and counters
    float mMiddle = 0;                                  // of the rest
};
