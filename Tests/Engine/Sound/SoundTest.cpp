/*
 * Plays short silent clips from a folder written for each test and follows them through their
 * handles. Time passes only through Steps(), a tenth of a second each, so lengths, pitches and
 * pauses are measured by counting steps until a sound ends. The groups below are made so that each
 * shows one rule of choosing, climbing, looping or failing. The fixture puts its own folder in
 * place of the game's assets and gives the old one back at the end.
 */
#include "Engine/Assets/Assets.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Sound/Sound.h"
#include "Tests/Engine/Core/TestScene.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <set>

using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
constexpr int kRate = 8000;

// One second of silence for every second asked: 16 bits, one channel.
Bytes Wav(float seconds)
{
    // In bytes: one second is 8000 samples of two bytes, 16000 in all.
    const auto size = static_cast<uint32_t>(seconds * kRate) * 2;
    Bytes bytes;
    const auto text = [&](const char* letters) { bytes.insert(bytes.end(), letters, letters + 4); };
    const auto number = [&](uint32_t value, int count) {
        // Lowest byte first, as the WAV format wants it: 8000 in four bytes is 40 1F 00 00 in
        // hexadecimal.
        for (int i = 0; i < count; ++i)
            bytes.push_back(static_cast<uint8_t>(value >> (8 * i)));
    };
    text("RIFF");
    // The size leaves out the first eight bytes of the file: 36 bytes of header remain, then the
    // samples.
    number(36 + size, 4);
    text("WAVE");
    text("fmt ");
    number(16, 4);
    // Format 1 is plain PCM; the next number is the count of channels.
    number(1, 2);
    number(1, 2);
    number(kRate, 4);
    number(kRate * 2, 4);
    number(2, 2);
    number(16, 2);
    text("data");
    number(size, 4);
    // The bytes added are zero, which is silence in 16-bit samples.
    bytes.resize(bytes.size() + size);
    return bytes;
}

// Pitch 2 makes the four seconds of "long" last two, and weight 0 keeps "never" from being drawn.
constexpr const char* kGroups = R"({
  "buses": { "Music": { "volume": 0.6 }, "Sound": { "volume": 0.9 } },
  "groups": {
    "Bah": { "bus": "Sound", "variations": [ { "name": "short", "file": "short.wav" }, { "name": "long", "file": "long.wav", "pitch": 2 },
                                             { "name": "never", "file": "short.wav", "weight": 0 } ] },
    "Loop": { "bus": "Music", "variations": [ { "name": "loop", "file": "short.wav", "loop": true } ] },
    "Tunes": { "bus": "Music", "variations": [ { "name": "1", "file": "short.wav" }, { "name": "2", "file": "short.wav" },
                                               { "name": "3", "file": "short.wav" }, { "name": "4", "file": "short.wav" } ] },
    "Coins": { "climbs": true, "variations": [ { "name": "coin", "file": "short.wav" } ] },
    "Steps": { "spread": 0.1, "variations": [ { "name": "step", "file": "short.wav" } ] },
    "Broken": { "variations": [ { "name": "noise", "file": "noise.wav" }, { "name": "missing", "file": "missing.wav" },
                                { "name": "cut", "file": "cut.wav" } ] },
    "Empty": { "variations": [] }
  }
})";

class SoundTest : public EngineTest
{
protected:
    // The current folder is saved before the body replaces it, because the destructor has to
    // restore it.
    SoundTest() : mAssets(Files::AssetsFolder())
    {
        const std::string folder = testing::TempDir() + "sound-test/";
        std::filesystem::create_directories(folder + "Sounds");
        Files::SetAssetsFolder(folder);
        Files::WriteText(folder + "Sounds/groups.json", kGroups);
        Files::Write(folder + "Sounds/short.wav", Wav(1));
        Files::Write(folder + "Sounds/long.wav", Wav(4));
        Files::WriteText(folder + "Sounds/noise.wav", "RIFF and then nothing");
        Bytes cut = Wav(1);
        // The header still promises 16000 bytes of sound, but fewer than 8000 are left.
        cut.resize(cut.size() / 2);
        Files::Write(folder + "Sounds/cut.wav", cut);
    }
    // Deletes whatever the assets folder is at that moment. It must therefore run before the old
    // folder is set again, or the real assets would be removed, and a test must not point the
    // folder elsewhere.
    ~SoundTest() override
    {
        std::filesystem::remove_all(Files::AssetsFolder());
        Files::SetAssetsFolder(mAssets);
    }

