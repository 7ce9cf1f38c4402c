/*
 * Shifts the object in x and y at its start by the values of the GlobalOffsetMaster.
 */
#include "Scripts/General/GlobalOffset.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalOffsetMaster.h"

const ComponentClass<GlobalOffset> GlobalOffset::registered = ComponentClass<GlobalOffset>("GlobalOffset");

void GlobalOffset::Start()
{
    // Without a master the object stays where it is.
    if (const GlobalOffsetMaster* master = GlobalOffsetMaster::GetInstance())
        transform()->Translate({ master->GlobalOffsetX, master->GlobalOffsetY, 0 });
}
