// EnumNames.h
// The names of an enumeration's members, which saves and data write. The source of a NAMED_ENUM signs it in:
//
//   static const EnumNames<Resource> names(ResourceMembers);
//
// Two members with one number would be taken for each other: they end the program at its start.
#pragma once

#include "Engine/Core/NamedEnum.h"

#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace EnumRegistry
{
struct Member
{
    int value;
    std::string name;
};
void Add(const std::type_info& type, std::string_view members);         // as written in the source, after those there are
const std::vector<Member>& Members(const std::type_info& type);         // in written order; empty when unknown
const char* Name(const std::type_info& type, int value);                // "" when there is no such member
std::optional<int> Value(const std::type_info& type, std::string_view name);
}

template <class E> class EnumNames
{
public:
    explicit EnumNames(std::string_view members) { EnumRegistry::Add(typeid(E), members); }
};

template <class E> std::string NameOf(E value) { return EnumRegistry::Name(typeid(E), static_cast<int>(value)); }

template <class E> std::optional<E> FromName(std::string_view name)
{
    const std::optional<int> value = EnumRegistry::Value(typeid(E), name);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}

template <class E> std::vector<E> MembersOf()
{
    std::vector<E> values;
    for (const EnumRegistry::Member& member : EnumRegistry::Members(typeid(E)))
        values.push_back(static_cast<E>(member.value));
    return values;
}