    // Steps of a tenth of a second until it ends.
    static int StepsUntilTheEnd(const SoundHandle& sound)
    {
        int steps = 0;
        // The limit ends the count for a sound that never stops, such as a loop; the result is
        // then 100.
        for (; sound.IsPlaying() && steps < 100; ++steps)
            Steps(1);
        return steps;
    }

private:
    std::string mAssets;
};
}

// Steps are length / pitch + delay, in tenths of a second: 1 / 0.5 gives 20, 1 + 0.5 gives 15, and
// 4 / 2 gives 20. The length reported is that of the clip, whatever the pitch.
TEST_F(SoundTest, EndsAfterTheClipAlsoWithoutADevice)
{
    struct
    {
        SoundOptions options;
        float length;
        int steps;
    } cases[] = {
        { { .variation = "short" }, 1, 10 },
        { { .variation = "short", .pitch = 0.5f }, 1, 20 },
        { { .variation = "short", .delay = 0.5f }, 1, 15 },
        { { .variation = "long" }, 4, 20 },
    };
    for (const auto& c : cases)
    {
        const SoundHandle sound = Sound::Play("Bah", c.options);
        int finished = 0;
        sound.Finished().Add([&] { ++finished; });
        EXPECT_EQ(sound.variation(), c.options.variation);
        EXPECT_FLOAT_EQ(sound.length(), c.length);
        EXPECT_NEAR(StepsUntilTheEnd(sound), c.steps, 1) << c.options.variation;
        // The end is told at the beginning of a later frame, so more steps are needed before
        // counting, and they would also show a second call.
        Steps(2);
        EXPECT_EQ(finished, 1);
    }
    EXPECT_FLOAT_EQ(Sound::Length("Bah", "long"), 4);
    EXPECT_EQ(Sound::Length("Bah", "none"), 0);
}

TEST_F(SoundTest, WhatCannotPlayHasEnded)
{
    // An unknown group, an empty one, an unknown variation and three unusable files. Their handles
    // accept every call, but never play and never report an end.
    for (const auto& [group, variation] : { std::pair("Nothing", ""), std::pair("Empty", ""), std::pair("Bah", "none"), std::pair("Broken", "noise"), std::pair("Broken", "missing"), std::pair("Broken", "cut") })
    {
        const SoundHandle sound = Sound::Play(group, { .variation = variation });
        bool finished = false;
        sound.Finished().Add([&] { finished = true; });
        sound.setVolume(0.5f);
        sound.Stop();
        Steps(2);
        EXPECT_FALSE(sound.IsPlaying() || finished) << group << " " << variation;
    }
}

TEST_F(SoundTest, MistakesOfDesignersNameTheirPlace)
{
    Files::WriteText(Files::AssetsFolder() + "Sounds/groups.json",
        R"({ "groups": { "Bah": { "variations": [ { "name": "short", "file": "short.wav", "volum": 1, "pitch": "high" } ] } } })");
    // Empties the list first, so that only the problems of the new file are compared.
    Assets::TakeProblems();
    // An unknown key and a text in place of a number are reported, yet the sound still plays.
    EXPECT_TRUE(Sound::Play("Bah").IsPlaying());
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre(HasSubstr("groups.json: groups.Bah.variations[0].volum"), HasSubstr("variations[0].pitch")));
}

