// CameraEffect.h
// Lays colours over the picture.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"

class CameraEffect : public Behaviour
{
public:
    // A higher priority replaces the effect that is shown.
    void FadeToColor(Color, float /*duration*/, int /*priority*/, bool /*realTime*/, bool /*hideUI*/) {}

private:
    static const ComponentClass<CameraEffect> registered;
};
