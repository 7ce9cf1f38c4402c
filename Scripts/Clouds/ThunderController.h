// ThunderController.h
// Lets a cloud throw lightning. It stays calm yet.
#pragma once

#include "Engine/Core/Behaviour.h"

namespace Cloud
{
class ThunderController : public Behaviour
{
public:
    void StartUserControlled() {}                           // the player took the cloud
    void EndUserControlled(float) {}                        // and held it so many seconds
    bool IsFlashing() const { return false; }
};
}
