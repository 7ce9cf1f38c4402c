/*
 * Turns requests to play a named group into sounds that run by the real-time clock, with the
 * device only as their output. Sound::Play picks a variation, works out its pitch and loudness and
 * puts a PlayingSound into gSound.playing, which the returned handle shares. Once a frame
 * RunSounds advances the sounds in that list, drops those that are over and only then raises their
 * Finished events. Stopping therefore only marks a sound as over, and the next RunSounds reports
 * it. Groups, buses and clips are read on first use and kept in gSound until CloseSound empties
 * it.
 */
#include "Engine/Sound/Sound.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/VorbisFile.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Platform/WavFile.h"
#include "Engine/Sound/SoundDevice.h"
#include "Engine/Sound/SoundGroups.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <utility>

// Sounds run by the clock, whether a device plays them or not: the game hears of their ends in any case.
struct PlayingSound
{
    std::string group;
    std::string variation;
    SoundBus* bus = nullptr;
    std::string file;
    // Zero while the sound has no voice: before Begin, after its end, or when the device was lost.
    SoundDevice::Voice voice = 0;
    bool loop = false;
    float length = 0;
    float pitch = 1;
    float startVolume = 1;
    float fraction = 1;
    std::optional<Vector3> position;
    Ref<SceneObject> object;
    bool attached = false;              // it has, or had, an object
    bool follow = false;

    double clock = 0;                   // when the two below were last brought up to date
    // Real seconds still to wait. The step that starts the sound leaves it at zero or below, and
    // the overshoot then counts as already played.
    double delay = 0;
    // It grows by real time multiplied by pitch, so that it can be compared with length.
    double played = 0;                  // seconds of the clip
    bool started = false;
    bool paused = false;
    // True until Play has filled in the rest, so the empty sound that Finished() makes for a
    // handle counts as ended.
    bool over = true;
    Event<> finished;

    // Needs a bus. Only Play sets one, so callers must first know that the sound isn't over.
    float Volume() const { return startVolume * fraction * bus->volume() * Sound::masterVolume(); }
    void Begin();
    void BeginAnew();
    void End();
    void Advance(double now, bool silent);
};

