// What the ear gets isn't always the same.

#include "Engine/Files/Files.h"
#include "Engine/Files/VorbisFile.h"
#include "Engine/Sound/SoundGroups.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

namespace
{
// Signals that are known by sounding the same each time, and what happens once in a long while.
const std::set<std::string> kAlwaysTheSame = {
    "AdventureJingle", "ArrowAppear", "Beam", "Button", "CameraClick", "IncreasePasture", "LevelUp", "LogoPopup", "MusicSliderSound", "ResurrectionBeam",
    "RewardItemAppears", "RewardItemAppearsRepeat", "ShopItemBuy", "ShopItemClose", "ShopItemOpen", "SnowTrain", "Snowman", "SoundEffectsSliderSound",
};

// Read on the first call and shared by the tests of this process, so references into it stay valid
// while they run.
const std::map<std::string, SoundGroup>& Groups()
{
    static const SoundGroups groups = SoundGroups::Read(Files::AssetsFolder() + "Sounds/");
    return groups.groups;
}

int Loudest(const std::vector<int16_t>& samples, size_t first, size_t end)
{
    int loudest = 0;
    // Counts samples, not moments, and stops at the end of the data. Widening to int lets -32768
    // become 32768, which 16 bits can't hold.
    for (size_t i = first; i < std::min(end, samples.size()); ++i)
        loudest = std::max(loudest, std::abs(int(samples[i])));
    return loudest;
}
}

TEST(ShippedSounds, OfAKindDiffer)
{
    // The key is the sound itself and the value the first file that had it, so equal recordings
    // are found across groups too.
    std::map<std::vector<int16_t>, std::string> heard;
    for (const auto& [name, group] : Groups())
    {
        const bool loops = std::ranges::all_of(group.variations, &SoundVariation::loop);
        EXPECT_TRUE(group.variations.size() > 1 || loops || kAlwaysTheSame.contains(name)) << name << " has only one variation";
        for (const SoundVariation& variation : group.variations)
        {
            VorbisFile file;
            std::string problem;
            ASSERT_TRUE(file.Open(variation.file, problem)) << variation.file << ": " << problem;
            std::vector<int16_t> start(static_cast<size_t>(4 * file.rate() * file.channels()));       // four seconds tell them apart
            // Read() counts moments, while the vector counts samples of all channels. At 44100 Hz
            // in stereo, 176400 moments are asked for; a file of one second gives 44100, and the
            // vector shrinks to 88200 samples.
            start.resize(file.Read(start.data(), static_cast<size_t>(4 * file.rate())) * static_cast<size_t>(file.channels()));
            const bool whole = start.size() == file.frames() * static_cast<size_t>(file.channels());
            // Only if the whole file fits is the end of the vector the end of the sound. Loops are
            // left out, as their end runs into their start.
            if (whole && !variation.loop)
            {
                const int loudest = Loudest(start, 0, start.size());
                // The first two samples may have a tenth of the peak: at most 2000 if the loudest
                // is 20000.
                EXPECT_LE(Loudest(start, 0, 2), loudest / 10) << variation.file << " starts with a click";
                EXPECT_LE(Loudest(start, start.size() - 2, start.size()), loudest / 10) << variation.file << " ends with a click";
            }
            // The samples are moved into the map, so this has to be their last use. If they were
            // there already, the entry returned names the earlier file.
            const auto [other, isNew] = heard.emplace(std::move(start), variation.file);
            EXPECT_TRUE(isNew) << variation.file << " sounds like " << other->second;
        }
    }
}

TEST(ShippedSounds, MusicAndAirLastLong)
{
    for (const char* place : { "Farm", "Pirate", "WildWest", "Winter" })
        for (const char* light : { "Day", "Night" })
            for (const auto& [kind, pieces] : { std::pair("Music", 2u), std::pair("Ambient", 1u) })
            {
                // Gives names such as "FarmMusicDay". Music needs two pieces or more, ambience
                // one, and each must last a minute.
                const std::string name = std::string(place) + kind + light;
                ASSERT_TRUE(Groups().contains(name)) << name;
                EXPECT_GE(Groups().at(name).variations.size(), pieces) << name;
                for (const SoundVariation& variation : Groups().at(name).variations)
                {
                    VorbisFile file;
                    std::string problem;
                    EXPECT_TRUE(file.Open(variation.file, problem) && file.length() >= 60) << variation.file;
                }
            }
}

TEST(VorbisFile, IsReadInPiecesAndAnew)
{
    VorbisFile file;
    std::string problem;
    ASSERT_TRUE(file.Open(Files::AssetsFolder() + "Sounds/Button/sfx_button_1.ogg", problem)) << problem;
    ASSERT_EQ(file.channels(), 1);
    std::vector<int16_t> whole(file.frames());
    EXPECT_EQ(file.Read(whole.data(), whole.size()), whole.size());
    EXPECT_EQ(file.Read(whole.data(), 1), 0u);

    file.Rewind();
    // The spare room lets a reader that runs past the end give a longer result, which the
    // comparison would show.
    std::vector<int16_t> pieces(file.frames() + 1000);
    size_t read = 0;
    // Asks for 700 at a time, which need not divide the length; a read of 0 ends the loop.
    while (const size_t got = file.Read(pieces.data() + read, std::min<size_t>(700, pieces.size() - read)))
        read += got;
    pieces.resize(read);
    EXPECT_EQ(pieces, whole);

    // A file that isn't a sound fails to open, and the length of the one opened before must not
    // linger.
    EXPECT_FALSE(file.Open(Files::AssetsFolder() + "Sounds/groups.json", problem));
    EXPECT_EQ(file.length(), 0);
}
