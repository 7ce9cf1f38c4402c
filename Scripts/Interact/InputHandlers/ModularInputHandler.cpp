/*
 * Passes input on to a list of modules that is sorted with the lowest priority first and walked
 * from its back. There are three ways through it: AskModules stops at the first yes, TellModules
 * reaches everybody, and EndInModules reaches everybody but tells the later ones that the end is
 * used up. Claims and releases go to the base class first, which keeps the lists of claimed
 * inputs. The frame around the object is asked from the modules too, with the base as the
 * fallback.
 */
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/InputMaster.h"

#include <algorithm>

const ComponentClass<ModularInputHandler> ModularInputHandler::registered =
    ComponentClass<ModularInputHandler>("ModularInputHandler").Base<InputHandler>().Interface<IInputModuleDispatcher>().Interface<IBackButtonReceiver>();

// ---------------------------------------------------------------- Its modules

void ModularInputHandler::AddInputModule(IInputModule* module)
{
    // A module listed twice would hear every call twice. Thanks to this check FindInputModules can
    // run again without harm.
    if (!module || std::find(mInputModules.begin(), mInputModules.end(), module) != mInputModules.end())
        return;
    mInputModules.push_back(module);
    SortModules();
}

// A walk under way has its own copy of the list, so the module may still be called in it.
void ModularInputHandler::RemoveInputModule(IInputModule* module) { std::erase(mInputModules, module); }

void ModularInputHandler::SortModules()
{
    // Empty references have to go first, since the comparison below reads the priority of both
    // sides.
    std::erase_if(mInputModules, [](const Ref<IInputModule>& module) { return !module; });
    // Stable, so equal priorities keep the order in which they were added; walked from the back,
    // the one added last is asked first.
    std::stable_sort(mInputModules.begin(), mInputModules.end(),
        [](const Ref<IInputModule>& a, const Ref<IInputModule>& b) { return a->priority() < b->priority(); });
}

void ModularInputHandler::FindInputModules()
{
    for (IInputModule* module : object()->GetAll<IInputModule>())
        AddInputModule(module);
}

namespace
{
// The modules as they are when a walk over them begins, the last one first. Modules may come and go meanwhile, and
// a call may lead to another walk: all walks share one pile, so that none of them allocates.
class Walk
{
public:
    // If an outer walk has 3 entries on the pile and this list has 2, mBegin is 3 and mNext 5.
    // Next then reads entry 4, then 3, and stops.
    explicit Walk(const std::vector<Ref<IInputModule>>& modules) : mBegin(sPile.size()), mNext(mBegin + modules.size())
    {
        // This may move the whole pile in memory, which is why walks remember indexes and not
        // iterators.
        sPile.insert(sPile.end(), modules.begin(), modules.end());
    }
    // Walks are local objects and end in the reverse order of their beginning, so what is cut off
    // here is exactly this walk's part.
    ~Walk() { sPile.resize(mBegin); }
    // A copy would cut the pile a second time when it ends.
    Walk(const Walk&) = delete;
    Walk& operator=(const Walk&) = delete;

    IInputModule* Next()
    {
        // References that have become empty since the walk began are skipped.
        while (mNext > mBegin)
            if (IInputModule* module = sPile[--mNext])
                return module;
        return nullptr;
    }

private:
    // Shared by the walks of all handlers and without a lock, so modules may be called from one
    // thread only.
    static std::vector<Ref<IInputModule>> sPile;
    // Has to be declared before mNext, whose first value is computed from it.
    size_t mBegin;
    size_t mNext;
};
std::vector<Ref<IInputModule>> Walk::sPile;
}

// The highest priority first, until a call answers true.
template <class Call> bool ModularInputHandler::AskModules(const Call& call) const
{
    // Its destructor clears the pile on the early return as well.
    Walk walk(mInputModules);
    while (IInputModule* module = walk.Next())
        if (call(*module))
            return true;
    return false;
}

template <class Call> void ModularInputHandler::TellModules(const Call& call) const
{
    AskModules([&](IInputModule& module) {
        call(module);
        // The constant no is what keeps the walk going to the last module.
        return false;
    });
}

