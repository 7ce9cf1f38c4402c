/*
 * Registers the record ColliderData with its two fields, size and center.
 */
#include "Scripts/Sheep/ColliderData.h"

#include "Engine/Core/ComponentClass.h"

static const RecordClass<ColliderData> record =
    RecordClass<ColliderData>("ColliderData").Field("size", &ColliderData::size).Field("center", &ColliderData::center);
