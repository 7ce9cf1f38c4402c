// PopupGemChallenge.h
// The offer of a gem quest. It can't be refused, only be missed.
#pragma once

#include "Scripts/Menu/Popups/PopupChallengeBase.h"

class PopupGemChallenge : public PopupChallengeBase
{
public:
    static Popup* Create(const PopupQueue::PopupGemChallengeParameters& parameters);

private:
    static const ComponentClass<PopupGemChallenge> registered;
};