// Everybody hears of an end; after one that used it up the others only tidy up.
template <class Call> void ModularInputHandler::EndInModules(const Call& call) const
{
    bool justCleanUp = false;
    // With modules A, B and C in walking order and B answering true, A and B are given false and C
    // is given true. Once set, the flag stays set.
    TellModules([&](IInputModule& module) { justCleanUp |= call(module, justCleanUp); });
}

// ---------------------------------------------------------------- Whether it takes a press

bool ModularInputHandler::WantsToClaim()
{
    if (mBlockInput)
    {
        // Raised with every question while the input is blocked, but not by a disabled handler.
        if (enabled())
            onInputBlocked();
        return false;
    }
    if (!enabled())
        return false;
    bool wanted = false;
    // Goes through all modules even after a yes, unlike AskModules.
    TellModules([&](IInputModule& module) { wanted |= module.WantsToClaim(); });
    // During a pause one module that continues is enough, even if it isn't the one that wants the
    // press.
    return wanted && (!TimeScaleHandler::IsPaused() || ContinueOnPause());
}

bool ModularInputHandler::ContinueOnPause()
{
    return AskModules([](IInputModule& module) { return module.ContinueOnPause(); });
}

bool ModularInputHandler::AllowResourceShopToBeOpened()
{
    return AskModules([](IInputModule& module) { return module.AllowResourceShopToBeOpened(); });
}

float ModularInputHandler::GetInputValue(Vector2 screenPosition)
{
    float value = 0;
    TellModules([&](IInputModule& module) {
        // Only modules that would take the press count, and the largest value wins: 0.3 and 1 give
        // 1. If none is above 0, the base decides.
        if (module.WantsToClaim())
            value = std::max(value, module.GetInputValue(screenPosition));
    });
    return value > 0 ? value : InputHandler::GetInputValue(screenPosition);
}

// ---------------------------------------------------------------- A press

void ModularInputHandler::TouchBegin(int fingerId)
{
    // Only the beginning checks whether a module is enabled. One that gets disabled during a press
    // still receives its updates and its end.
    AskModules([&](IInputModule& module) { return module.enabled() && module.TouchBegin(fingerId); });
}

void ModularInputHandler::MouseBegin(int mouseBtn)
{
    AskModules([&](IInputModule& module) { return module.enabled() && module.MouseBegin(mouseBtn); });
}

void ModularInputHandler::GamePadBegin(int index)
{
    AskModules([&](IInputModule& module) { return module.enabled() && module.GamePadBegin(index); });
}

void ModularInputHandler::TouchUpdate(int fingerId, Vector2 movement, const Touch& touch)
{
    AskModules([&](IInputModule& module) { return module.TouchUpdate(fingerId, movement, touch); });
}

void ModularInputHandler::MouseUpdate(int btnId, Vector2 movement)
{
    AskModules([&](IInputModule& module) { return module.MouseUpdate(btnId, movement); });
}

void ModularInputHandler::MouseWheelUpdate(float wheel)
{
    AskModules([&](IInputModule& module) { return module.MouseWheelUpdate(wheel); });
}

void ModularInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    InputHandler::GamePadUpdate(gamePad, movement);
    AskModules([&](IInputModule& module) { return module.GamePadUpdate(gamePad, movement); });
    // Asked after the update, so a module can still change its answer in it. A single module that
    // wants to keep the pad is enough to prevent the release.
    const bool someoneKeepsIt = AskModules([](IInputModule& module) { return !module.ShouldReleaseGamePadInputWhenButtonAIsReleased(); });
    if (!someoneKeepsIt && gamePad.GetButtonUp(GamePadButton::kButtonA))
        ReleaseControllerInput(gamePad.GetIndex());
}

void ModularInputHandler::TouchEnded(int fingerId, const Touch& touch)
{
    EndInModules([&](IInputModule& module, bool justCleanUp) { return module.TouchEnded(fingerId, touch, justCleanUp); });
    // With two or more touches in the list the gesture goes on. Mouse and pad have no such check
    // and clear the mode at once.
    if (mClaimedTouches.size() <= 1)
        inputMode = InputMode::kModeNone;
}

