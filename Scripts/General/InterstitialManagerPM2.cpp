/*
 * Loads films ahead, shows them and passes the outcome on to what offered them. A Film record goes
 * from Request to OnLoaded, waits there until Show takes it, and ends in OnShowCompleted or
 * OnFailed; FilmOf leads from the service's item name back to the record. InterstitialDelegate
 * gets the first chance at a request or show, and InterstitialManager takes it when the delegate
 * returns false. Routines started under a name do the waiting, so that a pending wait can be
 * stopped and replaced. All films share mHasPaused, so the game is paused once at most.
 */
#include "Scripts/General/InterstitialManagerPM2.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Scenes.h"
#include "KZ.ContentManagement/RuntimeSettings.h"
#include "KZ.CoreFramework/InterstitialManager.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/DailyRewardManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/InterstitialDelegate.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/RewardedVideoBalloon.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupDailyReward.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupVideoBalloon.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/VideoInterstitialMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/Experience/XpBoostManager.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/WorldConstraints.h"

#include <utility>

class TutorialCampfire;

using Analytics = GoogleAnalyticsHandler;
using KZ::InterstitialManager;
using State = StateHandler::State;

const ComponentClass<InterstitialManagerPM2> InterstitialManagerPM2::registered = ComponentClass<InterstitialManagerPM2>("InterstitialManagerPM2");

// A missing StateHandler or a scene still loading counts as the menu, so in both cases no balloon
// is offered and the countdown to a plain film stands still.
static State GameState()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return states && !Scenes::IsLoading() ? states->GetState() : State::Menu;
}

static float NextOffer() { return static_cast<float>(GlobalGameObjects::Config()->configData().rewardedInterstitialRequestInterval); }

// Init reads the Config object without checking for it, so it has to wait until loading is over.
void InterstitialManagerPM2::Start()
{
    Helper::RunAfterLoading(*this, [this] { Init(); });
}

void InterstitialManagerPM2::Init()
{
    KZ::ContentManagement::Runtime::RuntimeSettings::Platform().InitInterstitialManager(InterstitialManager::Instance());
    hasInterstitialDoubleReward = true;
    Config::OnAdsDisabled.Add(this, &InterstitialManagerPM2::OnAdsDisabled);
    RequestNewInterstitial(true);
    // The experience film isn't asked for here: its first request comes when
    // ShowXpBoostInterstitial finds none loaded.
    RequestDoubleDailyInterstitial();
    RequestGemFilmAfter(NextOffer());
}

// ---------------------------------------------------------------- Any film

InterstitialManagerPM2::Film& InterstitialManagerPM2::FilmOf(const std::string& item)
{
    for (Film* film : { &mGemFilm, &mDoubleDailyFilm, &mXpBoostFilm })
        if (film->item == item)
            return *film;
    // A name that none of the three others has counts as the plain film; OnFailed and
    // OnShowCompleted sort such a name the same way.
    return mPlainFilm;
}

// Answers may come when this pasture is gone.
void InterstitialManagerPM2::Request(Film& film)
{
    // Cleared first, because OnLoaded ignores an answer for a film that is already marked as
    // loaded.
    film.isLoaded = false;
    if (InterstitialDelegate::RequestInterstitial(film.item))
        return;
    const Ref<InterstitialManagerPM2> self = this;
    InterstitialManager::Instance().RequestInterstitial(
        film.item,
        [self](const std::string& item) {
            if (self)
                self->OnLoaded(item);
        },
        [self](const std::string& item, InterstitialManager::InterstitialError, const std::string&) {
            if (self)
                self->OnFailed(item);
        });
}

// With no film loaded this just marks it as wanted and returns false. Requesting it is left to the
// caller, and OnLoaded then shows a wanted gem, daily or experience film by itself.
bool InterstitialManagerPM2::Show(Film& film)
{
    film.isWanted = !film.isLoaded;
    if (!film.isLoaded)
        return false;
    // The marks change before the service is called, so an answer that comes during the call
    // already finds the film running.
    film.isLoaded = false;
    film.isRunning = true;
    // The watch starts anew with each film, so time left from an earlier one can't cut a later one
    // short.
    StopRoutine("RunningFilm");
    StartRoutine("RunningFilm", WatchFilm(film.item));
    if (SaveGameManager* saves = GlobalGameObjects::SaveGameManager())
        saves->TryToAutosave();
    Analytics::LogView(Analytics::ANALYTICS_ENTER_VIEW_INTERSTITIAL);
    if (InterstitialDelegate::ShowInterstitial(film.item))
        return true;
    const Ref<InterstitialManagerPM2> self = this;
    InterstitialManager::Instance().ShowInterstitial(
        film.item,
        [self](const std::string& item) {
            if (self)
                self->OnShowStarted(item);
        },
        [self](const std::string& item, InterstitialManager::InterstitialError, const std::string&) {
            if (self)
                self->OnFailed(item);
        },
        [self](const std::string& item, int reward) {
            if (self)
                self->OnShowCompleted(item, reward);
        });
    return true;
}

