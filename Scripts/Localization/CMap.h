// CMap.h
// The sets of fonts: each has the letters of some languages.
#pragma once

namespace CMap
{
inline constexpr char LATIN[] = "latin";
inline constexpr char CYRILLIC[] = "cyrillic";
inline constexpr char FRENCH[] = "french";
inline constexpr char TURKISH[] = "turkish";
inline constexpr char THAI[] = "thai";
inline constexpr char JAPANESE[] = "japanese";
inline constexpr char KOREAN[] = "korean";
inline constexpr char CHINESE_SIMPL[] = "chinese_simpl";
inline constexpr char CHINESE_TRAD[] = "chinese_trad";
}
