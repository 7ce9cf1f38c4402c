/*
 * Plays music, highlights and the ambience of day and night for the current environment, or one
 * piece for the menu. Each of the four tracks keeps itself going: a routine waits, Play starts a
 * sound, and the sound's Finished event calls a handler that starts the next wait if MayGoOn
 * agrees. FadeMusic leads from one set of sounds to another by lowering the master volume,
 * switching in the quiet middle and raising it again. Meanwhile AfterUpdate follows the light and
 * mixes the two ambiences at dawn and dusk.
 */
#include "Scripts/Sound/AmbientMusicController.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/SceneManager.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>

using Groups = AmbientMusicController::SoundgroupsForEnvironment;

static const RecordClass<Groups> groups = RecordClass<Groups>("AmbientMusicController.SoundgroupsForEnvironment")
    .Field("environment", &Groups::environment)
    .Field("musicDay", &Groups::musicDay)
    .Field("musicNight", &Groups::musicNight)
    .Field("ambientDay", &Groups::ambientDay)
    .Field("ambientNight", &Groups::ambientNight)
    .Field("ambientHighlightDay", &Groups::ambientHighlightDay)
    .Field("ambientHighlightNight", &Groups::ambientHighlightNight);

const ComponentClass<AmbientMusicController> AmbientMusicController::registered = ComponentClass<AmbientMusicController>("AmbientMusicController")
    .Field("soundgroupsForEnvironment", &AmbientMusicController::soundgroupsForEnvironment)
    .Field("menuMusicGroup", &AmbientMusicController::menuMusicGroup)
    .Field("minMusicDelay", &AmbientMusicController::minMusicDelay)
    .Field("maxMusicDelay", &AmbientMusicController::maxMusicDelay)
    .Field("minHighlightDelay", &AmbientMusicController::minHighlightDelay)
    .Field("maxHighlightDelay", &AmbientMusicController::maxHighlightDelay);

static constexpr float kFadeDuration = 1.5f;

void AmbientMusicController::Start()
{
    // Later a crossfade may be under way.
    mDefaultMasterVolume = Sound::masterVolume();
    if (auto* environments = GlobalGameObjects::EnvironmentsManager())
        environments->OnEnvironmentChanged.Add(this, &AmbientMusicController::OnEnvironmentChanged);
}

// When the game is loaded again during a fade, the next controller would take the volume for the designed one.
void AmbientMusicController::Destroyed() { Sound::setMasterVolume(mDefaultMasterVolume); }

void AmbientMusicController::AfterUpdate()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    if (!states || states->GetState() != StateHandler::State::Game)
        return;
    // Picks between the groups of day and night for music and highlights: light of 0.4 counts as
    // day, 0.39 as night. Outside the game the last answer stays.
    mIsNight = DayController::dayTimeValue() < 0.4f;
    UpdateDawnDusk();
}

void AmbientMusicController::OnEnvironmentChanged(bool)
{
    const Environments environment = GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment();
    // An environment without an entry keeps the sounds of the one before.
    const auto found = std::ranges::find(soundgroupsForEnvironment, environment, &Groups::environment);
    if (found != soundgroupsForEnvironment.end())
        mCurrentEnvironmentIndex = static_cast<size_t>(found - soundgroupsForEnvironment.begin());

    using State = StateHandler::State;
    // A state entered straight from the game counts as well. Anywhere else only the index changes,
    // and the new sounds are heard with the next fade to the game.
    const StateHandler* states = GlobalGameObjects::StateHandler();
    if (states && (states->GetState() == State::Game || states->GetLastState() == State::Game))
        FadeMusic(SoundState::kGame);
}

// ---------------------------------------------------------------- Between menu and game

void AmbientMusicController::FadeMusic(SoundState targetState) { StartRoutine(Crossfade(kFadeDuration, targetState)); }

Routine AmbientMusicController::Crossfade(float duration, SoundState targetState)
{
    bool switched = false;
    for (float timer = 0; timer < duration;)
    {
        // Cut off at the duration, so the last step has exactly part 1. Even a single long frame
        // therefore passes the middle and makes the switch. Real time is used, whatever the game's
        // own clock does.
        timer = std::min(timer + RealTimesystem::RealDeltaTime(), duration);
        const float part = timer / duration;
        if (part >= 0.5f && !std::exchange(switched, true))
            SwitchTo(targetState);
        // Down to silence and up again. With 1.5 seconds, after 0.3 part is 0.2 and the volume 0.6
        // of the designed one, after 0.75 it is 0, and after 1.2 it is back at 0.6.
        Sound::setMasterVolume(std::abs(1 - 2 * part) * mDefaultMasterVolume);
        co_await EndOfFrame();
    }
    Sound::setMasterVolume(mDefaultMasterVolume);
}

void AmbientMusicController::SwitchTo(SoundState targetState)
{
    mState = targetState;
    // Comes before anything starts: StartMusic and the others do nothing for a track that is still
    // waiting, so an old pause would hold back the new sounds.
    StopAll();
    if (targetState == SoundState::kMenu)
    {
        mCurrentMenuMusic = Sound::Play(menuMusicGroup);
        return;
    }
    StartMusic();
    StartAmbientHighlight();
    Helper::CallAtEndOfFrame(
        [this] {
            StartNewAmbientNight();
            StartNewAmbientDay();
        },
        *this);
}

void AmbientMusicController::StopAll()
{
    mCurrentMenuMusic.Stop();
    for (Track* track : { &mMusic, &mAmbienceDay, &mAmbienceNight, &mHighlight })
        Stop(*track);
}

// Asked when a sound has ended, so that no track goes on in the menu or while a scene is being
// loaded.
bool AmbientMusicController::MayGoOn() const { return mState == SoundState::kGame && !SceneManager::isLoadingScene(); }

