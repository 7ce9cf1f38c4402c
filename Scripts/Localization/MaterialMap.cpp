#include "Scripts/Localization/MaterialMap.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"

static const EnumNames<DistanceMapSize> sizes = {
    { DistanceMapSize::T_UNDEFINED, "T_UNDEFINED" },
    { DistanceMapSize::T_TEXT_SMALL, "T_TEXT_SMALL" },
    { DistanceMapSize::T_TEXT_BIG, "T_TEXT_BIG" },
    { DistanceMapSize::T_NUMBER_SMALL, "T_NUMBER_SMALL" },
    { DistanceMapSize::T_NUMBER_BIG, "T_NUMBER_BIG" },
};
static const RecordClass<MaterialInformation> information = RecordClass<MaterialInformation>("MaterialInformation")
    .Field("material", &MaterialInformation::Material)
    .Field("size", &MaterialInformation::Size);

const AssetClass<MaterialMap> MaterialMap::registered = AssetClass<MaterialMap>("MaterialMap").Field("infos", &MaterialMap::Infos);
