/*
 * A flying object that differs from its base in two values only: the highlight bit it answers with
 * and a halved factor for its rise.
 */
#include "Scripts/Interact/InputHandlers/InputModules/HeartInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/HighlightProperties.h"

const ComponentClass<HeartInputModule> HeartInputModule::registered = ComponentClass<HeartInputModule>("HeartInputModule").Base<FlyingObjectModule>();

void HeartInputModule::Start()
{
    FlyingObjectModule::Start();
    mSpeedFactor = 0.5f;
}

int HeartInputModule::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_HEART; }
