// What is heard. The sound library writes it into a file here; it reads its settings only once, so each test has a process of
// its own.

#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Files.h"
#include "Engine/Sound/Sound.h"
#include "Engine/Sound/SoundDevice.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <thread>

namespace
{
constexpr size_t kRate = 44100;

class Loudspeaker
{
public:
    explicit Loudspeaker(const std::string& file)
    {
        Plug(file);
        Files::WriteText(mFolder + "alsoft.conf", "channels = stereo\nsample-type = int16\nfrequency = 44100\ndither = false\n[wave]\nfile = " + mFolder + "heard.wav\n");
        setenv("ALSOFT_CONF", (mFolder + "alsoft.conf").c_str(), 1);
        setenv("ALSOFT_DRIVERS", "wave", 1);
        Logging::SetQuiet(true);
        Engine::Start({ .window = false });
    }

    // "/dev/full" takes the device away, as the restart of a sound server does.
    void Plug(const std::string& file) const
    {
        std::filesystem::remove(mFolder + "heard.wav");
        std::filesystem::create_symlink(file, mFolder + "heard.wav");
    }

    std::vector<uint32_t> Heard() const                             // both channels of each moment; 0: silence
    {
        constexpr size_t kHead = 128;
        Bytes bytes;
        Files::Read(mFolder + "heard.wav", bytes);
        std::vector<uint32_t> moments(bytes.size() > kHead ? (bytes.size() - kHead) / sizeof(uint32_t) : 0);
        if (!moments.empty())
            std::memcpy(moments.data(), bytes.data() + kHead, moments.size() * sizeof(uint32_t));
        return moments;
    }

    template <class Condition> static bool WaitUntil(const Condition& holds)
    {
        for (int i = 0; i < 6000 && !holds(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        return holds();
    }

private:
    std::string mFolder = testing::TempDir();
};

bool IsSounding(uint32_t moment) { return moment != 0; }

bool IsHeardFromANewDevice(const std::string& group)
{
    const Loudspeaker loudspeaker("/dev/full");
    Sound::Play(group);
    if (!Loudspeaker::WaitUntil([] { return !SoundDevice::IsConnected(); }))
        return false;
    loudspeaker.Plug(testing::TempDir() + "new.wav");
    return Loudspeaker::WaitUntil([&] {
        Engine::Step(0.1);
        return std::ranges::any_of(loudspeaker.Heard(), &IsSounding);
    });
}

// In seconds that pass for the device: the machine may be busy.
float SecondsHeardWithoutAFrame()
{
    const Loudspeaker loudspeaker(testing::TempDir() + "new.wav");
    Sound::Play("FarmAmbientDay");
    Engine::Step(0.1);
    Loudspeaker::WaitUntil([&] { return loudspeaker.Heard().size() > 3 * kRate; });
    return static_cast<float>(std::ranges::count_if(loudspeaker.Heard(), &IsSounding)) / kRate;
}
}

TEST(SoundDeviceDeathTest, WhatLastsIsHeardAgainFromANewDevice)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    for (const char* group : { "FarmAmbientDay", "Rain" })          // unpacked while it plays, and as a whole
        EXPECT_EXIT(std::_Exit(IsHeardFromANewDevice(group) ? 0 : 1), testing::ExitedWithCode(0), "") << group;
}

TEST(SoundDeviceDeathTest, MusicGoesOnThroughALongFrame)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(std::_Exit(SecondsHeardWithoutAFrame() > 1 ? 0 : 1), testing::ExitedWithCode(0), "");
}
