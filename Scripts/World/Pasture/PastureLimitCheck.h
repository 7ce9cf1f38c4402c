// PastureLimitCheck.h
// Lets a thing take part in the pasture only while it lies between the fences. One that is left outside, because another
// environment has a smaller pasture, is no goal for sheep until the player moves the fence out to it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class PastureLimitCheck : public Behaviour, public IPoolable, public ISavegameSerializeable
{
public:
    bool isOutsidePasture = false;
    Event<> OnUnlock;                                   // it takes part from now on: the player put it there, or the fence has reached it

    void CheckInsideLimits();                           // takes it into the pasture, or lets it wait

    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }
    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<PastureLimitCheck> registered;

    bool IsInsideLimits() const;
    void SetOutside(bool outside);
};