// ---------------------------------------------------------------- Music, and now and then a bird

// Shortly before dawn and dusk the music waits until the light has changed, and goes with the new light.
float AmbientMusicController::MusicPause() const
{
    if (const DayController* day = GlobalGameObjects::DayController())
        for (const float change : { day->sunSet(), day->sunRise() })
            if (const float seconds = (change - day->timeValue()) * day->dayDuration(); seconds > 0 && seconds < 30)
                return seconds + (maxMusicDelay - minMusicDelay) * Random::Value();
    return Random::Float(minMusicDelay, maxMusicDelay);
}

void AmbientMusicController::StartMusic()
{
    // A track has at most one pause under way. A second call during it changes nothing.
    if (!mMusic.waiting)
        mMusic.waiting = StartRoutine(
            PlayAfter(mMusic, MusicPause(), &Groups::musicDay, &Groups::musicNight, &AmbientMusicController::OnMusicEnded));
}

void AmbientMusicController::StartAmbientHighlight()
{
    const float pause = Random::Float(minHighlightDelay, maxHighlightDelay);
    if (!mHighlight.waiting)
        mHighlight.waiting = StartRoutine(PlayAfter(mHighlight, pause, &Groups::ambientHighlightDay, &Groups::ambientHighlightNight,
            &AmbientMusicController::OnAmbientHighlightEnded));
}

void AmbientMusicController::OnMusicEnded()
{
    if (MayGoOn())
        StartMusic();
}

void AmbientMusicController::OnAmbientHighlightEnded()
{
    if (MayGoOn())
        StartAmbientHighlight();
}

Routine AmbientMusicController::PlayAfter(Track& track, float pause, Group day, Group night, Ended ended)
{
    co_await Seconds(pause);
    // Day or night is chosen after the pause, not when it began, so the piece suits the light in
    // which it is heard.
    Play(track, mIsNight ? night : day, 1, ended);
    // A group without sounds is a silent piece.
    if (!track.sound)
        (this->*ended)();
}

// ---------------------------------------------------------------- The sounds of day and night

void AmbientMusicController::StartNewAmbientDay()
{
    const float light = DayController::dayTimeValue();
    // In full light only the day is heard and in full darkness only the night. In between both
    // start: with light 0.3 the day at 0.3 and the night at 0.7.
    if (light > 0 && !mAmbienceDay.waiting)
        mAmbienceDay.waiting = StartRoutine(
            PlayAmbience(mAmbienceDay, &Groups::ambientDay, light, &AmbientMusicController::OnAmbientDayEnded));
}

void AmbientMusicController::StartNewAmbientNight()
{
    const float light = DayController::dayTimeValue();
    if (light < 1 && !mAmbienceNight.waiting)
        mAmbienceNight.waiting = StartRoutine(
            PlayAmbience(mAmbienceNight, &Groups::ambientNight, 1 - light, &AmbientMusicController::OnAmbientNightEnded));
}

void AmbientMusicController::OnAmbientDayEnded()
{
    if (MayGoOn())
        StartNewAmbientDay();
}

void AmbientMusicController::OnAmbientNightEnded()
{
    if (MayGoOn())
        StartNewAmbientNight();
}

Routine AmbientMusicController::PlayAmbience(Track& track, Group group, float volume, Ended ended)
{
    // The frame's delay lets StartRoutine return and its result be stored in waiting before Play
    // clears it. Until then, further calls for the same track start nothing.
    co_await NextFrame();
    Play(track, group, volume, ended);
}

void AmbientMusicController::UpdateDawnDusk()
{
    const float light = Clamp01(DayController::dayTimeValue());
    const bool changes = light > 0 && light < 1;
    // Compared with the frame before, this tells the beginning and the end of a change. While the
    // light is steady there is nothing to do, but the first steady frame still goes on, to set the
    // final volumes.
    const bool changedBefore = std::exchange(mIsDawnOrDusk, changes);
    if (!changes && !changedBefore)
        return;
    // The change is over and one ambience has become silent. AfterUpdate has just set mIsNight, so
    // at light 1 the night is stopped and at light 0 the day.
    if (!changes)
        Stop(mIsNight ? mAmbienceDay : mAmbienceNight);
    else if (!changedBefore)
    {
        // The change begins with one of the two still playing. Only the one without a sound is
        // started, so the other runs on without a break.
        if (!mAmbienceDay.sound)
            StartNewAmbientDay();
        if (!mAmbienceNight.sound)
            StartNewAmbientNight();
    }
    // The two volumes add up to 1, so one ambience grows as much as the other fades.
    mAmbienceDay.sound.setVolume(light);
    mAmbienceNight.sound.setVolume(1 - light);
}

// ---------------------------------------------------------------- Tracks

void AmbientMusicController::Play(Track& track, Group group, float volume, Ended ended)
{
    // The pause is over. Cleared before the early return too, or the track could never be started
    // again.
    track.waiting = {};
    if (mCurrentEnvironmentIndex >= soundgroupsForEnvironment.size())
        return;
    track.sound = Sound::Play(soundgroupsForEnvironment[mCurrentEnvironmentIndex].*group);
    track.sound.setVolume(volume);
    // Every piece is a new sound with its own event, so the handler is added each time.
    track.sound.Finished().Add(this, ended);
}

void AmbientMusicController::Stop(Track& track)
{
    // Ends a pause that is still running, which would otherwise start its sound after the stop.
    StopRoutine(track.waiting);
    track.waiting = {};
    // The handler goes before the sound is stopped, so that stopping can't count as the end of a
    // piece and start the next one.
    track.sound.Finished().RemoveAll(this);
    track.sound.Stop();
}
