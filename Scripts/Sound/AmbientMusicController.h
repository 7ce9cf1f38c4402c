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

private:
    static const ComponentClass<AmbientMusicController> registered;

    SoundState mState = SoundState::kGame;
    std::vector<SoundgroupsForEnvironment> soundgroupsForEnvironment;
    std::string menuMusicGroup;
    float minMusicDelay = 10;                   // seconds before a piece of music
    float maxMusicDelay = 40;
    float minHighlightDelay = 8;
    float maxHighlightDelay = 25;
};
