/*
 * Turns a sheep's saved values into a text record and back. Fields ties references to the members
 * in one fixed order, which Write and Read share, so a value returns to the member it came from.
 */
#include "Scripts/Sheep/SheepSaveData.h"

#include "Scripts/SaveGame/SaveGameValueSerializer.h"

#include <tuple>

// The lines, in their order.
static auto Fields(auto& data)
{
    // This order is the format: moving or inserting a field shifts what existing records mean,
    // whatever the order in the struct.
    return std::tie(data.name, data.sheepAge, data.gender, data.isBaby, data.woolSize, data.woolColor, data.wool, data.currentHat,
        data.currentHatType, data.mood, data.foodValue, data.waterValue, data.healthValue, data.loveValue, data.heatValue, data.sleepValue,
        data.poisonValue, data.playValue, data.reviveCount);
}

std::string SavedText<SheepSaveData>::Write(const SheepSaveData& data)
{
    return std::apply([](const auto&... fields) { return SaveGameValueSerializer::WriteRecord({ SaveGameValueSerializer::ToSaveGameValue(fields)... }); },
        Fields(data));
}

SheepSaveData SavedText<SheepSaveData>::Read(const std::string& text)
{
    SheepSaveData data;
    const auto fields = Fields(data);
    std::vector<std::string> lines = SaveGameValueSerializer::ReadRecord(text);
    // A shorter record left empty lines out.
    if (lines.size() != std::tuple_size_v<decltype(fields)>)
        std::erase(lines, "");
    size_t line = 0;
    // The comma fold runs from left to right, so each field takes the next line.
    std::apply([&](auto&... field) { (SaveGameValueSerializer::TrySetValue(lines, line++, field), ...); }, fields);
    return data;
}