void ModularInputHandler::MouseEnded(int mouseBtn)
{
    EndInModules([&](IInputModule& module, bool justCleanUp) { return module.MouseEnded(mouseBtn, justCleanUp); });
    inputMode = InputMode::kModeNone;
}

void ModularInputHandler::GamePadEnd(int index)
{
    EndInModules([&](IInputModule& module, bool justCleanUp) { return module.GamePadEnd(index, justCleanUp); });
    inputMode = InputMode::kModeNone;
}

// ---------------------------------------------------------------- Touched, taken, let go

void ModularInputHandler::HitTouch(int fingerId)
{
    // A blocked or disabled handler keeps hits from its modules. Releases further down have no
    // such condition, so a module that holds something always hears that it has to let go.
    if (!mBlockInput && enabled())
        TellModules([&](IInputModule& module) { module.HitTouch(fingerId); });
}

void ModularInputHandler::HitMouseInput(int buttonNumber)
{
    if (!mBlockInput && enabled())
        TellModules([&](IInputModule& module) { module.HitMouseInput(buttonNumber); });
}

void ModularInputHandler::HitControllerInput(int number)
{
    if (!mBlockInput && enabled())
        TellModules([&](IInputModule& module) { module.HitControllerInput(number); });
}

void ModularInputHandler::ClaimControllerInput(int number)
{
    InputHandler::ClaimControllerInput(number);
    // Looked up after the base has run: only if a pad is really on the list does the back button
    // come here.
    if (InputMaster* master = GlobalGameObjects::InputMaster(); master && !mClaimedControllerInput.empty())
        master->AddBackButtonReceiver(this);
}

void ModularInputHandler::ReleaseTouchInput(int fingerId)
{
    InputHandler::ReleaseTouchInput(fingerId);
    TellModules([&](IInputModule& module) { module.ReleaseTouchInput(fingerId); });
}

void ModularInputHandler::ReleaseMouseInput(int mouseBtn)
{
    InputHandler::ReleaseMouseInput(mouseBtn);
    TellModules([&](IInputModule& module) { module.ReleaseMouseInput(mouseBtn); });
}

void ModularInputHandler::ReleaseControllerInput(int number)
{
    InputHandler::ReleaseControllerInput(number);
    TellModules([&](IInputModule& module) { module.ReleaseControllerInput(number); });
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        master->RemoveBackButtonReceiver(this);
}

// Handed out again, it belongs to no gesture.
void ModularInputHandler::OnDeactivated()
{
    InputHandler::OnDeactivated();
    inputMode = InputMode::kModeNone;
}

void ModularInputHandler::Destroyed()
{
    InputHandler::Destroyed();
    // The master was given a plain pointer to this object, so it has to be withdrawn before the
    // object is gone.
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        master->RemoveBackButtonReceiver(this);
}

void ModularInputHandler::OnBackButtonPressed()
{
    TellModules([](IInputModule& module) { module.OnBackButtonPressed(); });
}

// ---------------------------------------------------------------- The frame around it

// What the module with the highest priority above 0 says, if any says something.
static std::function<Vector3()> FromModules(const std::vector<Ref<IInputModule>>& modules, std::function<Vector3()> (IInputModule::*ask)())
{
    // Relies on the sorting: with priorities -1, 0, 3 and 5 it asks 5, then 3, and ends at 0. It
    // runs over the list itself and not over a copy, so the methods asked here must not add or
    // remove modules. Empty references are passed over before their priority is read.
    for (auto module = modules.rbegin(); module != modules.rend() && (!*module || (*module)->priority() > 0); ++module)
        if (*module)
            if (std::function<Vector3()> answer = (module->get()->*ask)())
                return answer;
    return {};
}

Vector3 ModularInputHandler::GetHighlightedSize()
{
    const auto size = FromModules(mInputModules, &IInputModule::GetHighlightSizeMethodPointer);
    // The function is called right away and not kept, so the size is the current one at each
    // request.
    return size ? size() : InputHandler::GetHighlightedSize();
}

Vector3 ModularInputHandler::GetHighlightedPosition()
{
    const auto position = FromModules(mInputModules, &IInputModule::GetHighlightPositionMethodPointer);
    return position ? position() : InputHandler::GetHighlightedPosition();
}
