// PullTail.h
// The player grabs a sheep by its tail, draws it like a rubber band and lets go: the sheep rolls off. A short pull lets
// the tail snap back; one where no tail goes ends with the sheep in the player's hand.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/Interact/TrackDelta.h"

#include <vector>

class ModularInputHandler;
class SheepMover;
class SheepSoundController;
class SheepStateMachine;
class StateUserInputRoll;

class PullTail : public IInputModule
{
public:
    static constexpr float TRACK_DURATION = 0.25f;              // seconds of movement that sounds depend on; all squared lengths:
    static constexpr float MIN_DELTA_FOR_SOUND = 0.0004f;
    static constexpr float MIN_DELTA_FOR_SPECIAL_SOUND = 0.0625f;
    static constexpr float MIN_DELTA_TO_STOP_SOUND = 0.000025f;
    static constexpr float MIN_DELAY_FOR_SOUND = 0.6f;          // seconds

    float GetLastPullRelease() const { return mLastPullRelease; }       // real time
    void ReenableMovement();                                    // the press goes on as a drag

    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press&, bool) override { return InputEnd(); }
    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;
    bool GamePadEnd(int index, bool justCleanUp) override;

protected:
    void Init() override;

private:
    static const ComponentClass<PullTail> registered;

    StateUserInputRoll* Pull() const;                           // none while nobody pulls
    bool IsPulling() const;
    void InputBegin(Vector2 screenPos);
    void StartPull();
    void InputUpdate(Vector2 delta, Vector2 screenPos);
    void FollowFinger(StateUserInputRoll& pull, Vector2 screenPos);
    void FollowPad(StateUserInputRoll& pull, Vector2 delta);
    void PlaySounds(Vector2 delta);
    Vector3 SumOfDeltas();
    bool InputEnd();
    bool InitiateRoll(Vector3 pullValue);
    void SnapBackTail();
    void StopPullSounds() const;
    void ReleaseInput();
    float GetDistanceToTail(Vector3 worldPos) const;            // squared, as it is seen
    Vector2 ScreenPosition() const;

    Vector3 mTailPos;                                           // where the tail was asked to go last
    Ref<Transform> mTail;
    Ref<Transform> mTailCollider;
    float mLastPullRelease = 0;
    Ref<ModularInputHandler> mInputHandler;
    Ref<SheepStateMachine> mStateMachine;
    Ref<SheepMover> mSheepMover;
    Ref<SheepSoundController> mSound;
    Vector3 mTailPositionStart;                                 // from the sheep
    std::vector<TrackDelta> mDeltas;
    float mSoundTimer = 0;                                      // seconds that the rubber still creaks
    float mSpecialSoundTimer = 0;                               // seconds since it last changed its tone
    bool mStartedRolling = false;
    bool mLeftTriggerWasPressed = false;
    float mMaxDistToPullTail = 1;                               // squared
};
