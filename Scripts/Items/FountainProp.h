// FountainProp.h
// Where a sheep drinks that shall be young again, or grow up at once. The player sets it down there.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Items/SheepTargetProp.h"
#include "Scripts/ObjectPool/IPoolable.h"

class FountainProp : public SheepTargetProp, public IPoolable, public Highlightable
{
public:
    int GetHighlightMask() const override;
    void OnActivated() override {}
    void OnDeactivated() override {}
    void OnCreated() override;
    int GetPoolPriority() const override { return 1; }

private:
    static const ComponentClass<FountainProp> registered;
};
