// MushroomThunderTarget.h
// Lightning is how the player gets rid of mushrooms.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/World/ThunderTargets/ConsumableThunderTarget.h"

class MushroomThunderTarget : public ConsumableThunderTarget, public Highlightable
{
public:
    int GetHighlightMask() const override;

protected:
    void HitByThunder(int identifier) override;

private:
    static const ComponentClass<MushroomThunderTarget> registered;
};
