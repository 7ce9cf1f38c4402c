// What sheep are heard saying.

#include "Engine/Core/EnumNames.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Tests/Scripts/Sheep/ShippedSheep.h"

using enum SheepSoundController::SheepSoundType;
using Type = SheepSoundController::SheepSoundType;

// Checks which sound a sheep picks for an occasion, and when it may be heard. SheepSoundController
// first turns a type into the name of a sound group, depending on mood, needs, age, gender and
// environment, and then plays that group. Some tests compare the name alone, while others step the
// engine and ask what is playing. The engine and its sounds live on through the whole suite, so
// tests that depend on timing call Silence() first.
class SheepSoundTest : public ShippedSheep
{
protected:
    SheepSoundTest() { Steps(1, 0.3); }

    // The name is worked out anew at each call, so this fits types whose name stays the same
    // between playing and asking.
    static bool IsHeard(const SheepSoundController& sheep, Type type) { return Sound::Playing(sheep.GetNameForType(type)).IsPlaying(); }
    // Forty frames of 0.3 seconds make 12 seconds.
    static void Silence() { Steps(40, 0.3); }           // everything has ended, and nobody remembers it
};

TEST_F(SheepSoundTest, MoodsAndNeedsChooseTheVoice)
{
    SheepSoundController& sound = *NewSheep().Get<SheepSoundController>();
    FlockSheep& sheep = *sound.Get<FlockSheep>();
    struct
    {
        float mood;
        float food;
        const char* word;
    } cases[] = { { 0, 0, "happy_short" }, { 0, -60, "sad_short" }, { -60, -60, "angry_short" } };
    // Hunger alone gives the sad voice. With the same hunger and a mood of -60 the angry one wins,
    // so mood comes before food.
    for (const auto& [mood, food, word] : cases)
    {
        sheep.mood = mood;
        sheep.food.setValue(food);
        sheep.setGender(FlockSheep::SheepGender::Female);
        // Only the beginning is compared: find() must answer position 0, and whatever follows "_0"
        // is left open.
        EXPECT_EQ(sound.GetNameForType(kTypeVocalShort).find(std::string("FemaleVocals_") + word + "_0"), 0u) << word;
    }
    EXPECT_EQ(sound.GetNameForType(kYawning), "AdultVocals_yawn");
    EXPECT_EQ(NewLamb().Get<SheepSoundController>()->GetNameForType(kDying), "BabyVocals_death");
}

class ShippedVoices : public SheepSoundTest
{
protected:
    // Plays each type of sound for twelve adults and twelve lambs, half of them female. Every
    // group is stopped again before the next one starts, so each is judged by itself.
    void HearAll()
    {
        for (const char* name : { "prefab_sheep_man", "prefab_sheep_baby" })
            for (int voice = 0; voice < 12; ++voice)
            {
                SheepSoundController& sheep = *NewSheep<BaseAnimationController>(name).Get<SheepSoundController>();
                sheep.Get<FlockSheep>()->setGender(voice % 2 ? FlockSheep::SheepGender::Female : FlockSheep::SheepGender::Male);
                for (const Type type : MembersOf<Type>())
                {
                    // Kept in a variable, so that the group that is played, reported and stopped
                    // is surely the same one.
                    const std::string group = sheep.GetNameForType(type);
                    EXPECT_TRUE(Sound::Play(group).IsPlaying()) << "SheepSoundController.cpp has no sound for " << NameOf(type) << ": '" << group << "'";
                    Sound::StopGroup(group);
                }
            }
    }
};

TEST_F(ShippedVoices, HaveAllSounds)
{
    HearAll();
    SceneObject* managers = SceneObject::Create("Managers");
    managers->Add<EnvironmentsManager>()->SetCurrentEnvironment(Environments::kWinter);
    // The global lookups must be refreshed after the manager is added and again after it is
    // destroyed. The fixture removes only its sheep, so without the clean-up winter would last
    // into the following tests.
    GlobalGameObjects::ResetAllGameObjects();
    HearAll();
    DestroyNow(managers);
    GlobalGameObjects::ResetAllGameObjects();
}

