// MakeLoveConnector.h
#pragma once

#include "Scripts/Sheep/AI/InteractionConnector.h"

class MakeLoveConnector : public InteractionConnector
{
};
