// TreeDecayHandler.h
// The wear of trees: all that they give costs them, and so does lightning. Nobody rebuilds a tree; its stump goes
// by itself.
#pragma once

#include "Scripts/Items/DecayHandler.h"

class TreeDecayHandler : public DecayHandler
{
protected:
    void Init() override;
    void RequestRebuild() override {}
    void OnDecayed() override;

private:
    static const ComponentClass<TreeDecayHandler> registered;
    void OnHitByLightning() { ObjectLostDurability(durabilityLossPerLightning); }

    float durabilityLossPerLightning = 0;               // set in the template
};
