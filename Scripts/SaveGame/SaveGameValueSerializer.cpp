#include "Scripts/SaveGame/SaveGameValueSerializer.h"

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
