// PopupChallenge.h
// The offer of a challenge, or what a running one asks for.
#pragma once

#include "Scripts/Menu/Popups/PopupChallengeBase.h"

class PopupChallenge : public PopupChallengeBase
{
public:
    static Popup* Create(const PopupQueue::PopupChallengeParameters& parameters);

private:
    static const ComponentClass<PopupChallenge> registered;
};
