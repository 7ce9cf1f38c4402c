// AnimatorPlayer.h
// The running half of an animator: which state each layer is in, and the pose that follows from it.
#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/RigBinding.h"

#include <optional>

class Animator::Player
{
public:
    Player(std::shared_ptr<const Rig> rig, SceneObject& root, RestingParts& rest);

    struct Request
    {
        int state = 0;
        float time = 0;
        float seconds = 0;                      // of the fade
        float fraction = 0;                     // of the then current state's length, added to it
    };
    bool Ask(Name state, int layer, Request request);       // false: there is no such state
    void Reset();                               // every layer in its first state
    void Advance(float seconds);
    void Write();

    // In a state that sleeps there's nothing to do until it's told something.
    bool Sleeps() const { return mSleeps && triggers.empty(); }
    void Wake() { mSleeps = false; }

    State Current(int layer) const;
    bool HasState(Name state, int layer) const { return IsLayer(layer) && mRig->layers()[static_cast<size_t>(layer)].byHash.contains(state.hash); }
    bool InTransition(int layer) const { return IsLayer(layer) && mLayers[static_cast<size_t>(layer)].fadeLength > 0; }
    float GetWeight(int layer) const { return IsLayer(layer) ? mLayers[static_cast<size_t>(layer)].weight : 0; }
    void SetWeight(int layer, float weight);
    const Rig& rig() const { return *mRig; }
    RigBinding& binding() { return mBinding; }

    std::unordered_map<int, float> parameters;
    std::vector<int> triggers;                  // set and not used yet

private:
    struct Layer
    {
        int state = 0;
        double time = 0;                        // in lengths
        float weight = 1;
        std::optional<Request> asked;           // by the game, for the next evaluation
        std::optional<Request> due;             // by a transition, likewise
        Rig::Pose pose;
        Rig::Pose fadedFrom;
        float fadeLength = 0;                   // seconds; 0: no fade
        float fadeTime = 0;
    };
    bool IsLayer(int layer) const { return layer >= 0 && static_cast<size_t>(layer) < mLayers.size(); }
    const Rig::State& StateOf(size_t layer) const { return mRig->layers()[layer].states[static_cast<size_t>(mLayers[layer].state)]; }
    // The clips on both sides of the parameter, and how far it is from the first to the second.
    struct Mix
    {
        const Rig::Clip* first;
        const Rig::Clip* second;
        float part;
        float length() const { return first->length + (second->length - first->length) * part; }
    };
    Mix MixOf(const Rig::State& state) const;
    float PaceOf(const Rig::State& state) const;
    float Parameter(int hash) const;

    void Enter(size_t layer, const Request& request);
    void Decide(size_t layer);
    void Decide(Layer& layer, const std::vector<Rig::Transition>& transitions, bool fromAnywhere);
    bool IsMet(const Rig::Condition& condition) const;
    bool IsTriggered(int parameter) const;
    void Pose(size_t layer);

    std::shared_ptr<const Rig> mRig;
    RigBinding mBinding;
    std::vector<Layer> mLayers;
    std::vector<int> mUsedTriggers;             // in this evaluation, by any layer
    bool mSleeps = false;
    Rig::Pose mPose;
};
