#include "Engine/Sound/SoundGroups.h"

#include "Engine/Core/Log.h"
#include "Engine/Files/Data.h"
#include "Engine/Files/Files.h"

#include <algorithm>
#include <random>

const SoundVariation* SoundGroup::Find(const std::string& name) const
{
    const auto found = std::find_if(variations.begin(), variations.end(), [&](const SoundVariation& v) { return v.name == name; });
    return found == variations.end() ? nullptr : &*found;
}

const SoundVariation* SoundGroup::Choose() const
{
    // Dice of their own: a seeded game must not take another course because something was heard.
    static std::minstd_rand dice;
    float whole = 0;
    for (const SoundVariation& variation : variations)
        whole += variation.weight;
    float left = std::uniform_real_distribution<float>(0, 1)(dice) * whole;
    for (const SoundVariation& variation : variations)
        if ((left -= variation.weight) < 0)
            return &variation;
    return variations.empty() ? nullptr : &variations.back();
}

static float Number(const Data& data, std::string_view name, float otherwise)
{
    return static_cast<float>(data[name].number(otherwise));
}

static SoundGroup ReadGroup(const Data& data, const std::string& folder)
{
    SoundGroup group;
    if (!data["bus"].text().empty())
        group.bus = data["bus"].text();
    for (const Data& item : data["variations"].items())
        group.variations.push_back({ item["name"].text(), folder + item["file"].text(), Number(item, "volume", 1), Number(item, "pitch", 1),
                                     item["loop"].flag(), std::max(0.f, Number(item, "weight", 1)) });
    return group;
}

SoundGroups SoundGroups::Read(const std::string& folder)
{
    SoundGroups result;
    const std::string path = folder + "groups.json";
    std::string text;
    if (!Files::ReadText(path, text))
    {
        LogWarning("There are no sounds: " + path + " can't be read");
        return result;
    }
    try
    {
        const Data data = Data::Parse(text, path);
        for (const auto& [name, bus] : data["buses"].members())
            result.buses.emplace_back(name, Number(bus, "volume", 1));
        for (const auto& [name, group] : data["groups"].members())
            result.groups[name] = ReadGroup(group, folder);
    }
    catch (const DataError& error)
    {
        LogError(error.what());
    }
    return result;
}
