/*
 * Runs the states of all layers and makes one pose of them. Advance() takes each layer through the
 * same steps: enter a new state or move on in time, look for a transition that is due, then work
 * out the layer's pose. What is asked for or decided waits in the layer until the next Advance(),
 * so a state doesn't change halfway through one. Write() lays the layers' poses over the resting
 * pose and hands the result to the binding. It reads what Advance() left behind, so Advance() has
 * to come first, also after a Reset(), which empties those poses.
 */
#include "Engine/Animation/AnimatorPlayer.h"

#include "Engine/Maths/Maths.h"

#include <algorithm>
#include <cmath>

// mRig is declared before mBinding and so copies the pointer before it's moved away. With the
// members swapped, mRig would be left empty.
Animator::Player::Player(std::shared_ptr<const Rig> rig, SceneObject& root, RestingParts& rest) : mRig(rig), mBinding(std::move(rig), root, rest)
{
    mLayers.resize(mRig->layers().size());
    // Has to come before Reset(), which carries the weights over.
    for (size_t i = 0; i < mLayers.size(); ++i)
        mLayers[i].weight = mRig->layers()[i].weight;
    Reset();
}

// Forgets states, fades, requests, parameters and triggers, but keeps the weights, also those the
// game has set. With the poses gone, the next state to be entered starts without a fade.
void Animator::Player::Reset()
{
    Wake();
    for (size_t i = 0; i < mLayers.size(); ++i)
    {
        const float weight = mLayers[i].weight;
        mLayers[i] = {};
        mLayers[i].weight = weight;
        mLayers[i].state = mRig->layers()[i].start;
    }
    parameters.clear();
    triggers.clear();
}

// Keeps one request per layer: a later one before the next Advance() replaces it. An unknown state
// changes nothing and doesn't wake the player.
bool Animator::Player::Ask(Name state, int layer, Request request)
{
    if (!HasState(state, layer))
        return false;
    Wake();
    const auto index = static_cast<size_t>(layer);
    request.state = mRig->layers()[index].byHash.at(state.hash);
    mLayers[index].asked = request;
    return true;
}

void Animator::Player::SetWeight(int layer, float weight)
{
    Wake();
    if (IsLayer(layer))
        mLayers[static_cast<size_t>(layer)].weight = Clamp01(weight);
}

// A parameter that was never set counts as 0, so "speed < 0.5" is met from the start.
float Animator::Player::Parameter(int hash) const
{
    const auto found = parameters.find(hash);
    return found == parameters.end() ? 0 : found->second;
}

// A pace of 0 means the usual speed, not a standstill. A negative one runs the clips backwards.
float Animator::Player::PaceOf(const Rig::State& state) const
{
    const float pace = state.pace != 0 ? Parameter(state.pace) : 0;
    return pace != 0 ? pace : 1;
}

// Looks for the first clip above the parameter's value and mixes it with the one before. With
// clips at 0, 1 and 3 and a value of 2, these are the second and third, and the part is (2 - 1) /
// (3 - 1) = 0.5. Outside the range the nearest clip plays alone. Needs at least one clip, in
// rising order; as equal values are stepped over together, the divisor isn't 0.
Animator::Player::Mix Animator::Player::MixOf(const Rig::State& state) const
{
    const auto clip = [&](size_t i) { return &mRig->clips()[static_cast<size_t>(state.clips[i].second)]; };
    const float value = state.clips.size() > 1 ? Parameter(state.parameter) : 0;
    size_t next = 0;
    while (next < state.clips.size() && state.clips[next].first <= value)
        ++next;
    if (next == 0)
        return { clip(0), clip(0), 0 };
    if (next == state.clips.size())
        return { clip(next - 1), clip(next - 1), 0 };
    const float from = state.clips[next - 1].first;
    return { clip(next - 1), clip(next), (value - from) / (state.clips[next].first - from) };
}

Animator::State Animator::Player::Current(int layer) const
{
    if (!IsLayer(layer))
        return {};
    const auto index = static_cast<size_t>(layer);
    const Rig::State& state = StateOf(index);
    const Mix mix = MixOf(state);
    return { state.name, state.hash, state.tag, mix.length(), static_cast<float>(mLayers[index].time), (mix.part < 0.5f ? mix.first : mix.second)->name };
}

