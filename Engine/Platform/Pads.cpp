/*
 * Collects what the pads report in one queue and carries it over to the Pad objects when
 * Pads::Update runs, so values hold still between two updates. Controls, sticks and raw input pass
 * through Push, which gives them to the current InputTaker instead if there is one; attaching and
 * detaching go straight into the queue. Update empties the queue in order through Apply, which
 * also raises the events. A button change that comes too early for its pad goes back to the front
 * of the queue for the next update.
 */
#include "Engine/Platform/Pads.h"

#include "Engine/Core/Engine.h"
#include "Engine/Platform/InputTaker.h"
#include "Engine/Platform/PadSystem.h"
#include "Engine/Platform/Window.h"

#include <algorithm>
#include <utility>

static const FrameHook start(Engine::Part::kStart, 0, &PadSystem::Reset);

// Triggers slide, so only their latest value counts; a button's steps must each be seen.
static bool IsButton(PadControl control) { return control != PadControl::kLeftTrigger && control != PadControl::kRightTrigger; }

// One shape for all kinds of news, so that a single queue keeps their order. A control, raw axis
// or raw button has its value in value.x; an attachment has its recognised flag in number, as 0 or
// 1.
struct PadSystem::Change
{
    enum class Kind { kAttach, kDetach, kControl, kStick, kRawAxis, kRawButton };

    Kind kind;
    int pad = 0;
    int number = 0;                     // of the control, stick, axis or button
    Vector2 value;
    std::string name;
};

struct PadSystem::State
{
    // The index here is the place that RawAxis takes; when a pad leaves, those behind it move down
    // by one.
    std::vector<std::shared_ptr<Pad>> pads;
    std::vector<Change> changes;
    Event<std::shared_ptr<Pad>> attached;
    Event<std::shared_ptr<Pad>> detached;
};

PadSystem::State& PadSystem::Get()
{
    // Made at the first call, so it's there even for code that runs before main.
    static State state;
    return state;
}

// Pads vanish without a detached event, and the listeners go too: whoever wants the events has to
// subscribe again.
void PadSystem::Reset()
{
    Get().pads.clear();
    Get().changes.clear();
    Get().attached.Clear();
    Get().detached.Clear();
}

// Doesn't go through Push, so the list of pads stays right while a taker has the input.
void PadSystem::Attach(int id, const std::string& name, bool recognised)
{
    Get().changes.push_back({ Change::Kind::kAttach, id, recognised, {}, name });
}
void PadSystem::Detach(int id) { Get().changes.push_back({ Change::Kind::kDetach, id, 0, {}, {} }); }

// Nobody but a taker hears of it as long as there is one.
void PadSystem::Push(const Change& change)
{
    InputTaker* taker = InputTaker::Current();
    if (!taker)
        return Get().changes.push_back(change);
    // Once set it stays set: the release that follows doesn't clear it. Everything else is dropped
    // here.
    taker->isBackPressed |= change.kind == Change::Kind::kControl && change.number == static_cast<int>(PadControl::kAction2) && change.value.x > 0;
}

void PadSystem::Set(int id, PadControl control, float value) { Push({ Change::Kind::kControl, id, static_cast<int>(control), { value, 0 }, {} }); }
void PadSystem::Set(int id, PadStick stick, Vector2 value) { Push({ Change::Kind::kStick, id, static_cast<int>(stick), value, {} }); }
void PadSystem::SetRawAxis(int id, int axis, float value) { Push({ Change::Kind::kRawAxis, id, axis, { value, 0 }, {} }); }
void PadSystem::SetRawButton(int id, int button, bool held) { Push({ Change::Kind::kRawButton, id, button, { held ? 1.f : 0.f, 0 }, {} }); }

// The zeros are queued like any other change, so the game sees the releases in its next update.
void PadSystem::ReleaseAll()
{
    for (const auto& pad : Get().pads)
    {
        for (int control = 0; control < static_cast<int>(PadControl::kCount); ++control)
            Set(pad->mId, static_cast<PadControl>(control), 0);
        for (int stick = 0; stick < static_cast<int>(PadStick::kCount); ++stick)
            Set(pad->mId, static_cast<PadStick>(stick), {});
    }
}