TEST_F(SheepSoundTest, TheFlockDoesNotRepeatItself)
{
    SheepSoundController& first = *NewSheep().Get<SheepSoundController>();
    SheepSoundController& second = *NewSheep().Get<SheepSoundController>();
    Silence();
    // The pause is shared by the flock. When the first sheep has spoken, the second is refused
    // after 0.5 seconds, though it has said nothing itself, and is allowed after 1.1 seconds.
    first.PlaySound(kTypeVocalShort);
    EXPECT_TRUE(first.IsPlayingSound());
    Steps(5);
    second.PlaySound(kTypeVocalShort);
    EXPECT_FALSE(second.IsPlayingSound());
    Steps(6);
    second.PlaySound(kTypeVocalShort);
    EXPECT_TRUE(second.IsPlayingSound());
}

TEST_F(SheepSoundTest, ASheepMakesOneNoiseOfAKindAtATime)
{
    SheepSoundController& sheep = *NewSheep().Get<SheepSoundController>();
    Silence();
    sheep.PlaySound(kDrinking);
    // The second request is dropped while the first sound is running. It neither replaces that
    // sound nor waits for its end, and after StopSound() the sheep can be heard again at once.
    sheep.PlaySound(kStartSleeping);
    EXPECT_TRUE(IsHeard(sheep, kDrinking));
    EXPECT_FALSE(IsHeard(sheep, kStartSleeping));
    sheep.StopSound();
    sheep.PlaySound(kStartSleeping);
    EXPECT_FALSE(IsHeard(sheep, kDrinking));
    EXPECT_TRUE(IsHeard(sheep, kStartSleeping));
}

TEST_F(SheepSoundTest, OnlyTheLastDelayedSoundIsHeard)
{
    SheepSoundController& sheep = *NewSheep().Get<SheepSoundController>();
    Silence();
    sheep.PlaySoundDelayed(kSneeze, 0.25f);
    sheep.PlaySoundDelayed(kSnort, 0.45f);
    // After 0.3 seconds the sneeze would be due, but the later request has replaced it. After 0.6
    // seconds the snort, due at 0.45, is playing.
    Steps(3);
    EXPECT_FALSE(sheep.IsPlayingSound());
    Steps(3);
    EXPECT_TRUE(IsHeard(sheep, kSnort));
    EXPECT_FALSE(IsHeard(sheep, kSneeze));
}

TEST_F(SheepSoundTest, AnInterruptedWhistlerAnswersTheFinger)
{
    SheepSoundController& sheep = *NewSheep().Get<SheepSoundController>();
    auto* clips = sheep.Get<BaseAnimationController>();
    Silence();
    clips->PlayAnimation(Animations::FullHappyWhistle);
    Steps(5, 0.3);
    EXPECT_TRUE(IsHeard(sheep, kWhistling));
    sheep.StopSound();
    sheep.PlaySound(kSelected);
    // Leaving the whistling clip must end only the whistle. The answer to the finger began before
    // the change of clip and has to survive it.
    clips->PlayAnimation(Animations::BodyCarry);
    EXPECT_TRUE(IsHeard(sheep, kSelected));

    Silence();
    clips->PlayAnimation(Animations::FullHappyWhistle);
    Steps(1, 0.3);
    clips->PlayAnimation(Animations::BodyCarry);                // before the first note
    // Another 1.8 seconds, longer than the 1.5 after which the whistle was heard above. A note
    // still waiting would have begun by now.
    Steps(6, 0.3);
    EXPECT_FALSE(IsHeard(sheep, kWhistling));
}

TEST_F(SheepSoundTest, SnowMufflesTheFall)
{
    const SheepSoundController& sheep = *NewSheep().Get<SheepSoundController>();
    // Without an EnvironmentsManager in the scene the ordinary sound is the default.
    EXPECT_EQ(sheep.GetNameForType(kLanded), "HitGround");
    SceneObject* managers = SceneObject::Create("Managers");
    managers->Add<EnvironmentsManager>()->SetCurrentEnvironment(Environments::kWinter);
    GlobalGameObjects::ResetAllGameObjects();
    EXPECT_EQ(sheep.GetNameForType(kLanded), "SnowLanding");
    DestroyNow(managers);
    GlobalGameObjects::ResetAllGameObjects();
}