void Animator::Player::Advance(float seconds)
{
    for (size_t i = 0; i < mLayers.size(); ++i)
    {
        Layer& layer = mLayers[i];
        // The game's request goes before a transition, which is then dropped and not kept for
        // later.
        const std::optional<Request> next = layer.asked ? layer.asked : layer.due;
        layer.asked.reset();
        layer.due.reset();
        if (next)
            Enter(i, *next);
        else
            layer.time += seconds * PaceOf(StateOf(i)) / MixOf(StateOf(i)).length();
        // Fades run forwards even when time goes backwards, or they would never end.
        layer.fadeTime += std::abs(seconds);
        if (layer.fadeTime >= layer.fadeLength)
            layer.fadeLength = 0;
        Decide(i);
        Pose(i);
    }
    // Only after all layers, so that one trigger can move several of them in the same pass.
    for (const int used : mUsedTriggers)
        std::erase(triggers, used);
    mUsedTriggers.clear();
}

void Animator::Player::Enter(size_t index, const Request& request)
{
    Layer& layer = mLayers[index];
    // Before the state changes, as the fraction is of the old state's length: 0.25 of 2 seconds
    // makes a fade of 0.5.
    const float fade = request.seconds + request.fraction * MixOf(StateOf(index)).length();
    layer.state = request.state;
    layer.time = request.time;
    // A fade begins at the pose that was seen last, also out of another fade.
    layer.fadeLength = layer.pose.empty() ? 0 : fade;
    layer.fadeTime = 0;
    if (layer.fadeLength > 0)
        layer.fadedFrom = layer.pose;
    // Tries again for parts that weren't there before, such as objects added since.
    mBinding.FindParts();
}

// The state's own transitions come first; once one is due, those from anywhere are passed over.
void Animator::Player::Decide(size_t index)
{
    Decide(mLayers[index], StateOf(index).transitions, false);
    Decide(mLayers[index], mRig->layers()[index].transitions, true);
}

void Animator::Player::Decide(Layer& layer, const std::vector<Rig::Transition>& transitions, bool fromAnywhere)
{
    for (const Rig::Transition& transition : transitions)
    {
        const int parameter = transition.condition.parameter;
        if (layer.due || layer.time < transition.after || !IsMet(transition.condition))
            continue;
        // A flag that leads here from anywhere doesn't start the state again and again.
        if (fromAnywhere && transition.to == layer.state && !IsTriggered(parameter))
            continue;
        layer.due = Request{ .state = transition.to, .seconds = transition.fade };
        // Notes the parameter whatever its kind; for one that isn't a set trigger, the clean-up in
        // Advance() finds nothing to remove.
        mUsedTriggers.push_back(parameter);
    }
}

bool Animator::Player::IsTriggered(int parameter) const { return std::find(triggers.begin(), triggers.end(), parameter) != triggers.end(); }

bool Animator::Player::IsMet(const Rig::Condition& condition) const
{
    const float value = Parameter(condition.parameter);
    switch (condition.kind)
    {
    case Rig::Condition::Kind::kNone: return true;
    case Rig::Condition::Kind::kSet: return value != 0 || IsTriggered(condition.parameter);
    case Rig::Condition::Kind::kNotSet: return value == 0 && !IsTriggered(condition.parameter);
    case Rig::Condition::Kind::kAbove: return value > condition.value;
    case Rig::Condition::Kind::kBelow: return value < condition.value;
    }
    return false;
}

void Animator::Player::Pose(size_t index)
{
    Layer& layer = mLayers[index];
    const Rig::Layer& data = mRig->layers()[index];
    const Mix mix = MixOf(StateOf(index));
    const auto time = static_cast<float>(layer.time);

    layer.pose = mBinding.restingPose();
    mRig->Apply(*mix.first, time, layer.pose);
    if (mix.part > 0)
    {
        // mPose is only scratch space here; Write() fills it anew.
        mPose = mBinding.restingPose();
        mRig->Apply(*mix.second, time, mPose);
        Rig::Blend(data, mPose, mix.part, layer.pose);
    }
    if (layer.fadeLength > 0)
        Rig::Blend(data, layer.fadedFrom, 1 - layer.fadeTime / layer.fadeLength, layer.pose);
}

void Animator::Player::Write()
{
    mPose = mBinding.restingPose();
    // Later layers go over earlier ones, each only in the numbers that its clips animate.
    for (size_t i = 0; i < mLayers.size(); ++i)
        if (mLayers[i].weight > 0)
            Rig::Blend(mRig->layers()[i], mLayers[i].pose, mLayers[i].weight, mPose);
    mBinding.Write(mPose);
    // One waiting request, running fade or wakeful state keeps the whole player going.
    mSleeps = std::ranges::all_of(mLayers, [&](const Layer& layer) {
        return !layer.asked && !layer.due && layer.fadeLength == 0 && StateOf(static_cast<size_t>(&layer - mLayers.data())).sleeps;
    });
}
