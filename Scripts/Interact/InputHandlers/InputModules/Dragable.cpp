#include "Scripts/Interact/InputHandlers/InputModules/Dragable.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<Dragable> Dragable::registered =
    ComponentClass<Dragable>("Dragable").Base<IInputModule>().Field("requiresLongpress", &Dragable::requiresLongpress);
