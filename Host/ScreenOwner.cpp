/*
 * Runs a picture that covers the game. Begin takes the input and holds the time, Update looks at
 * the presses in each frame, and End lets go of both and tells the caller whether the player left.
 * A filled mEnded means that it's running; End empties it first, so a second End, such as the one
 * from Destroyed, tells nobody again.
 */
#include "Host/ScreenOwner.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"

#include <algorithm>

SceneObject* ScreenOwner::Picture(const char* prefab)
{
    SceneObject* shipped = Assets::Resource<SceneObject>(prefab);
    SceneObject* picture = shipped ? Copy(shipped) : SceneObject::Create("Picture");
    picture->KeepAcrossScenes();
    return picture;
}

void ScreenOwner::Begin(Ended ended)
{
    mEnded = std::move(ended);
    mInput.emplace();
    mTime.emplace();
}

void ScreenOwner::Update()
{
    if (!mEnded)
        return;
    if (SceneObject* close = object()->FindNamed("Close"))
        close->transform()->setLocalPosition({ Side() - CORNER, 1 - CORNER, 0 });
    if (mInput->isBackPressed || std::ranges::any_of(mInput->presses, [&](Vector2 press) { return IsOnClose(press); }))
        return End(true);
    mInput->presses.clear();
    Passing(Time::UnscaledDelta());
}

float ScreenOwner::Side() const
{
    const Camera* camera = object()->Get<Camera>();
    return camera ? camera->aspect() : 1;
}

bool ScreenOwner::IsOnClose(Vector2 press) const
{
    const Camera* camera = object()->Get<Camera>();
    const SceneObject* close = object()->FindNamed("Close");
    // Without a camera or a cross any press counts, or the player might find no way out.
    if (!camera || !close)
        return true;
    const Vector3 place = camera->WorldToScreen(close->transform()->position());
    // The whole height is 2 units, so a radius of 0.18 units is 0.09 of the pixels: about 97 of
    // 1080.
    return (press - Vector2(place.x, place.y)).magnitude() < CORNER / 2 * static_cast<float>(camera->pixelHeight());
}

void ScreenOwner::End(bool isLeft)
{
    const auto ended = std::exchange(mEnded, nullptr);
    mInput.reset();
    mTime.reset();
    if (!ended || Engine::IsQuitting())
        return;
    Destroy(object());
    ended(isLeft);
}
