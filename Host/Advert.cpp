#include "Host/Advert.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/TimeHold.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Platform/InputTaker.h"
#include "Engine/Text/TextBox.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace
{
// Whatever becomes of its picture, it lets go of the game and says how it ended.
class Film final : public Behaviour
{
public:
    void Begin(std::function<void(bool)> ended)
    {
        mEnded = std::move(ended);
        mLeft = static_cast<float>(std::clamp(Settings::Int("host.videos.length", 3), 0, Advert::LONGEST));
        mInput.emplace();
        mTime.emplace();
        object()->KeepAcrossScenes();
    }

protected:
    void Update() override
    {
        if (!mEnded)
            return;
        PlaceCorners();
        if (mInput->isBackPressed || std::ranges::any_of(mInput->presses, [&](Vector2 press) { return IsOnClose(press); }))
            return End(false);
        mInput->presses.clear();
        if ((mLeft -= Time::UnscaledDelta()) <= 0)
            End(true);
    }
    void Destroyed() override { End(false); }

private:
    static const ComponentClass<Film> registered;

    void PlaceCorners()
    {
        const Camera* camera = object()->Get<Camera>();
        SceneObject* seconds = object()->FindNamed("Seconds");
        SceneObject* close = object()->FindNamed("Close");
        if (!camera || !seconds || !close)
            return;
        const float side = camera->aspect() * camera->size() - kMargin;
        const auto put = [](SceneObject* corner, float x) { corner->transform()->setLocalPosition({ x, corner->transform()->localPosition().y, 0 }); };
        put(seconds, -side);
        put(close, side);
        seconds->FindNamed("Number")->Get<TextBox>()->setText(std::to_string(std::lround(std::ceil(mLeft))));
    }

    bool IsOnClose(Vector2 press) const
    {
        const Camera* camera = object()->Get<Camera>();
        const SceneObject* close = object()->FindNamed("Close");
        return camera && close && (camera->ScreenToWorld(press) - camera->ScreenToWorld(camera->WorldToScreen(close->transform()->position()))).magnitude() < kMargin;
    }

    void End(bool isWatched)
    {
        const auto ended = std::exchange(mEnded, nullptr);
        mInput.reset();
        mTime.reset();
        if (!ended || Engine::IsQuitting())
            return;
        Destroy(object());
        ended(isWatched);
    }

    static constexpr float kMargin = 0.18f;                     // of the corners' middle; half the screen's height is 1

    std::function<void(bool)> mEnded;
    float mLeft = 0;                                            // seconds
    std::optional<InputTaker> mInput;
    std::optional<TimeHold> mTime;
};

const ComponentClass<Film> Film::registered = ComponentClass<Film>("Film");
}

bool Advert::AreThereAny() { return Settings::Text("host.videos", "simulate") != "fail"; }
double Advert::LoadingSeconds() { return Settings::Int("host.videos.loading", 1); }

void Advert::Show(std::function<void(bool)> ended)
{
    SceneObject* still = Assets::Resource<SceneObject>("Prefabs/Advert");
    SceneObject* picture = still ? Copy(still) : SceneObject::Create("Advert");
    picture->Add<Film>()->Begin(std::move(ended));
}
