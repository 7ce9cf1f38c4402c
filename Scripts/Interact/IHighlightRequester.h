// IHighlightRequester.h
// Somebody who looks for a target: the pad's cursor, a dragged item, a carried sheep.
#pragma once

#include "Scripts/General/INullableEngineObject.h"
#include "Scripts/Interact/HighlightProperties.h"

class IHighlightRequester : public INullableEngineObject
{
public:
    virtual HighlightProperties GetHighlightProperties() = 0;       // asked every frame
};