void InterstitialManagerPM2::OnLoaded(const std::string& item, int reward)
{
    Film& film = FilmOf(item);
    // A second answer to the same request is dropped; it would otherwise bring another offer or
    // another bar.
    if (std::exchange(film.isLoaded, true))
        return;
    film.reward = reward;
    if (&film == &mGemFilm)
        OfferGems();
    else if (&film != &mPlainFilm)
        OnOfferedFilmLoaded(film);
    else
        StartRoutine("PlainFilm", ShowMessageWhenReady());
}

// Handles a failure to load, a failure to show and the end of WatchFilm's wait alike. Clearing
// isRunning makes OnShowCompleted ignore a film that reports its end afterwards, so a film given
// up pays nothing.
void InterstitialManagerPM2::OnFailed(const std::string& item)
{
    // A film that fails before OnShowStarted has paused the game gives false here, and with a
    // balloon up the player is told of the failure below.
    const bool hasBegun = std::exchange(FilmOf(item).isRunning, false) && mHasPaused;
    if (hasBegun)                                       // who has left it knows why it's over
        ReleasePause();
    if (OnOfferedFilmFailed(FilmOf(item)))
        return;
    if (item != mGemFilm.item)
    {
        mPlainFilm.isLoaded = false;
        return RequestNewInterstitial(false);
    }
    mGemFilm.isLoaded = mGemFilm.isWanted = false;
    if (HasBalloon())
    {
        using kzutil::Language;
        if (!hasBegun)
            GlobalGameObjects::MessageSystem()->ShowImportantMessageGems(false, 0, Language::Get("T_REWARDED_VIDEO_TEXT_FAILED"), Language::Get("T_REWARDED_VIDEO_TITLE_FAILED"));
        StartRoutine(RemovePopupBalloon(false));
    }
    // The balloon is still up for a moment; the routine started here waits until it's gone and
    // then counts its 120 seconds.
    RequestGemFilmAfter(FAILED_INTERSTITIAL_DELAY);
}

// One that was given up, or paid already, holds up nothing any more.
void InterstitialManagerPM2::OnShowStarted(const std::string& item)
{
    if (FilmOf(item).isRunning && !std::exchange(mHasPaused, true))
        Config::PauseGame(true, 0);
}

// The service may never say that a film has ended: after a while the game goes on by itself.
Routine InterstitialManagerPM2::WatchFilm(std::string item)
{
    // item is a copy, as the coroutine lives on after the call that started it. OnFailed follows
    // 180 seconds after the film began, unless an answer has cleared isRunning by then.
    co_await Helper::WaitForRealSeconds(LONGEST_FILM);
    if (FilmOf(item).isRunning)
        OnFailed(item);
}

// Ends the pause of a film, also when it fails after it has begun.
void InterstitialManagerPM2::ReleasePause()
{
    // Resumes the game once for each pause taken in OnShowStarted; a film that never began leaves
    // it as it is.
    if (std::exchange(mHasPaused, false))
        Config::PauseGame(false, 0);
}

void InterstitialManagerPM2::OnShowCompleted(const std::string& item, int reward)
{
    if (!std::exchange(FilmOf(item).isRunning, false))         // it pays once
        return;
    ReleasePause();
    Analytics::LogView(Analytics::ANALYTICS_ENTER_VIEW_INGAME_SCREEN);
    if (OnOfferedFilmWatched(FilmOf(item), reward))
        return;
    if (item != mGemFilm.item)
    {
        Analytics::LogEvent(Analytics::ANALYTICS_EVENT_INTERSTITIAL, "watched", 0);
        return RequestNewInterstitial(false);
    }
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_REWARDED_VIDEO, "REWARDED_VIDEO_RECEIVED_GEMS", reward);
    GlobalGameObjects::MessageSystem()->ShowImportantMessageGems(true, reward, kzutil::Language::Get("T_REWARDED_VIDEO_TEXT_SUCCESS"));
    StartRoutine(RemovePopupBalloon(true));
    RequestGemFilmAfter(NextOffer());
}

// ---------------------------------------------------------------- Gems from a balloon

void InterstitialManagerPM2::RequestGemFilmAfter(float seconds)
{
    StopRoutine("GemFilm");
    StartRoutine("GemFilm", RequestRewardedInterstitial(seconds));
}

