/*
 * Tells taps from other presses and passes them on to the registered activatables. PressBegin
 * notes time and place, PressEnded turns the place into the distance moved, and OnInputEnded
 * judges both before it tells the listeners. HitPress takes the same way out with a fresh timer,
 * while InvokeActivation skips the tests. The list is sorted by ascending priority and asked from
 * its back, so whoever matters most hears first and can make the rest merely clean up.
 */
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputMaster.h"

#include <algorithm>

const ComponentClass<ActivateOnTap> ActivateOnTap::registered = ComponentClass<ActivateOnTap>("ActivateOnTap").Base<IInputModule>();

// Start has set the priority to its default: it must be as high again as that of the most important one registered.
void ActivateOnTap::Init()
{
    // The list is sorted upwards, so the back has the highest priority. Its Ref can have gone
    // empty since the last sort, hence the second test.
    if (!mActivatables.empty() && mActivatables.back())
        setPriority(std::max(mActivatables.back()->GetPriority(), priority()));
}

void ActivateOnTap::RegisterActivatable(IActivatableOnTap* instance)
{
    // A duplicate would hear of each tap twice.
    if (!instance || std::find(mActivatables.begin(), mActivatables.end(), instance) != mActivatables.end())
        return;
    mActivatables.push_back(instance);
    SortActivatables();
    // Registering only ever raises the module's priority; unregistering doesn't lower it again.
    if (instance->GetPriority() > priority())
        setPriority(instance->GetPriority());
}

void ActivateOnTap::UnregisterActivatable(IActivatableOnTap* instance) { std::erase(mActivatables, instance); }

void ActivateOnTap::SortActivatables()
{
    // Empty Refs must go before the sort, as the comparison dereferences both sides. Among equal
    // priorities the sort keeps the order of registration, so the latest is asked first.
    std::erase_if(mActivatables, [](const Ref<IActivatableOnTap>& one) { return !one; });
    std::stable_sort(mActivatables.begin(), mActivatables.end(),
        [](const Ref<IActivatableOnTap>& a, const Ref<IActivatableOnTap>& b) { return a->GetPriority() < b->GetPriority(); });
}

// The highest priority first, until a call answers true. Taps may remove who hears of them.
template <class Call> bool ActivateOnTap::AskActivatables(const Call& call) const
{
    // The loop walks a copy, because a call that registers or unregisters would invalidate the
    // iterators of the member.
    const std::vector<Ref<IActivatableOnTap>> activatables = mActivatables;
    return std::any_of(activatables.rbegin(), activatables.rend(), [&](const Ref<IActivatableOnTap>& one) { return one && call(*one.get()); });
}

// ---------------------------------------------------------------- Recognising a tap

bool ActivateOnTap::PressBegin(const Press& press)
{
    mTimer = Time::SinceSceneLoad();
    mDelta = press.position;
    // The first to answer true keeps OnTapBegan from those below it, but they still hear of the
    // tap's success.
    return AskActivatables([&](IActivatableOnTap& one) { return one.OnTapBegan(press.position, press.device); });
}

bool ActivateOnTap::PressEnded(const Press& press, bool justCleanUp)
{
    // From (100, 50) to (112, 55) this gives (-12, -5). The sign doesn't matter, as only the
    // squared length, here 169, is compared with 900.
    mDelta = mDelta - press.position;
    return OnInputEnded(press, justCleanUp, false);
}

void ActivateOnTap::HitPress(const Press& press)
{
    // With the timer set just now, the press counts as short. OnInputEnded then reaches only those
    // that want hit events.
    mTimer = Time::SinceSceneLoad();
    OnInputEnded(press, false, true);
}

bool ActivateOnTap::OnInputEnded(const Press& press, bool justCleanUp, bool isHitEvent)
{
    constexpr float farthest = 30;              // pixels
    const bool isShort = Time::SinceSceneLoad() - mTimer <= Config::TapDuration();
    const bool isNear = mIgnoresDeltaForOneInput || mDelta.sqrMagnitude() < farthest * farthest;
    // Used up by this input even if it turns out not to be a tap.
    mIgnoresDeltaForOneInput = false;
    mTimer = 0;
    mDelta = {};
    const InputMaster* input = GlobalGameObjects::InputMaster();
    const bool isTakenAway = input && input->IsTouchInputBlocked();            // nobody has lifted the finger
    // The lambda returns false so that everybody is asked. Once one of them answers true, those
    // after it get justCleanUp as true.
    if (isShort && isNear && !isTakenAway)
        AskActivatables([&](IActivatableOnTap& one) {
            if (!isHitEvent || one.ReceiveHitEvents())
                justCleanUp |= one.OnTapSuccess(press.position, justCleanUp, press.device);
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
