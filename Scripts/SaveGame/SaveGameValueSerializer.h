// SaveGameValueSerializer.h
// Saved values as texts and back: the forms of collections, on top of SavedText. Types of the game
// specialise SavedText beside their class; SavedLines helps those that write one line an entry.
#pragma once

#include "Engine/Core/Numbers.h"
#include "Engine/Core/SavedText.h"

#include <deque>
#include <map>
#include <vector>

namespace SaveGameValueSerializer
{
template <class T> std::string ToSaveGameValue(const T& value) { return SavedText<T>::Write(value); }
// Throws SavedTextError when the text doesn't fit.
template <class T> T FromSaveGameValue(const std::string& text) { return SavedText<T>::Read(text); }

// For records whose fields stand one after the other: a missing one keeps its default.
template <class T> T TryGetValue(const std::vector<std::string>& input, size_t index, const T& defaultValue)
{
    return index < input.size() ? FromSaveGameValue<T>(input[index]) : defaultValue;
}
template <class T> void TrySetValue(const std::vector<std::string>& input, size_t index, T& output)
{
    if (index < input.size())
        output = FromSaveGameValue<T>(input[index]);
}
}
