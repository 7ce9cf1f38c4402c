// LanguageCodes.h
// The languages that the game speaks, as locales and text files name them.
#pragma once

namespace Language
{
inline constexpr char GERMAN[] = "de";
inline constexpr char ENGLISH[] = "en";
inline constexpr char FRENCH[] = "fr";
inline constexpr char SPANISH[] = "es";
inline constexpr char RUSSIAN[] = "ru";
inline constexpr char BRAZILIAN_PORT[] = "pt";
inline constexpr char ITALIAN[] = "it";
inline constexpr char TURKISH[] = "tr";
inline constexpr char DUTCH[] = "nl";
inline constexpr char THAI[] = "th";
inline constexpr char TRAIDIONAL_CHINESE[] = "zh_TW";
inline constexpr char SIMPLIFIED_CHINESE[] = "zh";
inline constexpr char KOREAN[] = "ko";
inline constexpr char JAPANESE[] = "ja";
}
