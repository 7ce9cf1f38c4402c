// EnumNames.h
// The names of an enumeration's members: saves and data write them.
//
//   static const EnumNames<Resource> names = { { Resource::HappyStars, "HappyStars" }, ... };
#pragma once

#include <initializer_list>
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
    const char* name;
};
void Add(const std::type_info& type, std::vector<Member> members);
const std::vector<Member>& Members(const std::type_info& type);         // in written order; empty when unknown
const char* Name(const std::type_info& type, int value);                // "" when there is no such member
std::optional<int> Value(const std::type_info& type, std::string_view name);
}

template <class E> class EnumNames
{
public:
    struct Member
    {
        E value;
        const char* name;
    };
    EnumNames(std::initializer_list<Member> members)
    {
        std::vector<EnumRegistry::Member> list;
        for (const Member& member : members)
            list.push_back({ static_cast<int>(member.value), member.name });
        EnumRegistry::Add(typeid(E), std::move(list));
    }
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
