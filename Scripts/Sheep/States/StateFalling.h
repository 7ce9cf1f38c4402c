// StateFalling.h
// The sheep flies: thrown, dropped, or thrown off something. It knocks over whom it hits; then it lands, rolls on, or
// bounces off whatever lies below it until it finds the ground.
#pragma once

#include "Scripts/Sheep/States/StateUserInputMove.h"

#include <optional>

class Collider;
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
    float GetEnergyFactor() const override { return 2; }
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortByInput || abortType == AbortType::kAbortForced; }
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeCrashed() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }
    bool StandsOnProps() const override { return false; }

protected:
    void AfterUpdateState() override;
    void HandleCollisions(const std::vector<CollisionInformation>& collisions) override;

private:
    static const ComponentClass<StateFalling> registered;

    // These three answer whether the sheep does something else from now on.
    bool CheckCollision();
    bool HandleCollisionOnTopOfObstacle(const Hit& hit);
    bool RideTrampoline(TrampolineController& trampoline);
    void RollDownRamp(const Collider& ramp);
    void BounceOff(TrampolineController* trampoline);
    void TouchDown();
    void TrailEars();
    void SwingBack();

    Ref<SheepMover> mMover;
    Ref<ModularInputHandler> mInputHandler;
    std::vector<Ref<SceneObject>> mEars;
    StateUserInputMove::Swing mSwing;                           // what is left of how it hung from the finger
    Vector3 mLastPosition;
    Vector3 mStartPosition;
    std::optional<float> mObstacleY;                            // the top of what lies under it in this frame
    int mBounces = 0;
    float mWayOff = -1;                                         // where it slides from a top: away from what stopped it, else left
};
