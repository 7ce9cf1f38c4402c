// HeartInputModule.h
// A love heart in the player's hand. It rises slowly.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/FlyingObjectModule.h"

class HeartInputModule : public FlyingObjectModule
{
public:
    int GetHighlightMask() const override;

protected:
    void Start() override;

private:
    static const ComponentClass<HeartInputModule> registered;
};
