// ItemNotUsed.h
// Added to the picture of a dragged item that was dropped where nobody can use it: it swells, reddens and is gone.
#pragma once

#include "Engine/Core/Behaviour.h"

class ItemNotUsed : public Behaviour
{
protected:
    void Start() override;

private:
    static const ComponentClass<ItemNotUsed> registered;

    Routine Vanish();
};