float PadSystem::RawAxis(int place, int axis)
{
    const auto& pads = Get().pads;
    if (place < 0 || place >= static_cast<int>(pads.size()))
        return 0;
    // An axis that hasn't reported yet counts as 0, like a place outside the list.
    const auto& axes = pads[static_cast<size_t>(place)]->mRawAxes;
    const auto found = axes.find(axis);
    return found == axes.end() ? 0 : found->second;
}

bool PadSystem::IsRawButtonHeld(int button)
{
    return std::any_of(Get().pads.begin(), Get().pads.end(), [button](const auto& pad) { return pad->mRawButtons.contains(button); });
}

void PadSystem::Leave(int id)
{
    State& state = Get();
    const auto found = std::find_if(state.pads.begin(), state.pads.end(), [id](const auto& pad) { return pad->mId == id; });
    if (found == state.pads.end())
        return;
    // Keeps the pad alive after the list has let go of it. It's marked and zeroed before the
    // event, so listeners already find it detached with nothing pressed.
    const std::shared_ptr<Pad> pad = *found;
    state.pads.erase(found);
    pad->mAttached = false;
    pad->mValues.fill(0);
    pad->mSticks.fill({});
    state.detached(pad);
}

void PadSystem::Apply(const Change& change, std::vector<Change>& later)
{
    State& state = Get();
    if (change.kind == Change::Kind::kDetach)
        return Leave(change.pad);
    const auto found = std::find_if(state.pads.begin(), state.pads.end(), [&](const auto& pad) { return pad->mId == change.pad; });
    // A second attachment of a known number ends here as well, and the other Apply ignores it.
    if (found != state.pads.end())
        return Apply(**found, change, later);
    // News of a pad that has left, such as a button change put off until after its detachment, is
    // dropped.
    if (change.kind != Change::Kind::kAttach)
        return;
    const auto pad = std::make_shared<Pad>();
    pad->mId = change.pad;
    pad->mName = change.name;
    pad->mRecognised = change.number != 0;
    state.pads.push_back(pad);
    state.attached(pad);
}

void PadSystem::Apply(Pad& pad, const Change& change, std::vector<Change>& later)
{
    const auto number = static_cast<size_t>(change.number);
    switch (change.kind)
    {
    // With 1 and 0 queued for a button at 0, this update shows 1 and puts the 0 off; the next one
    // clears mChanged and shows the 0. A further press in the same queue is put off too, so the
    // order holds and it shows in the third.
    case Change::Kind::kControl:
        // A press and a release between two updates are seen one after the other.
        if (pad.mChanged[number] && IsButton(static_cast<PadControl>(number)))
            return later.push_back(change);
        // A trigger that goes from 0 to 0.4 and back within one update ends at 0, but still counts
        // as changed. Repeating the same value changes nothing.
        pad.mChanged[number] |= pad.mValues[number] != change.value.x;
        pad.mValues[number] = change.value.x;
        return;
    case Change::Kind::kStick:
        pad.mSticks[number] = change.value;
        return;
    case Change::Kind::kRawAxis:
        pad.mRawAxes[change.number] = change.value.x;
        return;
    case Change::Kind::kRawButton:
        if (change.value.x > 0)
            pad.mRawButtons.insert(change.number);
        else
            pad.mRawButtons.erase(change.number);
        return;
    default:
        return;
    }
}

void Pads::SetUp()
{
    if (Window::IsOpen())
        OpenConnectedPads();
    // Applies what is queued at once, so Devices lists those pads without waiting for the first
    // frame.
    Update();
}

void Pads::Update()
{
    PadSystem::State& state = PadSystem::Get();
    for (const auto& pad : state.pads)
        pad->mChanged.fill(false);
    std::vector<PadSystem::Change> later;
    // The queue is taken out before the loop: a listener that causes new changes fills the fresh
    // one, and these wait for the next update.
    for (const PadSystem::Change& change : std::exchange(state.changes, {}))
        PadSystem::Apply(change, later);
    // At the front, since they are older than whatever listeners have queued meanwhile.
    state.changes.insert(state.changes.begin(), later.begin(), later.end());
}

const std::vector<std::shared_ptr<Pad>>& Pads::Devices() { return PadSystem::Get().pads; }
Event<std::shared_ptr<Pad>>& Pads::OnAttached() { return PadSystem::Get().attached; }
Event<std::shared_ptr<Pad>>& Pads::OnDetached() { return PadSystem::Get().detached; }
