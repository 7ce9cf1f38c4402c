#include "Engine/Sound/SoundDevice.h"

#include "Engine/Core/Log.h"
#include "Engine/Platform/WavFile.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <utility>
#include <vector>

namespace
{
// The pasture is seen from some way off: only what lies beyond its borders gets quieter.
constexpr float kFullVolumeWithin = 20;

ALCdevice* gDevice = nullptr;
ALCcontext* gContext = nullptr;
std::vector<ALuint> gBuffers;
std::vector<ALuint> gVoices;
std::vector<ALuint> gRinging;

bool HasStopped(ALuint voice)
{
    ALint state = AL_STOPPED;
    alGetSourcei(voice, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
}
}

void SoundDevice::Open()
{
    gDevice = alcOpenDevice(nullptr);
    gContext = gDevice ? alcCreateContext(gDevice, nullptr) : nullptr;
    if (gContext && alcMakeContextCurrent(gContext))
        return;
    LogInfo("No sound device: the game is silent");
    Close();
}

void SoundDevice::Close()
{
    if (gContext)
    {
        alDeleteSources(static_cast<ALsizei>(gVoices.size()), gVoices.data());
        alDeleteBuffers(static_cast<ALsizei>(gBuffers.size()), gBuffers.data());
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(std::exchange(gContext, nullptr));
    }
    if (gDevice)
        alcCloseDevice(std::exchange(gDevice, nullptr));
    gBuffers.clear();
    gVoices.clear();
    gRinging.clear();
}

SoundDevice::Buffer SoundDevice::Load(const WavFile& wav)
{
    if (!gContext)
        return 0;
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, wav.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, wav.samples.data(),
                 static_cast<ALsizei>(wav.samples.size() * sizeof(int16_t)), wav.rate);
    gBuffers.push_back(buffer);
    return buffer;
}

SoundDevice::Voice SoundDevice::Start(Buffer buffer, bool loop, float pitch, float volume)
{
    if (!gContext || buffer == 0)
        return 0;
    ALuint voice = 0;
    alGetError();
    alGenSources(1, &voice);
    if (alGetError() != AL_NO_ERROR)
        return 0;                               // too many at once: this one isn't heard
    gVoices.push_back(voice);
    alSourcei(voice, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcei(voice, AL_LOOPING, loop);
    alSourcei(voice, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(voice, AL_REFERENCE_DISTANCE, kFullVolumeWithin);
    alSourcef(voice, AL_PITCH, pitch);
    alSourcef(voice, AL_GAIN, volume);
    alSourcePlay(voice);
    return voice;
}

void SoundDevice::SetVolume(Voice voice, float volume)
{
    if (voice)
        alSourcef(voice, AL_GAIN, volume);
}

// The library's z points at the viewer.
void SoundDevice::SetPosition(Voice voice, Vector3 position)
{
    if (!voice)
        return;
    alSourcei(voice, AL_SOURCE_RELATIVE, AL_FALSE);
    alSource3f(voice, AL_POSITION, position.x, position.y, -position.z);
}

void SoundDevice::SetPaused(Voice voice, bool paused)
{
    if (voice && !HasStopped(voice))            // one that has just ended would begin anew
        (paused ? alSourcePause : alSourcePlay)(voice);
}

void SoundDevice::Stop(Voice voice)
{
    if (!voice)
        return;
    alSourceStop(voice);
    alDeleteSources(1, &voice);
    std::erase(gVoices, voice);
}

void SoundDevice::LetRing(Voice voice)
{
    if (voice)
        gRinging.push_back(voice);
}

void SoundDevice::SetListener(Vector3 position, Vector3 forward, Vector3 up)
{
    if (!gContext)
        return;
    const float orientation[] = { forward.x, forward.y, -forward.z, up.x, up.y, -up.z };
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, orientation);
}

void SoundDevice::Tidy()
{
    for (size_t i = gRinging.size(); i-- > 0;)
        if (HasStopped(gRinging[i]))
        {
            Stop(gRinging[i]);
            gRinging.erase(gRinging.begin() + static_cast<std::ptrdiff_t>(i));
        }
}