// However the last balloon goes, another one comes.
Routine InterstitialManagerPM2::RequestRewardedInterstitial(float seconds)
{
    // The time starts when the balloon is gone, not when it came. With 300 seconds set and a
    // balloon that floats for 40, the request goes out after 340.
    while (HasBalloon())
        co_await NextFrame();
    co_await Helper::WaitForRealSeconds(seconds);
    while (!TutorialSystem::IsTutorialFinished<TutorialCampfire>())
        co_await Helper::WaitForRealSeconds(FAILED_INTERSTITIAL_DELAY);
    Request(mGemFilm);
}

bool InterstitialManagerPM2::HasBalloon() const { return mBalloon && !mBalloon->object()->isParked(); }

// It floats in from the farther side.
void InterstitialManagerPM2::OfferGems()
{
    const State state = GameState();
    // Outside the game the film is dropped and asked for again in 120 seconds. Its isLoaded stays
    // true until Request clears it, which lets the next answer through OnLoaded.
    if (state != State::Game && state != State::Transition)
    {
        mGemFilm.isWanted = false;
        return RequestGemFilmAfter(FAILED_INTERSTITIAL_DELAY);
    }
    if (mGemFilm.isWanted)
        return ShowRewardedInterstitial();
    // The player no longer waits for the film, so it stays loaded for the balloon that is still
    // there.
    if (HasBalloon())
        return;
    const Vector3 camera = GlobalGameObjects::CameraController()->transform()->position();
    const WorldConstraints& world = *GlobalGameObjects::WorldConstraints();
    // If the lower corner is 30 away and the upper one 10, the balloon starts at camera.x - 15,
    // half the longer distance to the left.
    const float toLeft = (Vector3(world.worldMin) - camera).magnitude();
    const float toRight = (Vector3(world.worldMax) - camera).magnitude();
    const Vector3 place = { camera.x + (toLeft > toRight ? -toLeft : toRight) / 2, 3.5f, 1.5f };
    SceneObject* balloon = ObjectPool::Spawn(ObjectPool::ObjectType::kRewardedVideoBalloon, place);
    if (!balloon)
        return;
    Analytics::LogView(Analytics::ANALYTICS_ENTER_VIEW_REWARDED_VIDEO_POPUP);
    mBalloon = balloon->Get<RewardedVideoBalloon>();
    mBalloon->InitData(mGemFilm.reward, Resource::Gem, [this] { ShowRewardedInterstitial(); });
    RequestGemFilmAfter(NextOffer());
}

// Runs when the player asks for the film, and again from OfferGems once a wanted film has loaded.
// The first call may log a time-out and request the film; the second then shows it.
void InterstitialManagerPM2::ShowRewardedInterstitial()
{
    if (PopupVideoBalloon* dialog = PopupVideoBalloon::mBalloonPopup)
        dialog->EnableSpinner(true);
    const bool isShown = Show(mGemFilm);
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_REWARDED_VIDEO, isShown ? "REWARDED_VIDEO_WATCHED" : "REWARDED_VIDEO_TIMED_OUT", mGemFilm.reward);
    if (!isShown)
        Request(mGemFilm);
}

Routine InterstitialManagerPM2::RemovePopupBalloon(bool success)
{
    if (PopupVideoBalloon* dialog = PopupVideoBalloon::mBalloonPopup)
        dialog->ClosePopup();
    co_await Helper::WaitForRealSeconds(0.75f);
    if (mBalloon)
        mBalloon->DestroyBallon(success);
}

// ---------------------------------------------------------------- What dialogs offer

void InterstitialManagerPM2::ShowDoubleDailyInterstitial()
{
    DailyRewardManager* rewards = GlobalGameObjects::DailyRewardManager();
    // Asked before Show, which clears isLoaded: the reward counts as started only when a film is
    // about to be shown.
    if (mDoubleDailyFilm.isLoaded && rewards)
        rewards->DoubleDailyRewardStarted();
    const bool isShown = Show(mDoubleDailyFilm);
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_DOUBLE_DAILY_REWARD_VIDEO, isShown ? "DOUBLE_DAILY_VIDEO_WATCHED" : "DOUBLE_DAILY_VIDEO_TIMED_OUT", 1);
    if (!isShown)
        Request(mDoubleDailyFilm);
}

void InterstitialManagerPM2::ShowXpBoostInterstitial()
{
    const bool isShown = Show(mXpBoostFilm);
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_XP_BOOST_VIDEO, isShown ? "XP_BOOST_VIDEO_WATCHED" : "XP_BOOST_VIDEO_TIMED_OUT", 1);
    if (!isShown)
        Request(mXpBoostFilm);
}

void InterstitialManagerPM2::OnOfferedFilmLoaded(const Film& film)
{
    if (film.isWanted)
        &film == &mXpBoostFilm ? ShowXpBoostInterstitial() : ShowDoubleDailyInterstitial();
}

