// The native library's adverts. Nobody sells any here: a still picture stands for each, and the player gets
// the reward all the same. Settings: "host.videos" is "simulate" or "fail"; "host.videos.loading" and
// "host.videos.length" say how many seconds they take.
#include "Engine/Assets/Assets.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Preferences.h"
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

struct Adverts
{
    int receiver = 0;
    std::map<std::string, std::string> backendData;
    std::map<std::string, std::string> rewards;                 // of the adverts that were asked for by name
    std::set<std::string> loaded;
} sAdverts;

constexpr char kInvalidRequest[] = "5";

// Every request is answered, the hopeless one too: the player may be waiting for it.
void AnswerAfter(double seconds, Answer answer, const MessageArguments& arguments)
{
    NativeLibrary::After(seconds, [=] { NativeLibrary::Answer(sAdverts.receiver, answer, "", arguments); });
}

void Fail(double seconds, Answer answer, const std::string& item) { AnswerAfter(seconds, answer, { item, kInvalidRequest, "There's no advert for " + item }); }

bool IsOffered(const std::string& item) { return Settings::Text("host.videos", "simulate") != "fail" && sAdverts.rewards.contains(item); }

void Initialise(int receiver)
{
    sAdverts = { receiver, {}, {}, {} };
    AnswerAfter(0, kInitialised, {});
}

void AddBackendData(const char* key, const char* value) { sAdverts.backendData[key] = value; }

void CreateBackend(const char* item, const char*) { sAdverts.rewards[item] = sAdverts.backendData["interstitialmanager.item.rewarded"]; }

void Request(const char* text)
{
    const std::string item = text;
    const double seconds = Settings::Int("host.videos.loading", 1);
    if (!IsOffered(item))
        return Fail(seconds, kLoadFailed, item);
    NativeLibrary::After(seconds, [=] {
        sAdverts.loaded.insert(item);
        NativeLibrary::Answer(sAdverts.receiver, kLoaded, "", { item });
    });
}

void Show(const char* text)
{
    const std::string item = text;
    if (!IsOffered(item) || sAdverts.loaded.erase(item) == 0)
        return Fail(0, kShowFailed, item);
    AnswerAfter(0, kShowStarted, { item });
    SceneObject* still = Assets::Resource<SceneObject>("Prefabs/Advert");
    const Ref<SceneObject> picture = still ? Copy(still) : nullptr;
    NativeLibrary::After(Settings::Int("host.videos.length", 3), [=] {
        if (picture)
            Destroy(picture);
        NativeLibrary::Answer(sAdverts.receiver, kShowCompleted, "", { item, sAdverts.rewards[item] });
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
