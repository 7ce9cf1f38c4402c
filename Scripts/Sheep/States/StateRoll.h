// StateRoll.h
// The sheep rolls across the pasture as a ball of wool, up ramps and into whatever is in its way.
#pragma once

#include "Scripts/Sheep/States/Extensions/ISheepStateExtendable.h"

#include <array>

class Animator;
class ColorizableSheep;
class CollisionInformation;
class SheepMover;
class SheepSprite;

class StateRoll : public ISheepStateExtendable<StateRoll>
{
public:
    static constexpr float PLAY_VALUE_CHANGE = 5;
    static constexpr float MINIMUM_FORCE = 6;
    static constexpr float MAXIMUM_FORCE = 9;
    static constexpr float MIN_SPEED = 5;                       // slower than this it ends
    static constexpr float SPEED_DECREASE_VALUE = 3;            // per second

    // How hard it was pushed, 1 for the hardest push; after the pull at a tail: that pull. From its beginning on: how fast it rolls.
    Vector3 force;

    float GetFarRollTimer() const { return mFarRollTimer; }     // until it counts as a long roll

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    void SetEnergyFactor() override;
    bool CanBeAborted(AbortType abortType) const override;
    bool AllowThoughtBubble() const override { return false; }

protected:
    void AfterUpdateState() override;
    void Destroyed() override;

private:
    static const ComponentClass<StateRoll> registered;

    struct MovementDelta
    {
        float deltaX = 0;
        float time = 0;
    };

    void CreateBall(float animationSpeed);
    void ShowWool(SceneObject& ball) const;
    void SetColor();
    void HandleCollisions(const std::vector<CollisionInformation>& collisions);
    bool Hits(const CollisionInformation& contact) const;
    void TouchRamp(const SceneObject& ramp);
    void KnockOver(SceneObject& other);
    void HitProp(SceneObject& other);
    void LeaveRamp();
    void Drive();
    void CheckStop();
    void RecordFrame();
    float GetMovementDelta() const;                             // the average speed of the last frames
    void ShowBody(bool visible);

    float mLastPosX = 0;
    Ref<SheepMover> mSheepMover;
    Ref<SceneObject> mRollSheep;                                // the ball
    Ref<SceneObject> mChild;                                    // what is hidden meanwhile
    std::vector<Ref<SheepSprite>> mSheepSprite;                 // of the ball
    Ref<ColorizableSheep> mColorizableSheep;
    std::array<MovementDelta, 10> mDelta;
    size_t mDeltaIndex = 0;
    int mTrackedFrames = 0;
    bool mCrashed = false;                                      // it is coming to its end
    float mFarRollTimer = 1;
    float mMovedDistance = 0;
    float mTimeActive = 0;
    bool mCollidesWithRamp = false;
    bool mCollidedWithRampLastFrame = false;
};
