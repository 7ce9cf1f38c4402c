// CoreFrameworkObject.h
// Hands on, each frame, what the phone and its services have to say.
#pragma once

#include "Engine/Core/Behaviour.h"

namespace kzutil
{
class CoreFrameworkObject : public Behaviour
{
protected:
    void Update() override;

private:
    static const ComponentClass<CoreFrameworkObject> registered;
};
}
