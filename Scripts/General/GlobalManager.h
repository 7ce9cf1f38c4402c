// GlobalManager.h
// Stands on the parent of all managers of the game scene and makes each of them savable under its
// name.
#pragma once

#include "Engine/Core/Behaviour.h"

class GlobalManager : public Behaviour
{
protected:
    void Created() override;

private:
    static const ComponentClass<GlobalManager> registered;
};
