// ItemNames.h
// An item of the shop by its name, as data write it: "ItemApple"_item. A new item doesn't rebuild those who say it so.
#pragma once

#include "Engine/Core/EnumNames.h"
#include "Scripts/Shop/NoItem.h"

inline ItemEnum operator""_item(const char* name, size_t) { return FromName<ItemEnum>(name).value(); }
