// NamedEnum.h
// An enumeration that keeps its members as written, so that their names needn't be listed a second time (EnumNames.h).
// It may stand in a class, too. Numbers are written out: 'Gem = 4', not 'Gem = Wood + 1'.
//
//   NAMED_ENUM(Resource, HappyStars, Petals, Gem = 4);
#pragma once

#define NAMED_ENUM(Enum, ...)               \
    enum class Enum : int { __VA_ARGS__ };  \
    [[maybe_unused]] static constexpr const char* Enum##Members = #__VA_ARGS__

// The members of one that its class only declares. A list that grows stands in a header of its own, for those who name
// its members; all others do with 'enum class Enum : int;'.
#define NAMED_ENUM_OF(Class, Enum, ...)             \
    enum class Class::Enum : int { __VA_ARGS__ };   \
    [[maybe_unused]] static constexpr const char* Enum##Members = #__VA_ARGS__
