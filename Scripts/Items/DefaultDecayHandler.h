// DefaultDecayHandler.h
// The wear of ordinary props: they break with a crash, and what they gave is lost. Decorations also age.
#pragma once

#include "Scripts/Items/DecayHandler.h"

class DefaultDecayHandler : public DecayHandler
{
protected:
    void Update() override;
    void OnDecayed() override;

private:
    static const ComponentClass<DefaultDecayHandler> registered;
};
