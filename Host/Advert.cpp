#include "Host/Advert.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Preferences.h"
#include "Host/NativeLibrary.h"

bool Advert::AreThereAny() { return Settings::Text("host.videos", "simulate") != "fail"; }
double Advert::LoadingSeconds() { return Settings::Int("host.videos.loading", 1); }

void Advert::Show(std::function<void()> ended)
{
    SceneObject* still = Assets::Resource<SceneObject>("Prefabs/Advert");
    const Ref<SceneObject> picture = still ? Copy(still) : nullptr;
    NativeLibrary::After(Settings::Int("host.videos.length", 3), [picture, ended = std::move(ended)] {
        if (picture)
            Destroy(picture);
        ended();
    });
}