namespace
{
struct Clip
{
    float length = 0;                   // 0: it can't be played
    SoundDevice::Buffer buffer = 0;
    bool streams = false;               // it's too long to be unpacked as a whole
};

constexpr float kStreamsFrom = 10;      // seconds

// What was heard of a group.
struct History
{
    SoundGroup::Heard heard;
    double last = -1000;
    size_t step = 0;                    // of the row that it climbs
};

struct SoundState
{
    SoundGroups designed;
    bool designedRead = false;
    std::vector<std::unique_ptr<SoundBus>> buses;
    std::map<std::string, Clip> clips;                  // by file
    std::map<const SoundGroup*, History> histories;
    SoundGroup::Dice dice;                              // of their own: a seeded game must not take another course because something was heard
    std::set<std::string> complaints;
    std::vector<std::shared_ptr<PlayingSound>> playing; // also those that have ended since the last frame
    float masterVolume = 1;
    bool hasDevice = false;                             // or had one, and waits for the next
    double lastLook = 0;                                // for that
};
SoundState gSound;

SoundBus* FindBus(const std::string& name)
{
    const auto found = std::find_if(gSound.buses.begin(), gSound.buses.end(), [&](const auto& bus) { return bus->name() == name; });
    return found == gSound.buses.end() ? nullptr : found->get();
}

// The first volume given for a name stays; later calls for the same name change nothing.
void AddBus(const std::string& name, float volume)
{
    if (!FindBus(name))
        gSound.buses.push_back(std::make_unique<SoundBus>(name, volume));
}

// What the designers wrote, read on first use.
const SoundGroups& Designed()
{
    // The flag is set before reading, so the folder is read once, whatever comes of it.
    if (std::exchange(gSound.designedRead, true))
        return gSound.designed;
    gSound.designed = SoundGroups::Read(Files::AssetsFolder() + "Sounds/");
    // The designed buses come first, because AddBus keeps the first volume. The music bus and
    // those that only a group names then get 1 if they are still missing. Afterwards the bus of
    // each group exists, which Play relies on.
    for (const auto& [name, volume] : gSound.designed.buses)
        AddBus(name, volume);
    AddBus(kMusicBus, 1);
    for (const auto& [name, group] : gSound.designed.groups)
        AddBus(group.bus, 1);
    return gSound.designed;
}

void ComplainOnce(const std::string& problem)
{
    if (gSound.complaints.insert(problem).second)
        LogWarning(problem);
}

const SoundGroup* FindGroup(const std::string& name)
{
    const SoundGroups& designed = Designed();
    const auto found = designed.groups.find(name);
    if (found != designed.groups.end())
        return &found->second;
    ComplainOnce("There is no sound group '" + name + "'");
    return nullptr;
}

// Loads a file on first request and keeps the result, failures too: those stay at length 0 and
// aren't tried or logged again. The reference holds until the clips are cleared, since a map
// doesn't move its entries.
const Clip& ClipOf(const std::string& path)
{
    const auto known = gSound.clips.find(path);
    if (known != gSound.clips.end())
        return known->second;
    Clip& clip = gSound.clips[path];
    std::string problem;
    if (path.ends_with(".ogg"))
    {
        VorbisFile file;
        // A long file only has its length noted here; Begin opens it again as a stream. With the
        // limit of 10, a clip of 9.9 seconds is unpacked into a buffer and one of 10 is streamed.
        if (file.Open(path, problem))
            clip = { .length = file.length(), .streams = file.length() >= kStreamsFrom };
        if (clip.length > 0 && !clip.streams)
            clip.buffer = SoundDevice::Load(file);
    }
    else if (WavFile wav; wav.Read(path, problem))
        clip = { wav.length(), SoundDevice::Load(wav) };
    if (!problem.empty())
        LogError(path + ": " + problem);
    return clip;
}

// A row goes up to the octave and down again, on notes that sound well together.
float ClimbingPitch(History& history)
{
    constexpr double kRow = 0.7;        // seconds between two at most
    constexpr int kSemitones[] = { 0, 2, 4, 7, 9, 12, 9, 7, 4, 2 };
    const double now = Time::RealNowExact();
    // A sound within 0.7 seconds of the last one takes the next step, any other starts at the
    // bottom. The third in a row has step 2, which is 4 semitones: 2^(4/12), or about 1.26 times
    // the pitch. After the tenth the row begins again.
    const bool goesOn = now >= history.last && now < history.last + kRow;      // the clock may have begun anew
    history.step = goesOn ? (history.step + 1) % std::size(kSemitones) : 0;
    history.last = now;
    return std::exp2(static_cast<float>(kSemitones[history.step]) / 12);
}

float NextPitch(const SoundGroup& group, History& history)
{
    if (group.climbs)
        return ClimbingPitch(history);
    // A spread of 0.1 gives a factor between 0.9 and 1.1.
    return group.spread > 0 ? 1 + std::uniform_real_distribution<float>(-group.spread, group.spread)(gSound.dice) : 1;
}

// Ten at once would drown everything else: each makes room for those that have just begun.
float ShareOfLoudness(const std::string& group)
{
    constexpr double kTogether = 0.5;   // seconds
    // Sounds still waiting for their delay count too, as they have played 0 seconds. With three
    // others the new one gets 1 / sqrt(4), half its loudness; those already playing keep theirs.
    const auto others = std::ranges::count_if(gSound.playing, [&](const auto& sound) {
        return !sound->over && !sound->loop && sound->group == group && sound->played < kTogether;
    });
    return 1 / std::sqrt(1 + static_cast<float>(others));
}

// End only marks a sound and leaves the list as it is, so it can be called while walking through
// it.
template <class Fits> void StopAll(Fits fits)
{
    for (const auto& sound : gSound.playing)
        if (fits(*sound))
            sound->End();
}

// ---------------------------------------------------------------- In the frame

void MoveListener()
{
    if (const Camera* camera = Camera::Game())
        SoundDevice::SetListener(camera->transform()->position(), camera->transform()->forward(), camera->transform()->up());
}

// The sound server was restarted, say. Clips and voices went with the device; what lasts begins anew.
void ReplaceLostDevice(double now)
{
    constexpr double kPause = 1;
    // A device that was missing at the start is not looked for. One that was lost is tried again
    // about once a second, as hasDevice stays true when opening fails. The absolute difference
    // lets the search go on even if the clock has jumped back.
    if (!gSound.hasDevice || SoundDevice::IsConnected() || std::abs(now - gSound.lastLook) < kPause)
        return;
    gSound.lastLook = now;
    SoundDevice::Close();
    if (!SoundDevice::Open())
        return;
    LogInfo("The sound device had gone, and is there again");
    // The buffers belonged to the closed device. This must come before BeginAnew, which asks
    // ClipOf and would otherwise find the old entries.
    gSound.clips.clear();
    for (const auto& sound : gSound.playing)
        sound->BeginAnew();
}

void RunSounds()
{
    const double now = Time::RealNowExact();
    ReplaceLostDevice(now);
    MoveListener();
    SoundDevice::Tidy();
    // Handlers may start or stop sounds, which changes the playing list, so they are called only
    // after the walk through it and the erasing. These pointers keep the ended sounds alive until
    // then.
    std::vector<std::shared_ptr<PlayingSound>> ended;
    for (const auto& sound : gSound.playing)
    {
        sound->Advance(now, AppEvents::IsPaused());
        if (sound->over)
            ended.push_back(sound);
    }
    std::erase_if(gSound.playing, [](const auto& sound) { return sound->over; });
    SoundDevice::SetResting(AppEvents::IsPaused());
    for (const auto& sound : ended)
        sound->finished();
}

void OpenSound()
{
    if (!Engine::options().sound)
        return;
    gSound.hasDevice = SoundDevice::Open();
    if (!gSound.hasDevice)
        LogInfo("No sound device: the game is silent");
    gSound.dice.seed(std::random_device{}());           // the menu's tune is another one each time
}

void EndScene()
{
    StopAll([](const PlayingSound&) { return true; });
}

void CloseSound()
{
    // Marks the sounds as over while their buses and voices still exist. A handle that outlives
    // this then finds its sound ended, and no longer reaches for the bus that the next line
    // destroys.
    EndScene();                                         // handles may live on
    gSound = {};
    SoundDevice::Close();
}

const FrameHook hooks[] = {
    { Engine::Part::kStart, 100, &OpenSound },
    { Engine::Part::kDevices, 200, &RunSounds },        // after the window told of a pause
    { Engine::Part::kReplaced, 0, &EndScene },
    { Engine::Part::kStop, 100, &CloseSound },
};
}

