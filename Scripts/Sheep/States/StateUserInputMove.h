// StateUserInputMove.h
// The player carries the sheep through the air: it hangs from the finger, lags behind it and swings.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

#include <optional>

class SheepInputHandler;
class SheepMover;

class StateUserInputMove : public ISheepState
{
public:
    // How it hangs aside: who takes over lets it swing back.
    struct Swing
    {
        Ref<SceneObject> body;
        Ref<SceneObject> legs;                                  // a lamb's
        float tilt = 0;                                         // degrees; this and the next as they are seen
        Vector3 lag;
    };
    Swing GetSwing() const;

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
    static const ComponentClass<StateUserInputMove> registered;

    float GetTilt() const;
    void TiltParts(float tilt);
    void TiltBody(float tilt);
    void Lag();
    void Wobble();

    Ref<SheepMover> mSheepMover;
    Ref<SheepInputHandler> mSheepInputHandler;
    std::optional<Vector3> mLastFramesPosition;
    Ref<SceneObject> mSheepPartBody;
    std::vector<Ref<SceneObject>> mHangingParts;                // legs and ears
    Ref<SceneObject> mSheepPartLegsComplete;                    // a lamb's: what carries all four legs
    Vector3 currentTargetPosition;                              // how far the body hangs back
    float mTilt = 0;                                            // degrees, of the body
    float mSwungFor = 60;                                       // seconds; at first it has long been at rest
    bool wasNegative = false;
};
