// StateRoll.h
// The sheep rolls across the pasture as a ball of wool, up ramps and into whatever is in its way.
#pragma once

#include "Scripts/Sheep/States/Extensions/ISheepStateExtendable.h"

#include <deque>

class Animator;
class SheepMover;
class SheepSprite;

class StateRoll : public ISheepStateExtendable<StateRoll>
{
public:
    static constexpr float PLAY_VALUE_CHANGE = 5;
    static constexpr float MINIMUM_FORCE = 6;
    static constexpr float MAXIMUM_FORCE = 9;
    static constexpr float MIN_SPEED = 5;                       // slower than this it comes to its end
    static constexpr float SPEED_DECREASE_VALUE = 3;            // per second

    // Set before it is forced: the pull at the tail, or a push of up to 1. Then: how fast it rolls.
    Vector3 force;

    float GetFarRollTimer() const { return mFarRollTimer; }     // seconds until it counts as a far roll

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    float GetEnergyFactor() const override { return 2; }
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortByInput || abortType == AbortType::kAbortForced; }
    bool AllowThoughtBubble() const override { return false; }

protected:
    void AfterUpdateState() override;
    void HandleCollisions(const std::vector<CollisionInformation>& collisions) override;

private:
    static const ComponentClass<StateRoll> registered;

    struct MovementDelta
    {
        float deltaX = 0;
        float time = 0;
    };

    void CreateBall(float animationSpeed);
    void ShowWool(Animator& animator) const;
    void ShowFace() const;
    void SetColor() const;
    void RefreshColors() const;

    void CountFarRoll();
    void LeaveRamp();
    void Move();
    void RecordFrame();
    MovementDelta SumOfDeltas() const;
    float GetMovementDelta() const;                             // the average speed of the last moment
    bool IsLeavingWorld() const;

    bool Hits(const CollisionInformation& contact) const;
    void TouchRamp(const SceneObject& ramp);
    void HitProp(const SceneObject& other) const;

    Ref<SheepMover> mSheepMover;
    Ref<SceneObject> mRollSheep;                                // the ball
    Ref<SceneObject> mChild;                                    // the body; hidden meanwhile
    std::deque<MovementDelta> mDelta;                           // of the last moment
    float mLastPosX = 0;
    bool mCrashed = false;                                      // it comes to its end
    float mFarRollTimer = 1;
    float mMovedDistance = 0;
    float mTimeActive = 0;
    bool mCollidesWithRamp = false;
    bool mCollidedWithRampLastFrame = false;
};
