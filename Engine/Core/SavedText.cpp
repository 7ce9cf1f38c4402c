/*
 * Turns values into the text of a save and back, with a Write and Read pair for each type. Numbers
 * are read through ReadFloat and ReadWhole, which throw SavedTextError for text that is no number
 * or lies out of range. Vectors and colours first go through ReadSavedNumbers, which takes off the
 * name and brackets and splits the rest. Bool and ClassInfo don't throw for text they don't know:
 * they read as false and as none.
 */
#include "Engine/Core/SavedText.h"

#include "Engine/Core/ClassData.h"
#include "Engine/Core/Numbers.h"

namespace
{
// Not an endless one either, nor one that no count of seconds gets away from again.
float ReadFloat(const std::string& text)
{
    constexpr float kMost = 1e9f;                               // 30 years
    // NaN is refused here too, since its comparison with kMost is false.
    if (const std::optional<float> value = Numbers::ReadFloat(text); value && std::abs(*value) <= kMost)
        return *value;
    throw SavedTextError("not a number: '" + text + "'");
}

// Checks the range on the 64-bit number, before a caller narrows it. So 3000000000 read as an int
// throws instead of wrapping round to a negative number.
int64_t ReadWhole(const std::string& text, int64_t low, int64_t high)
{
    const std::optional<int64_t> value = Numbers::ReadInt(text);
    if (!value || *value < low || *value > high)
        throw SavedTextError("not a whole number: '" + text + "'");
    return *value;
}

std::string Four(float value) { return Numbers::Fixed(value, 4); }

// Places and sizes. What lies farther away than any world reaches would break whatever counts with it.
std::vector<float> ReadVector(const std::string& text, const char* name, size_t count)
{
    constexpr float kFarthest = 1e6f;
    const std::vector<float> numbers = ReadSavedNumbers(text, name, "|", count);
    // Checked on either side of zero; exactly 1e6 still passes. Colours don't come through here
    // and have only the limit of ReadFloat.
    for (const float number : numbers)
        if (std::abs(number) > kFarthest)
            throw SavedTextError("out of this world: '" + text + "'");
    return numbers;
}
}

// "Vector2(1.5|2)" loses "Vector2(" and ")", and "1.5|2" splits into 1.5 and 2. The name and
// brackets may be missing. Parts beyond count are left unread, while too few throw, so callers may
// index the result up to count - 1.
std::vector<float> ReadSavedNumbers(const std::string& text, const char* name, const char* separator, size_t count)
{
    const std::string bare = Text::Replace(Text::Replace(text, std::string(name) + "(", ""), ")", "");
    std::vector<float> numbers;
    for (const std::string& part : Text::Split(bare, separator))
        if (numbers.size() < count)
            numbers.push_back(ReadFloat(part));
    if (numbers.size() < count)
        throw SavedTextError(std::string("not a ") + name + ": '" + text + "'");
    return numbers;
}

std::string SavedText<float>::Write(const float& value) { return Four(value); }
float SavedText<float>::Read(const std::string& text) { return ReadFloat(text); }

std::string SavedText<int>::Write(const int& value) { return std::to_string(value); }
int SavedText<int>::Read(const std::string& text) { return static_cast<int>(ReadWhole(text, INT32_MIN, INT32_MAX)); }

std::string SavedText<int64_t>::Write(const int64_t& value) { return std::to_string(value); }
int64_t SavedText<int64_t>::Read(const std::string& text) { return ReadWhole(text, INT64_MIN, INT64_MAX); }

std::string SavedText<bool>::Write(const bool& value) { return value ? "True" : "False"; }
// Only the exact "True" is true; "true", "1" and the empty text read as false.
bool SavedText<bool>::Read(const std::string& text) { return text == "True"; }

std::string SavedText<std::string>::Write(const std::string& value) { return value; }
std::string SavedText<std::string>::Read(const std::string& text) { return text; }

std::string SavedText<Vector2>::Write(const Vector2& v) { return "Vector2(" + Four(v.x) + "|" + Four(v.y) + ")"; }
Vector2 SavedText<Vector2>::Read(const std::string& text)
{
    const std::vector<float> n = ReadVector(text, "Vector2", 2);
    return { n[0], n[1] };
}

std::string SavedText<Vector3>::Write(const Vector3& v) { return "Vector3(" + Four(v.x) + "|" + Four(v.y) + "|" + Four(v.z) + ")"; }
Vector3 SavedText<Vector3>::Read(const std::string& text)
{
    const std::vector<float> n = ReadVector(text, "Vector3", 3);
    return { n[0], n[1], n[2] };
}

std::string SavedText<Color>::Write(const Color& c) { return "Color(" + Four(c.r) + ", " + Four(c.g) + ", " + Four(c.b) + ", " + Four(c.a) + ")"; }
Color SavedText<Color>::Read(const std::string& text)
{
    const std::vector<float> n = ReadSavedNumbers(text, "Color", ",", 4);
    return { n[0], n[1], n[2], n[3] };
}

// Six numbers without padding, with a comma after each one, the last included: "2024,3,9,18,5,0,".
std::string SavedText<Date>::Write(const Date& date)
{
    std::string text;
    for (const int part : { date.year(), date.month(), date.day(), date.hour(), date.minute(), date.second() })
        text += std::to_string(part) + ",";
    return text;
}

Date SavedText<Date>::Read(const std::string& text)
{
    std::vector<int> n;
    for (const std::string& part : Text::Split(text, ","))
        if (n.size() < 6)
            n.push_back(SavedText<int>::Read(part));
    if (n.size() < 6)
        throw SavedTextError("not a date: '" + text + "'");
    return Date(n[0], n[1], n[2], n[3], n[4], n[5]);
}

std::string SavedText<ClassInfo>::Write(const ClassInfo& info) { return info.name(); }

// Takes full names of registered classes only. The inner loop climbs from the class through its
// bases, so a mark on a base admits the classes derived from it too. Write doesn't ask for the
// mark: an unmarked class is written but comes back as none.
ClassInfo SavedText<ClassInfo>::Read(const std::string& text)
{
    for (const ClassData* data : Registry::All())
        if (data->registered && data->name == text)
            for (ClassInfo info(data); info; info = info.base())
                if (info.data()->namedInSaves)
                    return ClassInfo(data);
    return {};
}
