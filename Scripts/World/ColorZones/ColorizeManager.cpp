/*
 * Sorts sprites into grass and stone by looking up their names in two lists, which are registered
 * as fields.
 */
#include "Scripts/World/ColorZones/ColorizeManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"

#include <algorithm>

const ComponentClass<ColorizeManager> ColorizeManager::registered = ComponentClass<ColorizeManager>("ColorizeManager")
    .Field("grassNames", &ColorizeManager::grassNames)
    .Field("stoneNames", &ColorizeManager::stoneNames);

// The whole name must match exactly; an empty list therefore matches nothing.
bool ColorizeManager::IsGrass(const Sprite& sprite) const { return std::ranges::find(grassNames, sprite.name()) != grassNames.end(); }
bool ColorizeManager::IsStone(const Sprite& sprite) const { return std::ranges::find(stoneNames, sprite.name()) != stoneNames.end(); }
