/*
 * Ties layer names to numbers by their position in kNames; the number is also the layer's bit in a
 * mask, so moving a name changes both.
 */
#include "Engine/Physics/Layers.h"

#include <iterator>

// Data files and saves name layers, never their numbers.
static constexpr const char* kNames[] = {
    "Default",
    "UI",
    "RaycastOnly",
    "ExcludeFromScreenshot",
    "IncludeInScreenshot",
    "ColorZone",
    "Terrain",
    "CollisionObject3D",
    "CollideWithSheep",
    "Items",
    "Clouds",
};

int Layers::Number(std::string_view name)
{
    for (size_t i = 0; i < std::size(kNames); ++i)
        if (name == kNames[i])
            return static_cast<int>(i);
    return -1;
}

const char* Layers::Name(int number)
{
    return number >= 0 && number < static_cast<int>(std::size(kNames)) ? kNames[number] : "";
}

// "Default" and "Terrain" are numbers 0 and 6, which gives 1 + 64 = 65. An unknown name becomes
// -1, for which MaskOf adds no bit.
uint32_t Layers::Mask(std::initializer_list<std::string_view> names)
{
    uint32_t mask = 0;
    for (std::string_view name : names)
        mask |= MaskOf(Number(name));
    return mask;
}
