// StateUserInputRoll.h
// The player pulls the sheep's tail. It stretches with the finger; the pull becomes the force of the roll.
#pragma once

#include "Engine/Maths/Quaternion.h"
#include "Scripts/Sheep/States/ISheepState.h"

class StateUserInputRoll : public ISheepState
{
public:
    Ref<Transform> tail;                                        // set before it is forced
    bool isSnappingBack = false;                                // for who pulls it

    Vector3 SetTailPosition(Vector3 worldPos);                  // follows the finger; answers what it was given
    bool ShouldBeReleased() const;                              // pulled where no tail goes: it snaps back
    bool ShouldBeRolled() const;                                // pulled as far as it goes
    Vector3 GetPullValue() const;                               // x above 0: pulled away behind the sheep
    float GetMaxDragLength() const { return mMaxDragLength; }

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortForced; }
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeCrashed() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }

protected:
    void AfterUpdateState() override;

private:
    static const ComponentClass<StateUserInputRoll> registered;

    void SetLimits();
    void FindParts();
    void SetTailSource();
    void ModifySheepParts();
    void PlayClips();
    Vector3 LimitedPull() const;
    bool IsMirrored() const;

    float mMaxDragLength = 1;
    float mMinDragLength = 1;
    float mMaxDragHeight = 1;
    float mMinDragHeight = 1;
    float mAutoReleaseOffset = 1;

    Ref<Transform> mTailSource;                                 // what stretches between body and tail
    Vector3 mOffset;                                            // from the sheep to its tail
    Vector3 mTailOrigin;
    float mDefaultRotation = 0;
    float mAnimationTimer = 0;
    bool mBlinking = false;
    Quaternion mCurrentHeadRotation;
    Quaternion mHeadRotationDefault;
    Vector3 mTarget;                                            // where the finger pulled last; zero: nowhere yet
    Vector3 mLocalTarget;                                       // where the tail is
    Vector3 mLocalTargetAbsolute;                               // where it would be without limits
    Ref<SceneObject> mSheepPartBody;
    Ref<SceneObject> mSheepPartHead;
    std::vector<Ref<SceneObject>> mLegs;                        // and a grown sheep's wool overlays
    std::vector<Ref<SceneObject>> mFeet;
    Vector3 mBodyPositionDefault;
};
