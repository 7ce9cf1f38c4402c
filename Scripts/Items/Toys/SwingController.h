// SwingController.h
// The swing, for one sheep. Taps while the seat comes back to the middle push it on, others slow it down. With enough
// push it goes all the way round.
#pragma once

#include "Engine/Core/Ticker.h"
#include "Scripts/Items/Toys/Toy.h"
#include "Scripts/ObjectPool/IResetable.h"

class ShadowMeshGenerator;
class StateUseSwing;

class SwingController : public Toy, public IResetable
{
public:
    // Degrees per second, and each second.
    static constexpr float MAX_BOOST_POWER = 350;
    static constexpr float MAX_BREAK_POWER = -350;
    static constexpr float BOOST_DURATION = 0.25f;                  // seconds in which a push fades
    static constexpr float MIN_VELOCITY = 120;                      // of how fast a swing may become
    static constexpr float MAX_VELOCITY = 280;
    static constexpr float DEFAULT_ANGLE = 50;                      // of a swing that nobody pushes

    // ---- what its rider calls
    void SetUser(StateUseSwing* user);                              // none: it got off
    void StateEnded(bool success);
    Vector3 GetForce() const;                                       // with which it throws the rider off

    void OnTapped(bool showHitFeedback);
    void StopSwinging() { mStopSwinging = true; }

    bool HasFreeSeat() const override { return !mUser; }
    Vector2 GetOffset(bool isBaby) const override { return { isBaby ? 1.7f : 2.1f, 0.85f }; }
    Vector3 GetPositionToPlay(Vector3 userPosition) const override;
    void Reset() override;

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void Disabled() override;                                       // it broke, or the player carries it

private:
    static const ComponentClass<SwingController> registered;

    void StartSwinging(float velocity);
    void EndSwinging();
    void ChangeVelocity();
    void Pull();
    void Push();
    void Settle(bool turns);
    void Turn(float seconds);
    void Turned();
    void PassTop();
    void CarryUser();
    void BecomeVacant();
    void Show();
    void PushOn(bool showHitFeedback);
    void SlowDown(bool showHitFeedback);
    float ShareOfSwing(float angle) const;

    Ref<StateUseSwing> mUser;
    Ref<Transform> mSwingRoot;                                      // what hangs from the beam
    Ref<Transform> mUsedAnchor;
    Ref<ShadowMeshGenerator> mShadow;

    bool mIsSwinging = false;
    float mAngle = 0;                                               // degrees from its rest, -180..180
    float mVelocity = 0;
    Ticker mTicker;                                                 // of its changes
    float mStartVelocity = 0;
    float mMaxVelocity = MIN_VELOCITY;                              // of this swing
    float mFastest = 0;                                             // in this swing
    float mMaxAngle = 0;                                            // where it turned last
    float mDamping = 0;
    float mSwingTime = 0;                                           // seconds since it began
    float mBoostForce = 0;                                          // of the last tap; below 0 it slows down
    float mBoostTimer = 0;                                          // 1 to 0
    bool mStopSwinging = false;                                     // nobody rides it: it comes to rest
    bool mIsLooping = false;                                        // it has gone round since it turned last
    int mNumberOfDirectionChanges = 0;                              // of this ride
};
