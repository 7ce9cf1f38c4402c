// AmbientMusicController.h
// What is heard in the background: music in the menu; in the game pieces of music with pauses, the
// sounds of day and night mixed by the light, and now and then a bird or an owl.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/World/Environments/Environments.h"

class AmbientMusicController : public Behaviour
{
public:
    enum class SoundState
    {
        kGame = 0,
        kMenu = 1,
    };

    // The groups of sounds that belong to an environment.
    struct SoundgroupsForEnvironment
    {
        Environments environment = Environments::kUndefined;
        std::string musicDay;
        std::string musicNight;
        std::string ambientDay;
        std::string ambientNight;
        std::string ambientHighlightDay;
        std::string ambientHighlightNight;
    };

    void FadeMusic(SoundState targetState);     // everything fades out, changes, and fades in again

protected:
    void Start() override;
    void AfterUpdate() override;
    void Destroyed() override;

private:
    using Group = std::string SoundgroupsForEnvironment::*;
    using Ended = void (AmbientMusicController::*)();
    // One kind of sound: what plays now, or waits for its turn.
    struct Track
    {
        SoundHandle sound;
        RoutineHandle waiting;
    };

    Routine Crossfade(float duration, SoundState targetState);
    void SwitchTo(SoundState targetState);
    void OnEnvironmentChanged(bool savegameReload);

    void StartMusic();
    void StartAmbientHighlight();
    void StartNewAmbientDay();
    void StartNewAmbientNight();
    void OnMusicEnded();
    void OnAmbientHighlightEnded();
    void OnAmbientDayEnded();
    void OnAmbientNightEnded();
    void UpdateDawnDusk();

    float MusicPause() const;
    Routine PlayAfter(Track& track, float pause, Group day, Group night, Ended ended);
    Routine PlayAmbience(Track& track, Group group, float volume, Ended ended);
    void Play(Track& track, Group group, float volume, Ended ended);
    void Stop(Track& track);
    void StopAll();
    bool MayGoOn() const;                       // whether a sound that ended is followed by the next
    static const ComponentClass<AmbientMusicController> registered;

    SoundState mState = SoundState::kGame;
    std::vector<SoundgroupsForEnvironment> soundgroupsForEnvironment;
    std::string menuMusicGroup;
    float minMusicDelay = 10;                   // seconds before a piece of music
    float maxMusicDelay = 40;
    float minHighlightDelay = 8;
    float maxHighlightDelay = 25;

    bool mIsNight = false;
    bool mIsDawnOrDusk = false;
    size_t mCurrentEnvironmentIndex = 0;
    float mDefaultMasterVolume = 1;
    SoundHandle mCurrentMenuMusic;
    Track mMusic;
    Track mHighlight;
    Track mAmbienceDay;
    Track mAmbienceNight;
};
