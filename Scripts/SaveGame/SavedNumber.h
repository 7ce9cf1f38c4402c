// SavedNumber.h
// A member of an enumeration that stands in the saves as its number. Its name is understood, too.
#pragma once

#include "Engine/Core/Numbers.h"
#include "Engine/Core/SavedText.h"

template <class E> struct SavedNumber
{
    SavedNumber(E member = {}) : value(member) {}
    operator E() const { return value; }

    E value;
};

template <class E> struct SavedText<SavedNumber<E>>
{
    static std::string Write(const SavedNumber<E>& member) { return std::to_string(static_cast<int>(member.value)); }
    static SavedNumber<E> Read(const std::string& text)
    {
        const std::optional<int64_t> number = Numbers::ReadInt(text);
        return SavedText<E>::Read(number ? NameOf(static_cast<E>(*number)) : text);
    }
};
