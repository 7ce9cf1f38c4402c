// SavedText.h
// The text form of saved values. A class of the game that saves a type of its own specialises
// SavedText for it, beside that type.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Maths/Color.h"

#include <stdexcept>
#include <string>
#include <vector>

class SavedTextError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// Write: value -> text. Read: text -> value; throws SavedTextError when the text doesn't fit.
template <class T, class = void> struct SavedText;

#define SAVED_TEXT(Type)                                                                                                                    \
    template <> struct SavedText<Type>                                                                                                      \
    {                                                                                                                                       \
        static std::string Write(const Type& value);                                                                                        \
        static Type Read(const std::string& text);                                                                                          \
    }

// "Name(a|b|c)" -> its first numbers, for types that are written like that.
std::vector<float> ReadSavedNumbers(const std::string& text, const char* name, const char* separator, size_t count);

SAVED_TEXT(float);
SAVED_TEXT(int);
SAVED_TEXT(int64_t);
SAVED_TEXT(bool);
SAVED_TEXT(std::string);
SAVED_TEXT(Vector2);
SAVED_TEXT(Vector3);
SAVED_TEXT(Color);
SAVED_TEXT(Date);
SAVED_TEXT(ClassInfo);      // reads none unless the class is marked NamedInSaves

template <class E> struct SavedText<E, std::enable_if_t<std::is_enum_v<E>>>
{
    static std::string Write(E value) { return NameOf(value); }
    static E Read(const std::string& text)
    {
        if (const std::optional<E> value = FromName<E>(text))
            return *value;
        throw SavedTextError("no such name: '" + text + "'");
    }
};
