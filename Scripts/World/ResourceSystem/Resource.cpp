#include "Scripts/World/ResourceSystem/Resource.h"

#include "Engine/Core/EnumNames.h"

static const EnumNames<Resource> names = {
    { Resource::HappyStars, "HappyStars" },
    { Resource::Wool, "Wool" },
    { Resource::Wood, "Wood" },
    { Resource::Petal, "Petal" },
    { Resource::Gem, "Gem" },
};
