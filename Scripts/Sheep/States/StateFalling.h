// StateFalling.h
// The sheep flies: thrown, dropped, or thrown off something. It knocks over whom it hits, and lands, rolls on, bounces
// off what lies below it or onto a trampoline.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

#include <optional>

class Collider;
class CollisionInformation;
class ModularInputHandler;
class SheepMover;
class TrampolineController;
struct Hit;

class StateFalling : public ISheepState
{
public:
    Vector3 force;                                              // units per second; y is a push at the beginning
    bool guessIntentionWhenLanded = false;                      // the player set it down on purpose

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    void SetEnergyFactor() override;
    bool CanBeAborted(AbortType abortType) const override;
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeCrashed() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }

protected:
    void AfterUpdateState() override;
    void Destroyed() override;

private:
    static const ComponentClass<StateFalling> registered;

    void HandleCollisions(const std::vector<CollisionInformation>& collisions);
    // These two answer whether the sheep does something else from now on.
    bool CheckCollision();
    bool HandleCollisionOnTopOfObstacle(const Hit& hit, Collider& obstacle);
    std::optional<float> StopAtSide(Collider& obstacle, float center, float width);
    bool LandOnTrampoline(TrampolineController& trampoline);
    void LandOnRamp(const Collider& ramp);
    void BounceOff(TrampolineController* trampoline);
    void TouchDown();
    void TrailEars();

    Ref<SheepMover> mMover;
    Ref<ModularInputHandler> mInputHandler;
    Ref<SceneObject> mSheepPartEarLeft;
    Ref<SceneObject> mSheepPartEarRight;
    Vector3 mLastPosition;
    Vector3 mStartPosition;
    std::optional<float> mObstacleY;                            // the top of what lies under it in this frame
};