void PlayingSound::Begin()
{
    started = true;
    const Clip& clip = ClipOf(file);
    voice = clip.streams ? SoundDevice::StartStream(file, loop, pitch, Volume()) : SoundDevice::Start(clip.buffer, loop, pitch, Volume());
    if (position)
        SoundDevice::SetPosition(voice, *position);
}

// Lets loops and streams start again from the beginning: with started false and no delay, the next
// Advance that isn't paused calls Begin. A short sound stays silent but its time runs on, so its
// Finished still comes when due. One that hadn't started keeps its delay.
void PlayingSound::BeginAnew()
{
    voice = 0;
    if (!started || !(loop || ClipOf(file).streams))
        return;                         // what was short is over before anybody misses it
    started = false;
    delay = 0;
}

void PlayingSound::End()
{
    // Makes a second call harmless. Finished isn't raised here but by the next RunSounds.
    if (std::exchange(over, true))
        return;
    SoundDevice::FadeOut(std::exchange(voice, 0));
}

void PlayingSound::Advance(double now, bool silent)
{
    // The clock is moved on even when the sound is paused, so the time of a pause is never made up
    // for. A clock that went back counts as no time passed.
    const double passed = std::max(0., now - std::exchange(clock, now));
    if (loop && attached && !object)
        End();                          // nobody could stop it any more
    if (over)
        return;
    const bool isFrozen = loop && attached && Time::Scale() == 0;           // rain that doesn't fall isn't heard
    const bool pause = silent || bus->isPaused() || isFrozen;
    if (std::exchange(paused, pause) != pause)
        SoundDevice::SetPaused(voice, pause);
    if (pause)
        return;

    // Only reached when not paused, so a pause holds up the delay as well.
    if (!started && (delay -= passed) > 0)
        return;
    if (!started)
    {
        Begin();
        // With 0.01 seconds left and a frame of 0.016, delay becomes -0.006; at pitch 2 the sound
        // then counts as 0.012 seconds into its clip.
        played = -delay * pitch;
    }
    else
        played += passed * pitch;
    // A clip of 2 seconds at pitch 2 is over after one real second. Loops end only through End.
    if (!loop && played >= length)
    {
        over = true;
        SoundDevice::LetRing(std::exchange(voice, 0));
        return;
    }
    // Set anew each frame, so that changes to the bus or master volume reach sounds that are
    // already playing.
    SoundDevice::SetVolume(voice, Volume());
    if (follow && object && !object->isParked())        // in the pool nobody would hear its end
        SoundDevice::SetPosition(voice, object->transform()->position());
}

// ---------------------------------------------------------------- The game's side

