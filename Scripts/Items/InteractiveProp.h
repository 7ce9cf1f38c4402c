// InteractiveProp.h
// A prop that does something when it is tapped. None does yet.
#pragma once

#include "Scripts/Items/Prop.h"

class InteractiveProp : public Prop
{
public:
    virtual void OnTapped() {}
};
