/*
 * Plays sounds through OpenAL. A clip sits whole in one buffer that several voices can use; a long
 * piece is decoded bit by bit into sixteen small buffers that belong to its voice. Open comes
 * first: without a context Load, Start and StartStream give 0, and the calls for a voice pass over
 * 0. Tidy has to be called again and again, because it refills the streams, lowers the fading
 * voices and gives back the ringing ones that have ended. The lists at the top are shared by all
 * of this, and Close empties them.
 */
#include "Engine/Sound/SoundDevice.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/VorbisFile.h"
#include "Engine/Platform/WavFile.h"

#include <AL/al.h>
#include <AL/alc.h>
#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>

#include <algorithm>
#include <array>
#include <map>
#include <random>
#include <utility>
#include <vector>

namespace
{
// The pasture is seen from some way off: only what lies beyond its borders gets quieter.
constexpr float kFullVolumeWithin = 20;

ALCdevice* gDevice = nullptr;
ALCcontext* gContext = nullptr;
bool gResting = false;
std::vector<ALuint> gBuffers;
std::vector<ALuint> gVoices;
std::vector<ALuint> gRinging;
std::map<ALuint, float> gFading;        // and how loud they were

bool HasStopped(ALuint voice)
{
    // A failed query leaves this as it is, so a voice that the library doesn't know counts as
    // stopped.
    ALint state = AL_STOPPED;
    alGetSourcei(voice, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
}

ALenum Format(int channels) { return channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16; }

// A long piece on its way from the file to a voice: a second or two of it are ready ahead of what is heard.
struct Stream
{
    static constexpr size_t kFrames = 4096;

    VorbisFile file;
    bool loop = false;
    bool paused = false;
    bool complete = false;              // all of it has been handed over
    // Room for 16 * 4096 = 65536 frames, about 1.5 seconds at 44100 a second.
    std::array<ALuint, 16> buffers = {};
    std::vector<ALuint> empty;

    void FillOne(ALuint voice);
    void Feed(ALuint voice);
};
std::map<ALuint, Stream> gStreams;

void Stream::FillOne(ALuint voice)
{
    // Shared by all streams to spare an allocation at each call, so only one thread at a time may
    // fill.
    static std::vector<int16_t> samples;
    const auto channels = static_cast<size_t>(file.channels());
    samples.resize(kFrames * channels);
    size_t filled = file.Read(samples.data(), kFrames);
    // The seam of a loop lies within a buffer: with 1000 frames left in the file, the other 3096
    // come from its beginning and no gap is heard.
    while (loop && filled < kFrames)
    {
        file.Rewind();
        const size_t more = file.Read(samples.data() + filled * channels, kFrames - filled);
        // Nothing right after rewinding means that nothing will come at all, and the loop would go
        // on without end.
        if (more == 0)
            break;
        filled += more;
    }
    // A piece of exactly 8192 frames fills two buffers and is complete only with a third call,
    // which reads nothing and queues nothing.
    complete = filled < kFrames;
    if (filled == 0)
        return;
    alBufferData(empty.back(), Format(file.channels()), samples.data(), static_cast<ALsizei>(filled * channels * sizeof(int16_t)), file.rate());
    alSourceQueueBuffers(voice, 1, &empty.back());
    empty.pop_back();
}

void Stream::Feed(ALuint voice)
{
    ALint played = 0;
    alGetSourcei(voice, AL_BUFFERS_PROCESSED, &played);
    // OpenAL lets a buffer be written anew only when it's out of the queue; each name goes
    // straight into the new last place of 'empty'.
    for (; played > 0; --played)
        alSourceUnqueueBuffers(voice, 1, &empty.emplace_back());
    if (complete || empty.empty())
        return;
    do
        FillOne(voice);                 // the next frame may be a long one
    while (!complete && !empty.empty());
    if (!paused && HasStopped(voice))
        alSourcePlay(voice);            // a very long one had let it run dry
}

ALuint NewVoice(float pitch, float volume)
{
    ALuint voice = 0;
    // Takes away an older error, which would else look like a failure of the next call.
    alGetError();
    alGenSources(1, &voice);
    if (alGetError() != AL_NO_ERROR)
        return 0;                               // too many at once: this one isn't heard
    gVoices.push_back(voice);
    alSourcei(voice, AL_SOURCE_RELATIVE, AL_TRUE);
    // With the library's usual distance model the gain beyond it is 20 / distance: half at 40.
    alSourcef(voice, AL_REFERENCE_DISTANCE, kFullVolumeWithin);
    alSourcef(voice, AL_PITCH, pitch);
    alSourcef(voice, AL_GAIN, volume);
    return voice;
}

// Two fires or showers that begin together would else sound as one, twice as loud.
ALint PlaceToBegin(ALuint buffer)
{
    static std::minstd_rand dice;
    ALint bytes = 0, channels = 1;
    alGetBufferi(buffer, AL_SIZE, &bytes);
    alGetBufferi(buffer, AL_CHANNELS, &channels);
    // A frame has a sample for each channel: 40000 bytes of stereo are 20000 samples and 10000
    // frames, so the place is from 0 to 9999. An empty buffer gives 0.
    const int frames = bytes / static_cast<int>(sizeof(int16_t)) / std::max(1, channels);
    return std::uniform_int_distribution<ALint>(0, std::max(0, frames - 1))(dice);
}

ALuint NewBuffer(int channels, int rate, const std::vector<int16_t>& samples)
{
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, Format(channels), samples.data(), static_cast<ALsizei>(samples.size() * sizeof(int16_t)), rate);
    gBuffers.push_back(buffer);
    return buffer;
}
}

