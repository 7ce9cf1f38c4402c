/*
 * Registers a component without fields, which serves as a mere marker.
 */
#include "Scripts/Animation/AnimationController.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<AnimationController> AnimationController::registered = ComponentClass<AnimationController>("AnimationController");
