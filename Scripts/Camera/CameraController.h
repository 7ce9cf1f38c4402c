// CameraController.h
// The player's view of the pasture.
#pragma once

#include "Engine/Core/Behaviour.h"

class CameraController : public Behaviour
{
public:
    void HideAdBanner(bool hide);

private:
    static const ComponentClass<CameraController> registered;
};
