// HighlightableBounceOnTap.h
// The same, for things that the pad's cursor is to find, too.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"

class HighlightableBounceOnTap : public BounceOnTap, public Highlightable
{
public:
    int GetHighlightMask() const override;              // none while it is switched off

private:
    static const ComponentClass<HighlightableBounceOnTap> registered;
};
