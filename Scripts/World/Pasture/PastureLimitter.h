// PastureLimitter.h
// The fence at both sides of the pasture, which the player can move out. It doesn't stand yet: the pasture keeps its size.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"

class PastureLimitter : public Behaviour
{
public:
    enum class PastureSide
    {
        kSideLeft = 0,
        kSideRight = 1,
    };

    Event<> OnLimitsChanged;

    bool CanIncreasePasture(PastureSide) const { return false; }       // there is more land to buy on that side
    bool signsVisible() const { return false; }                         // which offer it
    void OpenPastureIncreasePopup(PastureSide) {}

    int mCurrentLimitRight = -1;                        // steps that the fence stands further out there; -1: none

private:
    static const ComponentClass<PastureLimitter> registered;
};
