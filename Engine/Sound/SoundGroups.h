// SoundGroups.h
// What designers wrote of the sounds: which variations a group has, how they sound and on which bus.
#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

class Data;

inline constexpr const char* kMusicBus = "Music";

struct SoundVariation
{
    std::string name;
    std::string file;                   // full path
    float volume = 1;
    float pitch = 1;
    bool loop = false;
    float weight = 1;                   // how often it is chosen, compared with the others
};

struct SoundGroup
{
    std::string bus = "Sound";
    float spread = 0;                   // how much higher or lower it may be each time: 0.05 is nearly a semitone
    bool climbs = false;                // in a quick row each is a note higher: what is collected
    std::vector<SoundVariation> variations;

    const SoundVariation* Find(const std::string& name) const;
    // By chance, but not the last one again while there are others. Of music it's the one that wasn't heard for longest.
    // None when there's nothing to choose from.
    using Heard = std::vector<const SoundVariation*>;
    using Dice = std::minstd_rand;
    const SoundVariation* Choose(Heard& heard, Dice& dice) const;
};

struct SoundGroups
{
    std::vector<std::pair<std::string, float>> buses;   // designed volumes, in written order
    std::map<std::string, SoundGroup> groups;

    // From a folder with a groups.json. A problem is logged, and what could be read serves.
    static SoundGroups Read(const std::string& folder);
};
