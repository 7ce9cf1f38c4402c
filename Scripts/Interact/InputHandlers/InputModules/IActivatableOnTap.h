// IActivatableOnTap.h
// Whoever reacts to taps on its object; it registers with the object's ActivateOnTap.
#pragma once

#include "Engine/Maths/Vector.h"
#include "Scripts/General/INullableEngineObject.h"

enum class ActivatedByInputMethod
{
    kTouch = 0,
    kMouse = 1,
    kGamePad = 2,
};

class IActivatableOnTap : public INullableEngineObject
{
public:
    virtual int GetPriority() const = 0;                // the highest one is asked first
    virtual bool OnTapBegan(Vector2 screenPosition, ActivatedByInputMethod inputMethod) = 0;        // true: uses the press up
    // After a tap that a more important one took, 'justCleanUp' is set. True: takes it.
    virtual bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) = 0;
    virtual bool ReceiveHitEvents() const = 0;          // also taps for which the object didn't take the press
};
