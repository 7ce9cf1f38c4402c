// FlowerThunderTarget.h
// Lightning tears a flower apart: all its petals fly at once.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class FlowerThunderTarget : public ThunderTarget, public Highlightable
{
public:
    int GetHighlightMask() const override;

protected:
    void HitByThunder(int identifier) override;

private:
    static const ComponentClass<FlowerThunderTarget> registered;
};
