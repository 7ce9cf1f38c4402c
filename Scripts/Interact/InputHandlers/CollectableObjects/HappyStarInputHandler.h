// HappyStarInputHandler.h
// The star that a happy sheep lets go of: it rises and floats until the player taps it. Then it bursts, and a
// plain star flies to the counter.
#pragma once

#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/ObjectPool/IResetable.h"

class HappyStarInputHandler : public ResourceInputHandler, public IResetable
{
public:
    void OnActivated() override;
    void Reset() override;

protected:
    void PlayOnHitAnimation() override;
    Vector3 GetPositionForSaveGame() const override { return mStartPosition; }

private:
    static const ComponentClass<HappyStarInputHandler> registered;
    Routine Rise();
    Routine Burst();

    Vector3 mStartPosition;                                     // where it came out
};
