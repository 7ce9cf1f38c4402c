// InteractiveProp.h
// Shows one of its reactions when it is tapped, or when a sheep rolls into it.
#pragma once

#include "Scripts/Items/InteractivePropBase.h"

class InteractiveProp : public InteractivePropBase
{
public:
    void OnTapped() override;

private:
    static const ComponentClass<InteractiveProp> registered;

    ClassInfo tutorialSolvedOnTap;                      // the challenge for which a tap counts; may be none
};
