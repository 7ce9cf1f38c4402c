#include "Scripts/Camera/CameraEffect.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<CameraEffect> CameraEffect::registered = ComponentClass<CameraEffect>("CameraEffect");
