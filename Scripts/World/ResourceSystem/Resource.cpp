/*
 * Registers the names of Resource's members, for lookups such as NameOf.
 */
#include "Scripts/World/ResourceSystem/Resource.h"

#include "Engine/Core/EnumNames.h"

static const EnumNames<Resource> names(ResourceMembers);
