// Animator.h
// Moves the parts of an object by the clips of its rig. Each layer is in one state; states change by
// request, by parameters or at the end of a clip.
//
// Animators work between the updates and the after-updates of a frame, and only there does a state
// change: a request shows in Current() after that, a trigger one frame later. Every animated value is
// written every frame, so game code may correct a pose afterwards.
#pragma once

#include "Engine/Core/Component.h"

#include <memory>
#include <string>

class AnimatorData;
struct RestingParts;

class Animator final : public Component
{
public:
    Animator();
    ~Animator() override;

    static int Hash(std::string_view name);                 // names may be given as this number everywhere

    // A state or parameter by name or by hash.
    struct Name
    {
        Name(const char* name) : hash(Hash(name)), text(name) {}
        Name(const std::string& name) : Name(name.c_str()) {}
        Name(int hash) : hash(hash) {}
        int hash;
        const char* text = nullptr;                         // for messages; none for a number
    };

    AnimatorData* rig() const;
    void setRig(AnimatorData* rig);

    float speed() const { return mSpeed; }                  // 0: stands still
    void setSpeed(float speed) { mSpeed = speed; }
    bool unscaledTime() const { return mUnscaledTime; }     // goes on while the game is paused
    void setUnscaledTime(bool unscaled) { mUnscaledTime = unscaled; }

    // Unknown names are ignored, with a word in the log. 'time' is a part of the state's length.
    void Play(Name state, int layer = 0, float time = 0);
    void CrossFade(Name state, float fraction, int layer = 0);      // of the current state's length
    void CrossFadeSeconds(Name state, float seconds, int layer = 0);

    void SetFloat(Name parameter, float value);
    float GetFloat(Name parameter) const;
    void SetBool(Name parameter, bool value);
    bool GetBool(Name parameter) const;
    void SetTrigger(Name parameter);                        // stays set until a transition uses it
    void ResetTrigger(Name parameter);

    float GetLayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);

    struct State
    {
        std::string name;
        int hash = 0;
        std::string tag;
        float length = 0;                                   // seconds
        float time = 0;                                     // in lengths; grows past 1, also without a loop
        std::string clip;                                   // in a blend: the one with the most weight

        bool Is(Name other) const { return hash == other.hash; }
    };
    State Current(int layer = 0) const;                     // during a fade: the target
    bool InTransition(int layer = 0) const;
    std::vector<std::string> Clips() const;
    bool HasState(Name state, int layer = 0) const;

    void Evaluate(float seconds);                           // goes on by that time and writes the pose, now

private:
    void SwitchedOn() override;
    void SwitchedOff() override;
    static const ComponentClass<Animator> registered;

    class Player;
    Player* player() const;                                 // none without a rig

    Ref<AnimatorData> mRig;
    float mSpeed = 1;
    bool mUnscaledTime = false;
    std::shared_ptr<RestingParts> mRest;                     // of this animator alone
    mutable std::unique_ptr<Player> mPlayer;
};
