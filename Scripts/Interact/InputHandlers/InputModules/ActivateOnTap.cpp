#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/GamePadController.h"

#include <algorithm>

const ComponentClass<ActivateOnTap> ActivateOnTap::registered = ComponentClass<ActivateOnTap>("ActivateOnTap").Base<IInputModule>();

// Whoever registered before the start has lifted it already.
void ActivateOnTap::Init()
{
    if (!mActivatables.empty() && mActivatables.back())
        setPriority(std::max(mActivatables.back()->GetPriority(), priority()));
}

void ActivateOnTap::RegisterActivatable(IActivatableOnTap* instance)
{
    if (!instance || std::find(mActivatables.begin(), mActivatables.end(), instance) != mActivatables.end())
        return;
    mActivatables.push_back(instance);
    SortActivatables();
    if (instance->GetPriority() > priority())
        setPriority(instance->GetPriority());
}

void ActivateOnTap::UnregisterActivatable(IActivatableOnTap* instance) { std::erase(mActivatables, instance); }

void ActivateOnTap::SortActivatables()
{
    std::erase_if(mActivatables, [](const Ref<IActivatableOnTap>& one) { return !one; });
    std::stable_sort(mActivatables.begin(), mActivatables.end(),
        [](const Ref<IActivatableOnTap>& a, const Ref<IActivatableOnTap>& b) { return a->GetPriority() < b->GetPriority(); });
}

// The highest priority first, until a call answers true. Taps may remove who hears of them.
template <class Call> bool ActivateOnTap::AskActivatables(const Call& call) const
{
    const std::vector<Ref<IActivatableOnTap>> activatables = mActivatables;
    return std::any_of(activatables.rbegin(), activatables.rend(), [&](const Ref<IActivatableOnTap>& one) { return one && call(*one.get()); });
}

// ---------------------------------------------------------------- Recognising a tap

bool ActivateOnTap::BeginTap(Vector2 screenPosition, ActivatedByInputMethod inputMethod)
{
    mTimer = Time::SinceSceneLoad();
    mDelta = screenPosition;
    return AskActivatables([&](IActivatableOnTap& one) { return one.OnTapBegan(screenPosition, inputMethod); });
}

bool ActivateOnTap::EndTap(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod)
{
    mDelta = mDelta - screenPosition;
    return OnInputEnded(screenPosition, justCleanUp, inputMethod, false);
}

void ActivateOnTap::Hit(Vector2 screenPosition, ActivatedByInputMethod inputMethod)
{
    mTimer = Time::SinceSceneLoad();
    OnInputEnded(screenPosition, false, inputMethod, true);
}

bool ActivateOnTap::OnInputEnded(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod, bool isHitEvent)
{
    constexpr float farthest = 30;              // pixels
    const bool isShort = Time::SinceSceneLoad() - mTimer <= Config::TapDuration();
    const bool isNear = mIgnoresDeltaForOneInput || mDelta.sqrMagnitude() < farthest * farthest;
    mIgnoresDeltaForOneInput = false;
    mTimer = 0;
    mDelta = {};
    if (isShort && isNear)
        AskActivatables([&](IActivatableOnTap& one) {
            if (!isHitEvent || one.ReceiveHitEvents())
                justCleanUp |= one.OnTapSuccess(screenPosition, justCleanUp, inputMethod);
            return false;
        });
    return justCleanUp;
}

void ActivateOnTap::InvokeActivation(Vector2 screenPos, ActivatedByInputMethod inputMethod)
{
    bool justCleanUp = false;
    AskActivatables([&](IActivatableOnTap& one) {
        justCleanUp |= one.OnTapSuccess(screenPos, justCleanUp, inputMethod);
        return false;
    });
}

// ---------------------------------------------------------------- Fingers, mouse and pad

static Vector2 CursorOf(int pad)
{
    GamePadDevice* device = GamePadController::GetGamePad(pad);
    return device ? device->GetCursorScreenPosition(false) : Vector2();
}

bool ActivateOnTap::TouchBegin(int fingerId)
{
    Touch touch;
    return Helper::GetTouchByFingerId(fingerId, touch) && BeginTap(touch.position, ActivatedByInputMethod::kTouch);
}

bool ActivateOnTap::TouchEnded(int, const Touch& touch, bool justCleanUp) { return EndTap(touch.position, justCleanUp, ActivatedByInputMethod::kTouch); }
bool ActivateOnTap::MouseBegin(int) { return BeginTap(Input::MousePosition(), ActivatedByInputMethod::kMouse); }
bool ActivateOnTap::MouseEnded(int, bool justCleanUp) { return EndTap(Input::MousePosition(), justCleanUp, ActivatedByInputMethod::kMouse); }
bool ActivateOnTap::GamePadBegin(int index) { return BeginTap(CursorOf(index), ActivatedByInputMethod::kGamePad); }
bool ActivateOnTap::GamePadEnd(int index, bool justCleanUp) { return EndTap(CursorOf(index), justCleanUp, ActivatedByInputMethod::kGamePad); }

void ActivateOnTap::HitTouch(int fingerId)
{
    if (Touch touch; Helper::GetTouchByFingerId(fingerId, touch))
        Hit(touch.position, ActivatedByInputMethod::kTouch);
}

void ActivateOnTap::HitMouseInput(int) { Hit(Input::MousePosition(), ActivatedByInputMethod::kMouse); }
void ActivateOnTap::HitControllerInput(int number) { Hit(CursorOf(number), ActivatedByInputMethod::kGamePad); }
