// WoolSizeControllerBaby.h
// A lamb's wool never changes.
#pragma once

#include "Scripts/Sheep/WoolSizeController.h"

// Overrides the wool controller so that setting a size changes nothing, the size reads
// kSizeMinimum, and OnCreated skips the base's work.
class WoolSizeControllerBaby : public WoolSizeController
{
public:
    float SetWoolSize(WoolSize, bool) override { return 0; }
    WoolSize GetWoolSize() const override { return WoolSize::kSizeMinimum; }
    void OnCreated() override {}

private:
    static const ComponentClass<WoolSizeControllerBaby> registered;
};
