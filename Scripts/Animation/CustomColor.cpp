#include "Scripts/Animation/CustomColor.h"

#include "Engine/Core/EnumNames.h"

#include <array>

static const EnumNames<SheepColor> names(SheepColorMembers);

static constexpr std::array<std::array<int, 3>, 17> tints = { {
    { 70, 70, 70 },                     // black
    { 112, 75, 50 },                    // dark brown
    { 255, 255, 255 },                  // white
    { 187, 187, 187 },                  // bright grey
    { 255, 225, 255 },                  // pink
    { 200, 240, 255 },                  // bright blue
    { 180, 225, 110 },                  // bright green
    { 220, 220, 175 },                  // beige
    { 115, 180, 220 },                  // blue
    { 100, 100, 100 },                  // grey
    { 255, 220, 135 },                  // bright orange
    { 173, 110, 69 },                   // bright brown
    { 180, 131, 211 },                  // purple
    { 255, 230, 90 },                   // yellow
    { 0, 255, 220 },                    // turquoise
    { 127, 0, 55 },                     // dark red
    { 38, 48, 96 },                     // dark blue
} };

Color CustomColor::GetColor(SheepColor color)
{
    const std::array<int, 3>& tint = tints.at(static_cast<size_t>(color));
    return { static_cast<float>(tint[0]) / 255, static_cast<float>(tint[1]) / 255, static_cast<float>(tint[2]) / 255 };
}
