/*
 * Animates a transform from its starting scale and tilt, computed anew each frame from the elapsed
 * real time, so errors don't add up.
 */
#include "Scripts/World/Glow.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Scripts/General/RealTimesystem.h"

#include <cmath>

const ComponentClass<Glow> Glow::registered = ComponentClass<Glow>("Glow").Field("glowTransform", &Glow::glowTransform);

void Glow::Start()
{
    if (!glowTransform)
        glowTransform = transform();
    defaultScale = glowTransform->localScale();
    defaultRotationX = glowTransform->localEulerAngles().x;
}

void Glow::Update()
{
    if (!glowTransform)
        return;
    mTimer += RealTimesystem::RealDeltaTime();
    glowTransform->setLocalRotation(Quaternion::Euler(defaultRotationX, 0, -10 * mTimer));
    // The factor runs between 0.925 and 1.075, once in about 3.14 seconds; a full turn takes 36.
    glowTransform->setLocalScale(defaultScale * (1 + 0.075f * std::sin(2 * mTimer)));
}