// Returns true if the film belongs to a dialog, so that OnFailed stops there. The experience film
// isn't requested again until the next ShowXpBoostInterstitial; the daily one is, after 120
// seconds.
bool InterstitialManagerPM2::OnOfferedFilmFailed(Film& film)
{
    if (&film == &mXpBoostFilm)
    {
        film.isWanted = false;
        if (XpBoostManager* boost = GlobalGameObjects::XpBoostManager())
            boost->XpBoostInterstitialFailed();
        return true;
    }
    if (&film != &mDoubleDailyFilm)
        return false;
    Analytics::LogView(Analytics::ANALYTICS_ENTER_VIEW_INGAME_SCREEN);
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_DOUBLE_DAILY_REWARD_VIDEO, "DOUBLE_DAILY_REWARD_VIDEO_TIMED_OUT", 0);
    if (DailyRewardManager* rewards = GlobalGameObjects::DailyRewardManager())
        rewards->OnDoubleDailyFailed();
    // isWanted is still true when loading failed while the player waits; the mark then stays, and
    // the repeated request shows the film. Otherwise, as after a failed show, the dialog offers it
    // again.
    if (auto* dialog = dynamic_cast<PopupDailyReward*>(PopupQueue::GetCurrentPopup()); dialog && !film.isWanted)
        dialog->OfferFilmAgain();
    StopRoutine("DoubleDailyFilm");
    StartRoutine("DoubleDailyFilm", RequestDoubleDailyAgain());
    return true;
}

// The dialog may still be open and wait for it.
Routine InterstitialManagerPM2::RequestDoubleDailyAgain()
{
    co_await Helper::WaitForRealSeconds(FAILED_INTERSTITIAL_DELAY);
    Request(mDoubleDailyFilm);
}

// The result depends on the film alone: with its manager missing it's still true, or
// OnShowCompleted would treat the film as a plain one.
bool InterstitialManagerPM2::OnOfferedFilmWatched(const Film& film, int reward)
{
    XpBoostManager* boost = GlobalGameObjects::XpBoostManager();
    DailyRewardManager* rewards = GlobalGameObjects::DailyRewardManager();
    if (&film == &mXpBoostFilm && boost)
        boost->XpBoostInterstitialSucceeded();
    if (&film == &mDoubleDailyFilm && rewards)
    {
        Analytics::LogEvent(Analytics::ANALYTICS_EVENT_DOUBLE_DAILY_REWARD_VIDEO, "DOUBLE_DAILY_REWARD_VIDEO_RECEIVED_GEMS", reward);
        rewards->OnDoubleDailySucceeded();
    }
    return &film == &mXpBoostFilm || &film == &mDoubleDailyFilm;
}

// ---------------------------------------------------------------- By itself

void InterstitialManagerPM2::RequestNewInterstitial(bool firstInterstitial)
{
    if (!Config::HasAds())
        return;
    const ConfigData& data = GlobalGameObjects::Config()->configData();
    // The app-start interval applies to the request from Init, though not on the very first start
    // of the game; later films use the ordinary one.
    const bool isEarly = firstInterstitial && !Config::IsFirstStart();
    StopRoutine("PlainFilm");
    StartRoutine("PlainFilm", UpdateInterstitialRequest(static_cast<float>(isEarly ? data.interstitialRequestIntervalOnAppStart : data.interstitialRequestInterval)));
}

// Only time on the pasture counts.
Routine InterstitialManagerPM2::UpdateInterstitialRequest(float seconds)
{
    // With 60 seconds set and 20 spent in a menu, the request goes out after 80; a value of 0 or
    // less requests at once.
    for (; seconds > 0; co_await NextFrame())
        if (GameState() == State::Game)
            seconds -= RealTimesystem::RealDeltaTime();
    Request(mPlainFilm);
}

Routine InterstitialManagerPM2::ShowMessageWhenReady()
{
    do
        co_await NextFrame();
    while (GlobalGameObjects::PopupManager()->IsPopupOpen());
    mMessage = GlobalGameObjects::MessageSystem()->ShowMessage<VideoInterstitialMessage>();
    mMessage->OnMessageSkipped.Add(this, &InterstitialManagerPM2::OnInterstitialSkipped);
}

void InterstitialManagerPM2::ShowInterstitial()
{
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_INTERSTITIAL, "interstitial watched", 0);
    // With nothing loaded a new countdown starts, not a request: the plain film comes with its
    // bar, not straight after loading.
    if (!Show(mPlainFilm))
        RequestNewInterstitial(false);
}

void InterstitialManagerPM2::OnInterstitialSkipped()
{
    RequestNewInterstitial(false);
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_INTERSTITIAL, "interstitial skipped", 1);
}

// Stops both the countdown and the wait for a closed popup, which run under the same name, and
// removes a bar on view. The films that the player asks for go on.
void InterstitialManagerPM2::OnAdsDisabled()
{
    StopRoutine("PlainFilm");
    if (mMessage)
        mMessage->AbortMessage();
}
