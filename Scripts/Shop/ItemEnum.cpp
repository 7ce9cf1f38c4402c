/*
 * Builds the table of names for the values of ItemEnum.
 */
#include "Scripts/Shop/ItemEnum.h"

#include "Engine/Core/EnumNames.h"

static const EnumNames<ItemEnum> names(ItemEnumMembers);
