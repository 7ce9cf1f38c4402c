/*
 * Reads groups of sounds from a groups.json and chooses which variation of a group is played next.
 * Read makes full paths and lifts negative weights to 0, on which Choose relies. Choose keeps
 * nothing itself: the caller holds the list of what was heard and passes it in each time. That
 * list points into the group's variations, so it's valid only while their vector stays unchanged.
 */
#include "Engine/Sound/SoundGroups.h"

#include "Engine/Assets/AssetProblems.h"
#include "Engine/Assets/DataReader.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Files.h"

#include <algorithm>

const SoundVariation* SoundGroup::Find(const std::string& name) const
{
    const auto found = std::find_if(variations.begin(), variations.end(), [&](const SoundVariation& v) { return v.name == name; });
    return found == variations.end() ? nullptr : &*found;
}

const SoundVariation* SoundGroup::Choose(Heard& heard, Dice& dice) const
{
    const auto weight = [&](const SoundVariation& variation) { return std::ranges::find(heard, &variation) == heard.end() ? variation.weight : 0; };
    float whole = 0;
    for (const SoundVariation& variation : variations)
        whole += weight(variation);
    // Stands when all weights come to 0, as for a lone variation that was just heard: it is played
    // again. With nothing heard yet, the first variation takes this part, whatever its weight.
    const SoundVariation* chosen = heard.empty() ? nullptr : heard.back();
    // A draw of 0.5 with weights 1 and 3 gives 2; less 1 leaves 1, less 3 is below 0, so the
    // second is chosen.
    float left = std::uniform_real_distribution<float>(0, 1)(dice) * whole;
    for (const SoundVariation& variation : variations)
        if (!chosen || weight(variation) > 0)
        {
            chosen = &variation;
            if ((left -= weight(variation)) < 0)
                break;
        }
    if (!chosen)
        return nullptr;

    const auto others = std::ranges::count_if(variations, [&](const SoundVariation& variation) { return &variation != chosen && variation.weight > 0; });
    std::erase(heard, chosen);
    heard.push_back(chosen);
    // Of four pieces of music the last three are remembered, which leaves only the fourth to
    // choose. Elsewhere one is remembered.
    if (static_cast<ptrdiff_t>(heard.size()) > (bus == kMusicBus ? std::max<ptrdiff_t>(others, 1) : 1))
        heard.erase(heard.begin());
    return chosen;
}

static const RecordClass<SoundVariation> variationRecord = RecordClass<SoundVariation>("SoundVariation")
    .Field("name", &SoundVariation::name)
    .Field("file", &SoundVariation::file)
    .Field("volume", &SoundVariation::volume)
    .Field("pitch", &SoundVariation::pitch)
    .Field("loop", &SoundVariation::loop)
    .Field("weight", &SoundVariation::weight);
static const RecordClass<SoundGroup> groupRecord = RecordClass<SoundGroup>("SoundGroup")
    .Field("bus", &SoundGroup::bus)
    .Field("spread", &SoundGroup::spread)
    .Field("climbs", &SoundGroup::climbs)
    .Field("variations", &SoundGroup::variations);

static SoundGroup ReadGroup(const PlacedData& data, const std::string& folder)
{
    SoundGroup group;
    DataReader().Read(group, data);
    for (SoundVariation& variation : group.variations)
    {
        variation.file = folder + variation.file;
        variation.weight = std::max(0.f, variation.weight);
    }
    return group;
}

SoundGroups SoundGroups::Read(const std::string& folder)
{
    SoundGroups result;
    // The folder has to end with a slash.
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
            result.buses.emplace_back(name, static_cast<float>(bus["volume"].number(1)));
        const PlacedData groups{ &data["groups"], path + ": groups" };
        for (const auto& [name, group] : groups->members())
        {
            // The right side is worked out first, so a group that throws while being read leaves
            // no empty entry; those before it stay.
            const SoundGroup& read = result.groups[name] = ReadGroup(groups.At(&group, name), folder);
            if (!data["buses"].isNone() && !data["buses"].Find(read.bus))
                AssetProblems::Report(groups.place + "." + name, "there is no bus '" + read.bus + "'");
        }
    }
    catch (const DataError& error)
    {
        LogError(error.what());
    }
    return result;
}
