// SaveGameValueSerializer.h
// Saved values as texts and back. SavedText has the simple forms; here are those of collections, and of
// seconds that add up for days. Include this in sources that save one.
//
// A type of the game specialises SavedText beside its class. In a list each of them then has a line
// of its own.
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

// A newer game has more names, and its saves come here through the cloud: what bears one is left out, with a warning, and
// the rest is kept.
void WarnOfUnknown(const std::string& name);
template <class T> bool IsKnown(const std::string& text)
{
    if constexpr (std::is_enum_v<T>)
        if (!FromName<T>(text))
            return WarnOfUnknown(text), false;
    return true;
}

// A record is written as one line for each field. An empty or missing line leaves the field's default.
std::string WriteRecord(const std::vector<std::string>& fields);
std::vector<std::string> ReadRecord(const std::string& text);       // throws for an empty text
template <class T> T TryGetValue(const std::vector<std::string>& input, size_t index, const T& defaultValue)
{
    return index < input.size() && !input[index].empty() && IsKnown<T>(input[index]) ? FromSaveGameValue<T>(input[index]) : defaultValue;
}
template <class T> void TrySetValue(const std::vector<std::string>& input, size_t index, T& output)
{
    output = TryGetValue(input, index, output);
}

// What follows each element of a list.
template <class T> constexpr const char* kAfterElement = "\n";
template <> inline constexpr const char* kAfterElement<int> = ",";
template <> inline constexpr const char* kAfterElement<ClassInfo> = ",";
template <> inline constexpr const char* kAfterElement<Date> = "||";

template <class List> std::string WriteList(const List& list, const char* afterElement)
{
    std::string text;
    for (const auto& element : list)
        text += ToSaveGameValue(element) + afterElement;
    return text;
}
template <class List> List ReadList(const std::string& text, const char* afterElement)
{
    List list;
    for (const std::string& piece : Text::Split(text, afterElement))
        if (IsKnown<typename List::value_type>(piece))
            list.push_back(FromSaveGameValue<typename List::value_type>(piece));
    return list;
}
}

template <class T> struct SavedText<std::vector<T>>
{
    static std::string Write(const std::vector<T>& list) { return SaveGameValueSerializer::WriteList(list, SaveGameValueSerializer::kAfterElement<T>); }
    static std::vector<T> Read(const std::string& text)
    {
        return SaveGameValueSerializer::ReadList<std::vector<T>>(text, SaveGameValueSerializer::kAfterElement<T>);
    }
};

// A queue, the front first.
template <class T> struct SavedText<std::deque<T>>
{
    static std::string Write(const std::deque<T>& queue) { return SaveGameValueSerializer::WriteList(queue, "\n"); }
    static std::deque<T> Read(const std::string& text) { return SaveGameValueSerializer::ReadList<std::deque<T>>(text, "\n"); }
};

// Amounts by name: "HappyStars 120,Wool 4,". Anything else by name has lines: "kFarm,2||-1".
template <class K, class V> struct SavedText<std::map<K, V>>
{
    static constexpr bool kAmounts = std::is_same_v<V, int>;
    static constexpr const char* kAfterKey = kAmounts ? " " : ",";
    static constexpr const char* kAfterEntry = kAmounts ? "," : "\n";

    static std::string Write(const std::map<K, V>& map)
    {
        std::string text;
        for (const auto& [key, value] : map)
            text += SavedText<K>::Write(key) + kAfterKey + SavedText<V>::Write(value) + kAfterEntry;
        return text;
    }
    static std::map<K, V> Read(const std::string& text)
    {
        std::map<K, V> map;
        for (const std::string& entry : Text::Split(text, kAfterEntry))
        {
            const std::vector<std::string> parts = Text::Split(entry, kAfterKey);
            if (parts.size() < 2)
                throw SavedTextError("not an entry: '" + entry + "'");
            const V value = SavedText<V>::Read(parts[1]);
            if (SaveGameValueSerializer::IsKnown<K>(parts[0]) && !map.emplace(SavedText<K>::Read(parts[0]), value).second)
                throw SavedTextError("one too many: '" + entry + "'");
        }
        return map;
    }
};

// A list of numbers whose text begins with their count.
struct CountedNumbers : std::vector<int>
{
    using std::vector<int>::vector;
};
SAVED_TEXT(CountedNumbers);
SAVED_TEXT(double);                                         // as a float, with all its digits
