#include "Scripts/SaveGame/SaveGameValueSerializer.h"

#include "Engine/Core/Log.h"

#include <charconv>

void SaveGameValueSerializer::WarnOfUnknown(const std::string& name) { LogWarning("Left out of a saved value, since nobody knows it: '" + name + "'"); }

// A line break in a name would shift all fields after it.
std::string SaveGameValueSerializer::WriteRecord(const std::vector<std::string>& fields)
{
    std::vector<std::string> lines;
    for (const std::string& field : fields)
        lines.push_back(Text::Replace(field, "\n", " "));
    return Text::Join(lines, "\n");
}

std::vector<std::string> SaveGameValueSerializer::ReadRecord(const std::string& text)
{
    if (text.empty())
        throw SavedTextError("an empty record");
    return Text::Split(text, "\n", false);
}

std::string SavedText<CountedNumbers>::Write(const CountedNumbers& numbers)
{
    return std::to_string(numbers.size()) + "," + SaveGameValueSerializer::WriteList(numbers, ",");
}

CountedNumbers SavedText<CountedNumbers>::Read(const std::string& text)
{
    CountedNumbers numbers = SaveGameValueSerializer::ReadList<CountedNumbers>(text, ",");
    if (numbers.empty() || numbers[0] < 0 || static_cast<size_t>(numbers[0]) >= numbers.size())
        throw SavedTextError("fewer numbers than it says: '" + text + "'");
    numbers.resize(static_cast<size_t>(numbers[0]) + 1);
    numbers.erase(numbers.begin());
    return numbers;
}

std::string SavedText<double>::Write(const double& value) { return Format("{0:0.0000}", value); }

double SavedText<double>::Read(const std::string& text)
{
    double value = SavedText<float>::Read(text);                // throws when it's none
    const std::string digits = Text::Trim(text);
    std::from_chars(digits.data(), digits.data() + digits.size(), value);
    return value;
}
