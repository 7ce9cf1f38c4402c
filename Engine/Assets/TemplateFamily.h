// TemplateFamily.h
// A table of templates that differ in a few values only.
#pragma once

#include "Engine/Assets/PlacedData.h"

namespace TemplateFamily
{
// The record that one row stands for.
Data ToRecord(const PlacedData& family, const PlacedData& row);
}
