// Sound.h
// Plays named groups of sounds. A group holds variations of one noise, one of which is chosen at random;
// designers describe them in <assets>/Sounds/groups.json.
//
// Nothing here fails: an unknown group, a broken file or a missing device gives a handle that has ended.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Maths/Vector.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class SceneObject;
struct PlayingSound;

// One started sound.
class SoundHandle
{
public:
    SoundHandle() = default;

    void Stop() const;
    bool IsPlaying() const;                     // also while it waits for its delay or is paused
    explicit operator bool() const { return IsPlaying(); }
    void setVolume(float fraction) const;       // of the volume it was started with
    float volume() const;
    const std::string& variation() const;
    float length() const;                       // seconds of the clip, without its pitch

    // Raised once, at the beginning of a frame, however the sound ended. Never by a sound that didn't start.
    Event<>& Finished() const;

    bool operator==(const SoundHandle&) const = default;

private:
    friend class Sound;
    explicit SoundHandle(std::shared_ptr<PlayingSound> sound) : mSound(std::move(sound)) {}
    mutable std::shared_ptr<PlayingSound> mSound;
};

struct SoundOptions
{
    std::string variation;                      // "": by chance
    float volume = 1;
    float pitch = 1;                            // faster and higher
    float delay = 0;                            // real seconds
    std::optional<Vector3> position;            // none: everywhere the same
    Ref<SceneObject> at;                        // at its place; it can be stopped by this object, and a loop ends with it
    bool follow = false;                        // moves along with 'at'
};

class SoundBus
{
public:
    explicit SoundBus(const std::string& name, float designedVolume = 1) : mName(name), mDesignedVolume(designedVolume) {}

    const std::string& name() const { return mName; }
    float designedVolume() const { return mDesignedVolume; }
    float factor() const { return mFactor; }                    // the player's choice
    void setFactor(float factor) { mFactor = factor; }          // heard at once
    float volume() const { return mDesignedVolume * mFactor; }
    void Pause() { mPaused = true; }
    void Resume() { mPaused = false; }
    bool isPaused() const { return mPaused; }

private:
    std::string mName;
    float mDesignedVolume;
    float mFactor = 1;
    bool mPaused = false;
};

class Sound
{
public:
    static SoundHandle Play(const std::string& group, const SoundOptions& options = {});

    static SoundHandle Playing(const std::string& group);                       // the latest one; ended when none plays
    static void StopGroup(const std::string& group);
    static void StopAt(const SceneObject* object);                              // everything played at it
    static void StopAt(const SceneObject* object, const std::string& group);
    static float Length(const std::string& group, const std::string& variation);        // seconds; 0 when unknown

    static float masterVolume();
    static void setMasterVolume(float volume);
    static const std::vector<std::unique_ptr<SoundBus>>& Buses();
    static SoundBus* Bus(const std::string& name);                              // "Music" is always there
};
