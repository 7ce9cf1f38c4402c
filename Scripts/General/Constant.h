// Constant.h
// Values that are read all over the game.
#pragma once

#include "Engine/Maths/Color.h"
#include "Engine/Maths/Quaternion.h"

namespace Constant
{
namespace Vector3
{
// The leading colons are needed: in here a plain Vector3 would mean this namespace and not the
// engine's type.
inline constexpr ::Vector3 zero{ 0, 0, 0 };
inline constexpr ::Vector3 one{ 1, 1, 1 };
inline constexpr ::Vector3 left{ -1, 0, 0 };
inline constexpr ::Vector3 right{ 1, 0, 0 };
inline constexpr ::Vector3 up{ 0, 1, 0 };
inline constexpr ::Vector3 down{ 0, -1, 0 };
inline constexpr ::Vector3 forward{ 0, 0, 1 };
inline constexpr ::Vector3 back{ 0, 0, -1 };
}
namespace Vector2
{
inline constexpr ::Vector2 zero{ 0, 0 };
inline constexpr ::Vector2 one{ 1, 1 };
inline constexpr ::Vector2 left{ -1, 0 };
inline constexpr ::Vector2 right{ 1, 0 };
inline constexpr ::Vector2 up{ 0, 1 };
inline constexpr ::Vector2 down{ 0, -1 };
}
namespace Quaternion
{
inline constexpr ::Quaternion identity{};
}
namespace Color
{
inline constexpr ::Color black{ 0, 0, 0 };
inline constexpr ::Color blue{ 0, 0, 1 };
// Black with an alpha of 0. The other colours leave the fourth component to the type's default.
inline constexpr ::Color clear{ 0, 0, 0, 0 };
inline constexpr ::Color cyan{ 0, 1, 1 };
inline constexpr ::Color gray{ 0.5f, 0.5f, 0.5f };
inline constexpr ::Color green{ 0, 1, 0 };
// A copy of the line above, so gray has to be declared first.
inline constexpr ::Color grey = gray;
inline constexpr ::Color magenta{ 1, 0, 1 };
inline constexpr ::Color red{ 1, 0, 0 };
inline constexpr ::Color white{ 1, 1, 1 };
// About 0.922 and 0.016. The divisor must stay a float: 235 / 255 in whole numbers is 0, which
// would turn this into red.
inline constexpr ::Color yellow{ 1, 235 / 255.f, 4 / 255.f };
}
}
