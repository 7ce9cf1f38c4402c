// ChallengeItemBalloon.h
// The balloon of an item quest: the item that it pays is in it, and flies to the shop's chest in the end.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"
#include "Scripts/Shop/NoItem.h"

class ChallengeItemBalloon : public ChallengeBalloon
{
public:
    void InitData(const std::shared_ptr<Challenge>& challenge) override;

protected:
    void PayReward(Vector3 position) override;

private:
    static const ComponentClass<ChallengeItemBalloon> registered;

    ItemEnum mItemType = NO_ITEM;
};
