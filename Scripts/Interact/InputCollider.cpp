#include "Scripts/Interact/InputCollider.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

const ComponentClass<InputCollider> InputCollider::registered = ComponentClass<InputCollider>("InputCollider").Field("handler", &InputCollider::handler);
