// PuddleWaterController.h
// Lets a puddle dry up, but not under the nose of a sheep that drinks. It doesn't dry yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class PuddleWaterController : public Behaviour
{
public:
    void DisablePuddleRemoval() { ++mDrinkers; }
    void EnablePuddleRemoval() { --mDrinkers; }
    bool CanRemovePuddle() const { return mDrinkers == 0; }

private:
    int mDrinkers = 0;
};
