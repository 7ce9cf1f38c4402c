// MaterialMap.h
// Which kind of letters belongs to each text material.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Core/NamedEnum.h"

#include <vector>

class Material;

// BitmapManager uses the values from 0 on as array indices; -1 stands for no size.
NAMED_ENUM(DistanceMapSize,
    T_UNDEFINED = -1,
    T_TEXT_SMALL = 0,
    T_TEXT_BIG = 1,
    T_NUMBER_SMALL = 2,
    T_NUMBER_BIG = 3,
);

struct MaterialInformation
{
    // The leading colons are needed because the member has the same name as the class.
    Ref<::Material> Material;
    DistanceMapSize Size = DistanceMapSize::T_UNDEFINED;
};

class MaterialMap final : public DataAsset
{
public:
    std::vector<MaterialInformation> Infos;

private:
    static const AssetClass<MaterialMap> registered;
};