SoundHandle Sound::Play(const std::string& group, const SoundOptions& options)
{
    const SoundGroup* designed = FindGroup(group);
    if (!designed)
        return {};
    // A variation asked for by name bypasses Choose, and so leaves what was heard of the group
    // untouched.
    const SoundVariation* variation = options.variation.empty() ? designed->Choose(gSound.histories[designed].heard, gSound.dice) : designed->Find(options.variation);
    if (!variation)
    {
        ComplainOnce("The sound group '" + group + "' has no variation '" + options.variation + "'");
        return {};
    }
    const Clip& clip = ClipOf(variation->file);
    if (clip.length <= 0)
        return {};

    const auto sound = std::make_shared<PlayingSound>();
    sound->group = group;
    sound->variation = variation->name;
    sound->bus = FindBus(designed->bus);
    sound->file = variation->file;
    sound->loop = variation->loop;
    sound->length = clip.length;
    // The lower limit keeps played growing, so that a sound with a pitch of zero or less still
    // comes to an end. NextPitch is asked only now, so a request that failed above doesn't move
    // the row on.
    sound->pitch = std::max(0.01f, variation->pitch * options.pitch * NextPitch(*designed, gSound.histories[designed]));
    // Counted before the new sound joins the list, so it doesn't count itself. Loops keep their
    // full loudness.
    sound->startVolume = variation->volume * options.volume * (variation->loop ? 1 : ShareOfLoudness(group));
    sound->object = options.at;
    sound->attached = options.at != nullptr;
    sound->follow = options.follow;
    sound->position = options.position;
    if (!sound->position && options.at)
        sound->position = options.at->transform()->position();
    sound->clock = Time::RealNowExact();
    sound->delay = options.delay;
    sound->over = false;
    // Starts within this call rather than at the next frame. If there is a delay or a pause,
    // Advance starts it later.
    if (options.delay <= 0 && !sound->bus->isPaused() && !AppEvents::IsPaused())
        sound->Begin();
    gSound.playing.push_back(sound);
    return SoundHandle(sound);
}

SoundHandle Sound::Playing(const std::string& group)
{
    // Searched from the back, since new sounds are appended there.
    const auto found = std::find_if(gSound.playing.rbegin(), gSound.playing.rend(), [&](const auto& sound) { return !sound->over && sound->group == group; });
    return found == gSound.playing.rend() ? SoundHandle() : SoundHandle(*found);
}

void Sound::StopGroup(const std::string& group)
{
    StopAll([&](const PlayingSound& sound) { return sound.group == group; });
}

void Sound::StopAt(const SceneObject* object)
{
    // Without the check for null, a null object would match the sounds that have no object and
    // stop them all.
    StopAll([&](const PlayingSound& sound) { return object && sound.object == object; });
}

void Sound::StopAt(const SceneObject* object, const std::string& group)
{
    StopAll([&](const PlayingSound& sound) { return object && sound.object == object && sound.group == group; });
}

float Sound::Length(const std::string& group, const std::string& variation)
{
    const SoundGroup* designed = FindGroup(group);
    const SoundVariation* found = designed ? designed->Find(variation) : nullptr;
    return found ? ClipOf(found->file).length : 0;
}

float Sound::masterVolume() { return gSound.masterVolume; }
void Sound::setMasterVolume(float volume) { gSound.masterVolume = volume; }

const std::vector<std::unique_ptr<SoundBus>>& Sound::Buses()
{
    Designed();
    return gSound.buses;
}

SoundBus* Sound::Bus(const std::string& name)
{
    Designed();
    return FindBus(name);
}

void SoundHandle::Stop() const
{
    if (mSound)
        mSound->End();
}

bool SoundHandle::IsPlaying() const { return mSound && !mSound->over; }

void SoundHandle::setVolume(float fraction) const
{
    if (!mSound)
        return;
    // Kept even while the sound waits for its delay, since Begin works out the volume from it.
    mSound->fraction = fraction;
    if (IsPlaying())
        SoundDevice::SetVolume(mSound->voice, mSound->Volume());
}

float SoundHandle::volume() const { return mSound ? mSound->fraction : 0; }

const std::string& SoundHandle::variation() const
{
    // Returned by reference, so the empty answer has to outlive the call.
    static const std::string none;
    return mSound ? mSound->variation : none;
}

float SoundHandle::length() const { return mSound ? mSound->length : 0; }

Event<>& SoundHandle::Finished() const
{
    // Gives an empty handle a sound of its own to hold the event. It never enters the playing
    // list, so RunSounds doesn't raise it. From then on the handle no longer equals an empty one.
    if (!mSound)
        mSound = std::make_shared<PlayingSound>();          // ended from the start: it never calls
    return mSound->finished;
}
