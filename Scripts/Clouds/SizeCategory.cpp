/*
 * Builds the name table for the members of SizeCategory.
 */
#include "Scripts/Clouds/SizeCategory.h"

#include "Engine/Core/EnumNames.h"

using Cloud::SizeCategory;

static const EnumNames<SizeCategory> names(Cloud::SizeCategoryMembers);
