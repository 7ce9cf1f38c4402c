// PuddleWaterController.h
// Lets a puddle dry up, but not under the nose of a sheep that drinks. There is neither sun nor rain for it yet:
// it fills up again by itself.
#pragma once

#include "Engine/Core/Behaviour.h"

class PuddleWaterController : public Behaviour
{
public:
    void DisablePuddleRemoval() { ++mDrinkers; }
    void EnablePuddleRemoval() { --mDrinkers; }
    bool CanRemovePuddle() const { return mDrinkers == 0; }

protected:
    void Enabled() override { StartRoutine(FillUp()); }

private:
    Routine FillUp();
    static const ComponentClass<PuddleWaterController> registered;

    int mDrinkers = 0;
};