bool SoundDevice::Open()
{
    gDevice = alcOpenDevice(nullptr);
    constexpr ALCint kAttributes[] = { ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0 };         // many sounds at once don't clip
    gContext = gDevice ? alcCreateContext(gDevice, kAttributes) : nullptr;
    if (gContext && alcMakeContextCurrent(gContext))
        return true;
    Close();
    return false;
}

void SoundDevice::Close()
{
    if (gContext)
    {
        // Stop also deletes a stream's own buffers, which aren't in gBuffers. The other voices go
        // before the clips, since a buffer in use can't be deleted, and the context goes last,
        // since all of these calls need it.
        while (!gStreams.empty())
            Stop(gStreams.begin()->first);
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
    gFading.clear();
    gResting = false;
}

bool SoundDevice::IsConnected()
{
    ALCint connected = ALC_FALSE;
    if (gDevice)
        alcGetIntegerv(gDevice, ALC_CONNECTED, 1, &connected);
    return connected != ALC_FALSE;
}

void SoundDevice::SetResting(bool resting)
{
    // The device is only called when the wish differs from the one before; without a device the
    // wish isn't kept.
    if (gDevice && std::exchange(gResting, resting) != resting)
        (resting ? alcDevicePauseSOFT : alcDeviceResumeSOFT)(gDevice);
}

SoundDevice::Buffer SoundDevice::Load(const WavFile& wav)
{
    return gContext ? NewBuffer(wav.channels, wav.rate, wav.samples) : 0;
}

SoundDevice::Buffer SoundDevice::Load(VorbisFile& file)
{
    if (!gContext)
        return 0;
    std::vector<int16_t> samples(file.frames() * static_cast<size_t>(file.channels()));
    file.Read(samples.data(), file.frames());
    return NewBuffer(file.channels(), file.rate(), samples);
}

SoundDevice::Voice SoundDevice::Start(Buffer buffer, bool loop, float pitch, float volume)
{
    if (!gContext || buffer == 0)
        return 0;
    const ALuint voice = NewVoice(pitch, volume);
    if (!voice)
        return 0;
    alSourcei(voice, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcei(voice, AL_LOOPING, loop);
    // A loop can be joined anywhere, while a single playing would lose its first part.
    if (loop)
        alSourcei(voice, AL_SAMPLE_OFFSET, PlaceToBegin(buffer));
    alSourcePlay(voice);
    return voice;
}

SoundDevice::Voice SoundDevice::StartStream(const std::string& vorbisFile, bool loop, float pitch, float volume)
{
    const ALuint voice = gContext ? NewVoice(pitch, volume) : 0;
    if (!voice)
        return 0;
    Stream& stream = gStreams[voice];
    if (std::string problem; !stream.file.Open(vorbisFile, problem))
        LogError(vorbisFile + ": " + problem);
    stream.loop = loop;
    alGenBuffers(static_cast<ALsizei>(stream.buffers.size()), stream.buffers.data());
    stream.empty.assign(stream.buffers.begin(), stream.buffers.end());
    // Four buffers are 16384 frames, 0.37 seconds at 44100 a second. The next Feed fills the rest.
    for (int i = 0; i < 4 && !stream.complete; ++i)
        stream.FillOne(voice);          // enough for a slow frame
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
    if (const auto stream = gStreams.find(voice); stream != gStreams.end())
        stream->second.paused = paused;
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
    if (const auto stream = gStreams.find(voice); stream != gStreams.end())
    {
        // Only now, because OpenAL refuses to delete buffers that are still queued at a source.
        alDeleteBuffers(static_cast<ALsizei>(stream->second.buffers.size()), stream->second.buffers.data());
        gStreams.erase(stream);
    }
}

void SoundDevice::FadeOut(Voice voice)
{
    if (voice)
        alGetSourcef(voice, AL_GAIN, &gFading[voice]);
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
    constexpr float kFadeSeconds = 0.1f;
    // The share of the full volume to take away now: after 0.02 seconds it's 0.2, so a voice that
    // began at 0.5 loses 0.1 and is gone after about five such frames.
    const float step = Time::UnscaledDelta() / kFadeSeconds;
    std::erase_if(gFading, [&](const auto& fading) {
        const auto [voice, full] = fading;
        float volume = 0;
        alGetSourcef(voice, AL_GAIN, &volume);
        volume -= step * full;
        if (volume <= 0)
            Stop(voice);
        else
            SetVolume(voice, volume);
        return volume <= 0;
    });
    for (auto& [voice, stream] : gStreams)
        stream.Feed(voice);
    // Backwards, so that erasing moves only entries that have been looked at.
    for (size_t i = gRinging.size(); i-- > 0;)
        if (HasStopped(gRinging[i]))
        {
            Stop(gRinging[i]);
            gRinging.erase(gRinging.begin() + static_cast<std::ptrdiff_t>(i));
        }
}
