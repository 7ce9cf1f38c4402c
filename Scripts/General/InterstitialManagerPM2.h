// InterstitialManagerPM2.h
// Films and what the player gets for them. One waits in a balloon over the pasture and pays a gem. Where adverts are
// shown, another one begins by itself from time to time, and a bar tells so before.
//
// A film is loaded ahead of time. Who asks for one that isn't there yet sees it as soon as it is.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <string>

class RewardedVideoBalloon;
class VideoInterstitialMessage;

class InterstitialManagerPM2 : public Behaviour
{
public:
    static constexpr float FAILED_INTERSTITIAL_DELAY = 120;     // seconds until a film that failed is asked for again
    static constexpr float LONGEST_FILM = 180;                  // seconds; then the game goes on without an answer

    static bool HasInterstitialDoubleReward() { return hasInterstitialDoubleReward; }   // films can be had at all

    // ---- for gems, from the balloon's dialog
    void ShowRewardedInterstitial();
    void AbortRewardedInterstitial() { mGemFilm.isWanted = false; }

    // ---- for what dialogs offer: twice the gems of the day, more experience
    void RequestDoubleDailyInterstitial() { Request(mDoubleDailyFilm); }        // ahead of time
    bool IsDoubleDailyInterstitialReady() const { return mDoubleDailyFilm.isLoaded; }
    void ShowDoubleDailyInterstitial();
    void AbortDoubleDailyInterstitial() { mDoubleDailyFilm.isWanted = false; }
    bool IsXpBoostInterstitialReady() const { return mXpBoostFilm.isLoaded; }
    void ShowXpBoostInterstitial();
    void AbortXpBoostInterstitial() { mXpBoostFilm.isWanted = false; }

    void ShowInterstitial();                            // the bar has run out

    // ---- what the service says of a film
    void OnLoaded(const std::string& item, int reward = 1);
    void OnFailed(const std::string& item);             // to load, or to be shown
    void OnShowStarted(const std::string& item);
    void OnShowCompleted(const std::string& item, int reward);

protected:
    void Start() override;

private:
    static const ComponentClass<InterstitialManagerPM2> registered;

    struct Film
    {
        std::string item;
        bool isLoaded = false;
        bool isWanted = false;                          // the player waits for it
        bool isRunning = false;                         // from when the player sees it until it has ended or failed
        int reward = 1;                                 // that the service has announced
    };

    void Init();
    void Request(Film& film);
    Film& FilmOf(const std::string& item);
    bool Show(Film& film);                              // false: it will come later
    void ReleasePause();
    Routine WatchFilm(std::string item);

    // ---- the balloon
    void RequestGemFilmAfter(float seconds);
    Routine RequestRewardedInterstitial(float seconds);
    void OfferGems();
    Routine RemovePopupBalloon(bool success);
    bool HasBalloon() const;

    // ---- what dialogs offer
    Routine RequestDoubleDailyAgain();
    void OnOfferedFilmLoaded(const Film& film);
    bool OnOfferedFilmFailed(Film& film);               // false: it's another one
    bool OnOfferedFilmWatched(const Film& film, int reward);

    // ---- by itself
    void RequestNewInterstitial(bool firstInterstitial);
    Routine UpdateInterstitialRequest(float seconds);
    Routine ShowMessageWhenReady();
    void OnInterstitialSkipped();
    void OnAdsDisabled();

    inline static bool hasInterstitialDoubleReward = false;

    Film mGemFilm{ "Rewarded_Android" };
    Film mPlainFilm{ "Interstitial_Android" };
    Film mDoubleDailyFilm{ "Double_Daily_Reward_Android" };
    Film mXpBoostFilm{ "XP_Boost_Android" };
    bool mHasPaused = false;                            // for the film that runs
    Ref<RewardedVideoBalloon> mBalloon;
    Ref<VideoInterstitialMessage> mMessage;
};
