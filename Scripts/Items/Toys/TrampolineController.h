// TrampolineController.h
// A trampoline. Nobody can ride it yet: sheep that fall onto it bounce off like off any other thing.
#pragma once

#include "Scripts/Items/SheepTargetProp.h"

class TrampolineController : public SheepTargetProp
{
public:
    bool CanBeUsed(Vector3) const override { return false; }
    void StartBounce() {}
};
