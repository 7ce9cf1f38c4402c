/*
 * Registers the lamb's wool controller as a component whose base is WoolSizeController.
 */
#include "Scripts/Sheep/BabySheep/WoolSizeControllerBaby.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<WoolSizeControllerBaby> WoolSizeControllerBaby::registered = ComponentClass<WoolSizeControllerBaby>("WoolSizeControllerBaby")
    .Base<WoolSizeController>();
