// PopupHolds.h
// What a dialog, or an item on its way from the shop, asks of the game around it. Others ask for the same things, and
// everything is counted: so each remembers what it took, and gives back exactly that, once.
#pragma once

#include <vector>

class PopupHolds
{
public:
    enum class Hold
    {
        kTimeStands,                            // and the camera ignores the player
        kMessagesWait,
        kShopAway,
        kExperienceAway,
        kBookAway,
        kFlockSizeAway,
        kPauseButtonAway,
        kPhotoButtonAway,
        kResourcesAway,
        kResourcesShown,
        kDiscountWaits,
    };

    void Take(Hold hold);
    void GiveBack();

private:
    std::vector<Hold> mTaken;
};
