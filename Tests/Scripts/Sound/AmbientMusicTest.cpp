// What is heard in the menu, by day, by night and in between.

#include "Engine/Core/Time.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Sound/AmbientMusicController.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Tests/Engine/Assets/TestAssets.h"

// Builds a scene with a clock, the game's states and the music controller from files it writes
// itself. The tests set a time, a place or a sound state, let frames pass, and look at which
// groups play and how loud they are.
class AmbientMusicTest : public AssetsTest
{
protected:
    AmbientMusicTest()
    {
        // Two places, three kinds and two lights give twelve groups, such as FarmMusicDay. Each
        // adds a trailing comma, which the looping Menu group after them makes valid JSON.
        std::string groups;
        for (const char* place : { "Farm", "Pirate" })
            for (const char* kind : { "Music", "Ambient", "Highlight" })
                for (const char* light : { "Day", "Night" })
                    groups += Group(std::string(place) + kind + light, false) + ", ";
        Write("Sounds/groups.json", "{\"groups\": {" + groups + Group("Menu", true) + "}}");
        Files::Write(Files::AssetsFolder() + "Sounds/sound.wav", TwoSeconds());
        // The light rises from 0 to 1 between 0.2 and 0.3 of the day and falls again between 0.7
        // and 0.8. A day has 1000 seconds, so 0.1 of it is 100 seconds. Least and greatest delays
        // are equal, which leaves nothing to chance.
        Write("Scenes/Music.json", R"({"objects": [
            {"name": "Clock", "components": {"DayController": {"dayDuration": 1000, "sunPosition": {"linear": [[0.2, 0], [0.3, 1], [0.7, 1], [0.8, 0]]}}}},
            {"name": "States", "components": {"StateHandler": {}, "EnvironmentsManager": {}}},
            {"name": "Music", "components": {"AmbientMusicController": {"menuMusicGroup": "Menu",
                "minMusicDelay": 10, "maxMusicDelay": 10, "minHighlightDelay": 5, "maxHighlightDelay": 5, "soundgroupsForEnvironment": [)" +
            Environment("kFarm", "Farm") + ", " + Environment("kPirate", "Pirate") + "]}}}]}");
        Scenes::Load("Music");
        Steps(1);
        RealTimesystem::Spawn();
        music = Scenes::First<AmbientMusicController>();
    }

    // Frames of an eighth of a second; the half added before the cast rounds to the nearest count,
    // so 1.5 seconds are 12 frames.
    static void Play(float seconds) { Steps(static_cast<int>(seconds * 8 + 0.5f), 0.125); }
    // Returns once the change to the game's sounds is over: a second and a half covers fading out
    // and fading in, so volumes can be compared right after it.
    void StartGame(float time)
    {
        Scenes::First<DayController>()->setTimeValue(time);
        Scenes::First<StateHandler>()->SetState(StateHandler::State::Game);
        music->FadeMusic(AmbientMusicController::SoundState::kGame);
        Play(1.5f);
    }
    static bool Plays(const std::string& group) { return Sound::Playing(group).IsPlaying(); }

    AmbientMusicController* music = nullptr;

private:
    static std::string Group(const std::string& name, bool loop)
    {
        return "\"" + name + R"(": {"bus": "Music", "variations": [{"name": "sound", "file": "sound.wav", "loop": )" + (loop ? "true" : "false") + "}]}";
    }
    // Joins field and light into a key and place, group and light into its value, for example
    // "ambientHighlightNight": "PirateHighlightNight".
    static std::string Environment(const std::string& environment, const std::string& name)
    {
        std::string text = "{\"environment\": \"" + environment + "\"";
        for (const auto& [field, group] : { std::pair("music", "Music"), std::pair("ambient", "Ambient"), std::pair("ambientHighlight", "Highlight") })
            for (const std::string light : { "Day", "Night" })
                text += ", \"" + std::string(field) + light + "\": \"" + name + group + light + "\"";
        return text + "}";
    }
    // A WAV file in memory: one channel of 16 bits at 8000 samples a second, so two seconds take
    // 32000 bytes. The header has to agree with that size, or the length that the pauses are
    // counted with would be wrong.
    static Bytes TwoSeconds()
    {
        constexpr uint32_t kRate = 8000;
        constexpr uint32_t kSize = 2 * kRate * 2;
        Bytes bytes;
        const auto add = [&](std::string_view text) { bytes.insert(bytes.end(), text.begin(), text.end()); };
        // Writes the lowest byte first, as WAV wants it: 8000 in four bytes becomes 64, 31, 0, 0.
        const auto number = [&](uint32_t value, int count) {
            for (int i = 0; i < count; ++i)
                bytes.push_back(static_cast<uint8_t>(value >> (8 * i)));
        };
        add("RIFF"), number(36 + kSize, 4), add("WAVEfmt "), number(16, 4);
        number(1, 2), number(1, 2), number(kRate, 4), number(kRate * 2, 4), number(2, 2), number(16, 2);
        add("data"), number(kSize, 4);
        // The added bytes are zero, which is silence in 16-bit samples.
        bytes.resize(bytes.size() + kSize);
        return bytes;
    }
};

TEST_F(AmbientMusicTest, FadesThroughSilence)
{
    Steps(3, 0.1875);
    music->FadeMusic(AmbientMusicController::SoundState::kMenu);
    struct
    {
        int frames;
        float volume;
        // The menu begins in the silent middle, not before. From there two frames bring half the
        // volume back, a quarter each, so fading in takes 0.75 seconds.
        bool plays;
    } cases[] = { { 1, 0.5f, false }, { 2, 0, true }, { 2, 0.5f, true }, { 3, 1, true } };
    for (const auto& c : cases)
    {
        Steps(c.frames, 0.1875);
        EXPECT_NEAR(Sound::masterVolume(), c.volume, 0.001f);
        EXPECT_EQ(Plays("Menu"), c.plays);
    }
}

TEST_F(AmbientMusicTest, PiecesFollowEachOtherWithPauses)
{
    StartGame(0.5f);
    EXPECT_TRUE(Plays("FarmAmbientDay"));
    EXPECT_FALSE(Plays("FarmAmbientNight"));
    int pieces = 0;
    int birds = 0;
    bool played = false;
    bool sang = false;
    // Looks once a second and counts a piece when it plays now but didn't a second ago. Clips last
    // two seconds and pauses are longer than one, so neither slips between two looks. Music begins
    // near 10, 22 and 34; the next would come at 46. Highlights come every seven seconds, the
    // sixth too close to the end to count on.
    for (int second = 0; second < 40; ++second)
    {
        Play(1);
        pieces += Plays("FarmMusicDay") && !played;
        birds += Plays("FarmHighlightDay") && !sang;
        played = Plays("FarmMusicDay");
        sang = Plays("FarmHighlightDay");
    }
    EXPECT_EQ(pieces, 3);                           // ten seconds of pause, two of music
    EXPECT_GE(birds, 5);
    // The clip is two seconds long and its group doesn't loop, so after forty seconds the ambience
    // sounds because it is kept going.
    EXPECT_TRUE(Plays("FarmAmbientDay"));

    music->FadeMusic(AmbientMusicController::SoundState::kMenu);
    // Longer than both delays, so a piece still planned for the farm would be heard here.
    Play(20);
    EXPECT_TRUE(Plays("Menu"));
    for (const char* group : { "FarmMusicDay", "FarmHighlightDay", "FarmAmbientDay" })
        EXPECT_FALSE(Plays(group)) << group;
}

TEST_F(AmbientMusicTest, MixesDayAndNightByTheLight)
{
    StartGame(0.6f);
    auto* clock = Scenes::First<DayController>();
    struct
    {
        // Day is as loud as the light and night takes the rest: at 0.725 a quarter of the dusk is
        // over, which gives 0.75 and 0.25. A group with no share must be stopped, not play at
        // zero. The half second played moves the light by at most 0.005, within the tolerance.
        float time, day, night;
    } cases[] = { { 0.725f, 0.75f, 0.25f }, { 0.775f, 0.25f, 0.75f }, { 0.85f, 0, 1 }, { 0.225f, 0.25f, 0.75f }, { 0.5f, 1, 0 } };
    for (const auto& c : cases)
    {
        clock->setTimeValue(c.time);
        Play(0.5f);
        for (const auto& [group, volume] : { std::pair("FarmAmbientDay", c.day), std::pair("FarmAmbientNight", c.night) })
        {
            EXPECT_EQ(Plays(group), volume > 0) << group << " at " << c.time;
            if (Plays(group))
                EXPECT_NEAR(Sound::Playing(group).volume(), volume, 0.01f) << group << " at " << c.time;
        }
    }
}

TEST_F(AmbientMusicTest, MusicWaitsForTheLightToChange)
{
    // At both times the light is at one half. The ten seconds of delay are long over when the
    // first check comes, so it is the nearing change that holds the music back.
    for (const float change : { 0.75f, 0.25f })
    {
        StartGame(change - 0.025f);                 // 25 seconds before it, less the second half of the fade
        Play(22);
        EXPECT_FALSE(Plays("FarmMusicDay") || Plays("FarmMusicNight")) << change;
        Play(3);
        EXPECT_TRUE(Plays("FarmMusicDay") || Plays("FarmMusicNight")) << change;
    }
}

TEST_F(AmbientMusicTest, ChangesWithThePlace)
{
    StartGame(0.5f);
    auto* environments = Scenes::First<EnvironmentsManager>();
    environments->SetCurrentEnvironment(Environments::kPirate);
    environments->OnEnvironmentChanged(false);
    Play(1.5f);
    EXPECT_TRUE(Plays("PirateAmbientDay"));
    EXPECT_FALSE(Plays("FarmAmbientDay"));
}

TEST_F(AmbientMusicTest, LoadingAgainRestoresTheVolume)
{
    music->FadeMusic(AmbientMusicController::SoundState::kMenu);
    Play(1);
    EXPECT_LT(Sound::masterVolume(), 1);
    // The load falls into the middle of a fade. The master volume outlives the scene, so without
    // being restored it would stay low with nobody left to raise it.
    Scenes::Load("Music");
    Steps(2);
    EXPECT_EQ(Sound::masterVolume(), 1);
}
