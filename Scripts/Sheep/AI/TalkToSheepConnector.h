// TalkToSheepConnector.h
#pragma once

#include "Scripts/Sheep/AI/InteractionConnector.h"

class TalkToSheepConnector : public InteractionConnector
{
};
