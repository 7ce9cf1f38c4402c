// NoItem.h
// An item of the shop, for all who needn't know which ones there are (ItemEnum.h).
#pragma once

enum class ItemEnum : int;

constexpr ItemEnum NO_ITEM{ 83 };                       // ItemEnum::PlaceHolder
