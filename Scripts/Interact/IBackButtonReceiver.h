// IBackButtonReceiver.h
// Whoever wants to hear of the back key: the most important one gets it, alone.
#pragma once

#include "Scripts/General/INullableEngineObject.h"

class IBackButtonReceiver : public INullableEngineObject
{
public:
    virtual void OnBackButtonPressed() = 0;
    virtual int GetBackButtonPriority() const = 0;
};
