// StateUseToy.h
// A sheep on a toy: what all rides have in common.
#pragma once

#include "Scripts/Sheep/States/TargetState.h"

class StateUseToy : public TargetState
{
};
