/*
 * Registers the map from text materials to letter sizes, with the enum's names and the record for
 * one entry.
 */
#include "Scripts/Localization/MaterialMap.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"

static const EnumNames<DistanceMapSize> sizes(DistanceMapSizeMembers);
// The names are lower case, unlike the members they stand for.
static const RecordClass<MaterialInformation> information = RecordClass<MaterialInformation>("MaterialInformation")
    .Field("material", &MaterialInformation::Material)
    .Field("size", &MaterialInformation::Size);

const AssetClass<MaterialMap> MaterialMap::registered = AssetClass<MaterialMap>("MaterialMap").Field("infos", &MaterialMap::Infos);
