/*
 * Holds the two shift values as fields and gives access to the scene's instance, which is searched
 * on demand and then kept.
 */
#include "Scripts/General/GlobalOffsetMaster.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Scenes.h"

const ComponentClass<GlobalOffsetMaster> GlobalOffsetMaster::registered = ComponentClass<GlobalOffsetMaster>("GlobalOffsetMaster")
    .Field("GlobalOffsetX", &GlobalOffsetMaster::GlobalOffsetX)
    .Field("GlobalOffsetY", &GlobalOffsetMaster::GlobalOffsetY);

Ref<GlobalOffsetMaster> GlobalOffsetMaster::instance;

GlobalOffsetMaster* GlobalOffsetMaster::GetInstance()
{
    // An empty reference triggers a new search, also after a failed one.
    if (!instance)
        instance = Scenes::First<GlobalOffsetMaster>();
    return instance;
}