TEST_F(SoundTest, StopsByHandleGroupAndObject)
{
    SceneObject* stove = SceneObject::Create("stove");
    SceneObject* sheep = SceneObject::Create("sheep");
    const SoundHandle loop = Sound::Play("Loop", { .at = stove });
    const SoundHandle bah = Sound::Play("Bah", { .variation = "long", .at = stove, .follow = true });
    const SoundHandle other = Sound::Play("Loop", { .at = sheep });
    std::string finished;
    loop.Finished().Add([&] { finished += "loop "; });
    bah.Finished().Add([&] { finished += "bah "; });
    // Three seconds: "long" is over after two, while the loops go on.
    Steps(30);
    EXPECT_TRUE(loop.IsPlaying()) << "a loop has no end of its own";

    // Needs both the object and the group to match, so the loop at the sheep goes on.
    Sound::StopAt(stove, "Loop");
    EXPECT_FALSE(loop.IsPlaying());
    EXPECT_EQ(finished, "bah ") << "an end is told at the beginning of a frame";
    Steps(2);
    EXPECT_EQ(finished, "bah loop ");
    EXPECT_TRUE(other.IsPlaying());
    DestroyNow(sheep);
    Steps(1);
    EXPECT_FALSE(other.IsPlaying()) << "a loop ends with its object";

    const SoundHandle last = Sound::Play("Loop");
    Sound::StopGroup("Bah");
    EXPECT_TRUE(last.IsPlaying());
    Sound::StopGroup("Loop");
    EXPECT_FALSE(last.IsPlaying());
}

TEST_F(SoundTest, ChoosesVariationsByWeight)
{
    std::set<std::string> heard;
    // Sixty draws should bring up both variations that have a weight, and never the one without.
    for (int i = 0; i < 60; ++i)
        heard.insert(Sound::Play("Bah").variation());
    EXPECT_EQ(heard, (std::set<std::string>{ "short", "long" }));
}

TEST_F(SoundTest, PlaysEveryTuneBeforeOneComesAgain)
{
    std::string last;
    for (int round = 0; round < 20; ++round)
    {
        std::set<std::string> heard;
        for (int i = 0; i < 4; ++i)
        {
            const std::string tune = Sound::Play("Tunes").variation();
            // The last tune is kept across rounds, so a new round may not begin with the tune that
            // ended the one before.
            EXPECT_NE(tune, last);
            heard.insert(last = tune);
        }
        EXPECT_EQ(heard.size(), 4u);
    }
}

// A higher one is over sooner.
TEST_F(SoundTest, ARowClimbsAndNoStepSoundsLikeTheLast)
{
    const SoundHandle first = Sound::Play("Coins");
    SoundHandle last;
    // The sixth coin in quick succession has twice the pitch, so its second lasts five steps.
    for (int i = 0; i < 5; ++i)
        last = Sound::Play("Coins");                            // an octave
    EXPECT_NEAR(StepsUntilTheEnd(last), 5, 1);
    // The first coin has already played for those five steps and has five of its ten left.
    EXPECT_NEAR(StepsUntilTheEnd(first), 5, 1);
    EXPECT_NEAR(StepsUntilTheEnd(Sound::Play("Coins")), 10, 1);  // a new row

    // A pitch a tenth higher or lower makes one second last about 0.91 to 1.11, hence the limits
    // of 9 and 12 steps.
    std::set<int> lengths;
    for (int i = 0; i < 40; ++i)
        lengths.insert(StepsUntilTheEnd(Sound::Play("Steps")));
    EXPECT_GE(lengths.size(), 2u);
    EXPECT_GE(*lengths.begin(), 9);
    EXPECT_LE(*lengths.rbegin(), 12);
}

TEST_F(SoundTest, StandsStillWithItsBusAndInTheBackground)
{
    ASSERT_EQ(Sound::Buses().size(), 2u);
    SoundBus* bus = Sound::Bus("Sound");
    EXPECT_FLOAT_EQ(Sound::Bus("Music")->designedVolume(), 0.6f);
    bus->setFactor(0.5f);
    // The factor multiplies the designed volume: 0.9 * 0.5.
    EXPECT_FLOAT_EQ(bus->volume(), 0.45f);

    const SoundHandle sound = Sound::Play("Bah", { .variation = "short" });
    Steps(5);
    bus->Pause();
    Steps(20);
    EXPECT_TRUE(sound.IsPlaying());
    bus->Resume();
    ScriptedInput::SetShown(false);
    Steps(20);
    EXPECT_TRUE(sound.IsPlaying());
    ScriptedInput::SetShown(true);
    // Five of ten steps were played before the pause. Neither the twenty steps on a paused bus nor
    // the twenty in the background count, so about five remain.
    EXPECT_NEAR(StepsUntilTheEnd(sound), 5, 1);
}
