// The native library's adverts. The player gets the reward for a still picture, too.
#include "Host/Advert.h"
#include "Host/NativeLibrary.h"

#include <map>
#include <set>

namespace
{
enum Answer
{
    kInitialised = 0,
    kLoaded = 2,
    kLoadFailed = 3,
    kShowStarted = 4,
    kShowFailed = 5,
    kShowCompleted = 6,
};

// An advert gets into rewards when it's created and into loaded when its request succeeds. Showing
// it takes it out of loaded but leaves the reward.
struct Adverts
{
    int receiver = 0;
    std::map<std::string, std::string> backendData;
    std::map<std::string, std::string> rewards;                 // of the adverts that were asked for by name
    std::set<std::string> loaded;
} sAdverts;

constexpr char kInvalidRequest[] = "5";
constexpr char kUnknown[] = "6";

// Every request is answered, the hopeless one too: the player may be waiting for it.
void AnswerAfter(double seconds, Answer answer, const MessageArguments& arguments)
{
    NativeLibrary::After(seconds, [=] { NativeLibrary::Answer(sAdverts.receiver, answer, "", arguments); });
}

void Fail(double seconds, Answer answer, const std::string& item) { AnswerAfter(seconds, answer, { item, kInvalidRequest, "There's no advert for " + item }); }

// Asked again when showing, so a setting changed since the request still counts.
bool IsOffered(const std::string& item) { return Advert::AreThereAny() && sAdverts.rewards.contains(item); }

void Initialise(int receiver)
{
    // Starts from nothing: backend data, adverts and loads from before are gone.
    sAdverts = { receiver, {}, {}, {} };
    AnswerAfter(0, kInitialised, {});
}

void AddBackendData(const char* key, const char* value) { sAdverts.backendData[key] = value; }

// The reward is copied now, so its backend data must be added before. Later data doesn't change
// this advert, and missing data makes an empty reward.
void CreateBackend(const char* item, const char*) { sAdverts.rewards[item] = sAdverts.backendData["interstitialmanager.item.rewarded"]; }

void Request(const char* text)
{
    const std::string item = text;
    const double seconds = Advert::LoadingSeconds();
    if (!IsOffered(item))
        return Fail(seconds, kLoadFailed, item);
    NativeLibrary::After(seconds, [=] {
        // Marked only when the loading time is over; showing it earlier fails.
        sAdverts.loaded.insert(item);
        NativeLibrary::Answer(sAdverts.receiver, kLoaded, "", { item });
    });
}

void Show(const char* text)
{
    const std::string item = text;
    // One load is good for one showing, since erase uses it up. An advert that isn't offered fails
    // first and keeps its load.
    if (!IsOffered(item) || sAdverts.loaded.erase(item) == 0)
        return Fail(0, kShowFailed, item);
    AnswerAfter(0, kShowStarted, { item });
    // The film holds its own copy of the name, because the caller's text may be gone by the end.
    // Only a film that wasn't left brings the reward.
    Advert::Show([item](bool isLeft) {
        if (!isLeft)
            NativeLibrary::Answer(sAdverts.receiver, kShowCompleted, "", { item, sAdverts.rewards[item] });
        else
            NativeLibrary::Answer(sAdverts.receiver, kShowFailed, "", { item, kUnknown, "The player has left it" });
    });
}

const NativeLibrary::Entry entries[] = {
    { "InterstitialManager_init", &Initialise },
    { "InterstitialManager_addBackendData", &AddBackendData },
    { "InterstitialManager_createBackend", &CreateBackend },
    { "InterstitialManager_requestInterstitial", &Request },
    { "InterstitialManager_showInterstitial", &Show },
};
}
