// StateUseTrampoline.h
// A sheep jumps on a trampoline: higher and higher as long as the player taps in time, and with a somersault at the
// top. After ten seconds, or up to twenty with many taps, a last jump carries it off.
//
// The jumps follow a fixed arc. A pooled sheep that can do somersaults is seen in place of the real one's body.
#pragma once

#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"

class Animator;
class TrampolineController;

class StateUseTrampoline : public StateUseToy
{
public:
    static constexpr float MAX_STATE_DURATION = 20;
    static constexpr float MAX_HEIGHT_FOR_SUCCESSFUL_TAP = 0.3f;        // seconds after landing and before

    enum class TapState
    {
        kTimedTap = 0,
        kBadTap = 1,
        kDefault = 2,
    };

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType type) const override { return type == AbortType::kAbortByInput || type == AbortType::kAbortForced; }
    void Tapped(Vector2 screenPos, ActivatedByInputMethod inputMethod) override;

    bool OnTrampolineTapped();                                  // whether it was in time
    void SetModifier(TapState tapState);
    bool IsCloseToCenter() const;
    float GetCurrentDuration() const { return mTimer; }

protected:
    void UpdateRide() override;
    void Destroyed() override;

private:
    static const ComponentClass<StateUseTrampoline> registered;

    Routine CreateTrampolineSheep();
    void DressTrampolineSheep() const;
    void RemoveTrampolineSheep();
    void ShowBeforeClouds(bool before);
    void SetValues(float level);
    void SetPhase();
    void UpdateModifier();
    Vector3 PlaceInJump(float progress) const;
    void EndJump();
    void StartLastJump();
    void BlendBoth(float value) const;
    float Ahead() const;

    Ref<TrampolineController> mTrampoline;
    Vector3 mDefaultPosition;                                   // the lowest point of each jump
    Vector3 mStartPosition;                                     // from which it jumped on
    float mTimer = 0;                                           // seconds of the ride
    float mStateDuration = 10;                                  // after which the last jump comes

    float mJumpTimer = 0;                                       // seconds of this jump
    float mDuration = 1;
    float mHeight = 1;
    bool mFalling = false;
    int mJumpCounter = 0;
    bool mUpdatedValues = false;                                // this jump's taps have counted

    float mBlend = 0;                                           // how high it jumps, 0..1
    float mModifier = 0;                                        // by how much that will change
    TapState mTapState = TapState::kDefault;
    bool mFinishState = false;                                  // the last jump
    float mGroundHeight = 0;                                    // where that ends, from the lowest point

    bool mIsBeforeClouds = false;
    Ref<SceneObject> mBody;
    Ref<SceneObject> mTrampolineSheep;
    Ref<Animator> mTrampolineSheepAnimator;
};
