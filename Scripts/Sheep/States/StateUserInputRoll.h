// StateUserInputRoll.h
// The player pulls the sheep's tail. It stretches with the finger; the pull becomes the force of the roll.
#pragma once

#include "Engine/Maths/Quaternion.h"
#include "Scripts/Sheep/States/ISheepState.h"

#include <optional>

class StateUserInputRoll : public ISheepState
{
public:
    Ref<Transform> tail;                                        // set before it is forced
    bool isSnappingBack = false;                                // for who pulls it

    Vector3 SetTailPosition(Vector3 worldPos);                  // follows the finger; answers what it was given
    bool ShouldBeReleased() const;                              // pulled where no tail goes: it snaps back
    bool ShouldBeRolled() const;                                // pulled as far as it goes
    Vector3 GetPullValue() const;                               // which way the sheep would roll, and how hard
    float GetMaxDragLength() const;

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortForced; }
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeCrashed() const override { return false; }
    bool ReactsToTap() const override { return true; }
    bool BounceOffTrampoline() const override { return false; }

protected:
    void AfterUpdateState() override;

private:
    static const ComponentClass<StateUserInputRoll> registered;

    // How far a tail goes, and how the sheep leans against the pull.
    struct Rig
    {
        float maxDragLength;
        float minDragLength;
        float maxDragHeight;
        float minDragHeight;
        float autoReleaseOffset;
        float bodyPullBack;
        float tailStretch;
    };
    const Rig& rig() const;

    void FindParts();
    void StretchTail();
    void LeanAgainstPull();
    void TurnHead();
    void PlayClips();
    float TurnTowards(Vector3 from) const;                      // degrees: from a part to the tail
    Vector3 WithinLimits(Vector3 pull) const;                   // both from where the tail rests

    Ref<Transform> mTailSource;                                 // what stretches between body and tail
    Vector3 mOffset;                                            // from the sheep to its tail
    Vector3 mTailOrigin;
    Quaternion mDefaultRotation;                                // of the source, like the scale
    Vector3 mDefaultScale;
    float mAnimationTimer = 0;
    bool mBlinking = false;
    Quaternion mCurrentHeadRotation;
    Quaternion mHeadRotationDefault;
    std::optional<Vector3> mTarget;                             // where the finger pulled last
    Vector3 mLocalTarget;                                       // where the tail is
    Vector3 mLocalTargetAbsolute;                               // where it would be without limits
    Ref<SceneObject> mSheepPartBody;
    Ref<SceneObject> mSheepPartHead;
    std::vector<Ref<SceneObject>> mLeaningParts;                // legs, and a grown sheep's wool overlays
    std::vector<Ref<SceneObject>> mFeet;                        // stay level; a grown sheep's
    Vector3 mBodyPositionDefault;
};
