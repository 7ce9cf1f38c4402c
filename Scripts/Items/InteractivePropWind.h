// InteractivePropWind.h
// A tap turns the pinwheel against the wind for a moment.
#pragma once

#include "Scripts/Items/InteractivePropBase.h"

class InteractivePropWind : public InteractivePropBase
{
public:
    void OnTapped() override;

private:
    static const ComponentClass<InteractivePropWind> registered;
    Routine Gust();

    float factor = 1;                                   // degrees per second; set in the template
    float duration = 1;                                 // seconds
    RoutineHandle mGust;
};
