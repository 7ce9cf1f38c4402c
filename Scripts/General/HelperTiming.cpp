// The half of Helper that waits.
#include "Scripts/General/Helper.h"

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/SaveGame/SaveGameManager.h"

void Helper::CallAtEndOfFrame(std::function<void()> action, Behaviour& behaviour) { behaviour.StartRoutine(ExecuteAtEndOfFrame(std::move(action))); }
void Helper::CallInNextFrame(std::function<void()> action, Behaviour& behaviour) { behaviour.StartRoutine(ExecuteAtEndOfFrame(std::move(action))); }

// The action is taken by value because the routine outlives the call that started it; a reference
// could dangle by the time it resumes.
Routine Helper::ExecuteAtEndOfFrame(std::function<void()> action)
{
    co_await EndOfFrame();
    action();
}

Routine Helper::ExecuteInNextFrame(std::function<void()> action)
{
    co_await NextFrame();
    action();
}

Routine Helper::WaitForRealSeconds(float duration)
{
    // The end is fixed once and compared each frame, so errors don't add up, but the wait can
    // overrun by up to a frame.
    const double end = Time::RealNowExact() + static_cast<double>(duration);
    while (duration > 0 && Time::RealNowExact() < end)
        co_await NextFrame();
}

void Helper::RunAfterLoading(Behaviour& component, std::function<void()> action)
{
    SaveGameManager* manager = GlobalGameObjects::SaveGameManager();
    // Without a manager that takes listeners the action runs inside this call. A caller must
    // therefore have everything the action uses ready beforehand.
    if (manager && manager->TakesListeners())
        manager->OnFinishedLoading.Add(&component, std::move(action));
    else
        action();
}

void Helper::PlaySoundWhenUnpaused(Behaviour& behaviour, const std::string& soundGroup, Vector3 position)
{
    behaviour.StartRoutine(PlayWhenUnpaused(soundGroup, position));
}

// Holds its own copy of the name, since the caller's string may be gone when the pause ends. If
// the game isn't paused, no frame is waited for.
Routine Helper::PlayWhenUnpaused(std::string soundGroup, Vector3 position)
{
    while (TimeScaleHandler::IsPaused())
        co_await NextFrame();
    Sound::Play(soundGroup, { .position = position });
}

void Helper::AnimateSinY(Behaviour& behaviour, SceneObject* object, int timerOffset) { behaviour.StartRoutine(AnimateSinY(object, timerOffset)); }

Routine Helper::AnimateSinY(SceneObject* object, int timerOffset)
{
    const Ref<SceneObject> target(object);
    const Vector3 start = object->transform()->localPosition();
    // Integer division pairs the numbers: 0 gives 0, 1 and 2 give 1, 3 and 4 give 2. Each step
    // shifts the start by 0.04 * pi, about an eighth of the one-second swing.
    float timer = Maths::kPi * (1 - 0.04f * static_cast<float>((timerOffset + 1) / 2));
    while (target)
    {
        timer += RealTimesystem::RealDeltaTime();
        // Computed from the starting position, so nothing drifts; any other change to the local
        // position is overwritten in the next round.
        target->transform()->setLocalPosition({ start.x, start.y + 0.01f * std::sin(2 * Maths::kPi * timer), start.z });
        co_await EndOfFrame();
    }
}
