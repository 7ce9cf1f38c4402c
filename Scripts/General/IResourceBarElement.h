// IResourceBarElement.h
// A counter in the bar of resources and gifts, as the pad's navigation sees it.
#pragma once

#include "Scripts/General/INullableEngineObject.h"

class InputHandler;

class IResourceBarElement : public INullableEngineObject
{
public:
    virtual void ActivateElement() = 0;                 // as if the pad had pressed it
    virtual bool BelongsToCurrentPopup() = 0;           // the open dialog is its own
    virtual bool IsActive() = 0;                        // it is shown
    virtual int GetOrder() = 0;                         // smaller ones come first
    virtual InputHandler* GetInputHandler() = 0;
};
