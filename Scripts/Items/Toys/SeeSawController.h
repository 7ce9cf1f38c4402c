// SeeSawController.h
// The seesaw, for two sheep, or for one with patience. Its board tips over by itself after a while, and at once when it
// is tapped. The sheep on the end that goes up is thrown into the air, higher with each tap in time.
#pragma once

#include "Scripts/Items/Toys/Toy.h"
#include "Scripts/ObjectPool/IResetable.h"

#include <array>

class Collider;
class ShadowMeshGenerator;
class StateUseSeeSaw;

class SeeSawController : public Toy, public IResetable
{
public:
    static constexpr float MAX_ANGLE = 10;                          // degrees; the right end is up then
    static constexpr float MAX_VELOCITY = 180;                      // degrees per second
    static constexpr float FORCE = 50;                              // with which the board tips by itself
    static constexpr float TOUCH_INPUT_FACTOR = 10;                 // so much stronger is a tap
    static constexpr float DEFAULT_DURATION = 20;                   // seconds of a ride
    static constexpr float MAX_DURATION = 30;                       // with many taps in time
    static constexpr float MOVEMENT_DELAY_WITHOUT_INPUT = 1.5f;     // seconds
    static constexpr float MODIFIER_WITHOUT_PRESS = 0.1f;           // of the jumps: none
    static constexpr float MODIFIER_PRESS_MIN = 1.25f;
    static constexpr float MODIFIER_PRESS_MAX = 2.5f;
    static constexpr float MIN_SHADOW_OPACITY = 0.5f;
    static constexpr float MAX_SHADOW_OPACITY = 1;

    // ---- what its riders call
    void SetUser(StateUseSeeSaw* user, Vector3 position = {});      // on its side, if that is free; none: whose ride has ended gets off
    void StateEnded(bool success);
    Vector3 GetAnchorPosition(float posX) const;                    // of the seat on that side
    float GetJumpModifier() const { return mJumpModifier; }

    void OnTapped(Vector2 screenPosition, bool isGamePadInput);

    bool HasFreeSeat() const override;
    Vector2 GetOffset(bool isBaby) const override { return { isBaby ? 1.7f : 1.3f, 0.35f }; }
    Vector3 GetPositionToPlay(Vector3 userPosition) const override;
    void Reset() override;

protected:
    void Created() override;
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<SeeSawController> registered;

    enum class State
    {
        kIdle = 0,                                                  // the board rests on an end
        kMoveLeftUp = 1,
        kMoveRightUp = 2,
    };
    struct Seat
    {
        float side = 0;                                             // -1 left, 1 right
        Ref<StateUseSeeSaw> user;
        Ref<Transform> anchor;
        Ref<ShadowMeshGenerator> shadow;
    };
    Seat& SeatAt(float x) { return x < transform()->position().x ? mSeats[0] : mSeats[1]; }
    const Seat& SeatAt(float x) const { return const_cast<SeeSawController*>(this)->SeatAt(x); }
    Seat& RaisedSeat() { return mAngle < 0 ? mSeats[0] : mSeats[1]; }
    Seat& LowerSeat() { return mAngle > 0 ? mSeats[0] : mSeats[1]; }
    bool IsFull() const { return mSeats[0].user && mSeats[1].user; }
    bool IsEmpty() const { return !mSeats[0].user && !mSeats[1].user; }

    void SitDown(Seat& seat, StateUseSeeSaw& user);
    void UpdateSeatColliders();
    void StartMoving();
    void MoveBoard();
    void TurnBoard();
    void LiftRider(const Seat& seat) const;
    void Land();
    void Rest();
    bool PushBoard();
    bool JudgeTap();
    void OnSuccessfulTap(Vector3 position);
    Routine PulseSun();

    Ref<Collider> colliderLeft;                                     // of the seats, while they are taken; set in the template
    Ref<Collider> colliderRight;

    std::array<Seat, 2> mSeats;                                     // left, right
    Ref<Transform> mRoot;                                           // the board
    Ref<Transform> mSun;                                            // a smiling sun that turns with it
    RoutineHandle mBounceAction;

    bool mIsMoving = false;                                         // it does until everybody has left and it rests
    State mState = State::kIdle;
    float mAngle = MAX_ANGLE;
    float mForce = 0;                                               // degrees per second, each second
    float mVelocity = 0;
    float mLastVelocity = 0;                                        // the last that wasn't 0
    float mMovingTime = 0;                                          // seconds since it began to move
    float mTimer = 0;                                               // resting
    float mDelay = 0;                                               // until it tips by itself
    float mDuration = DEFAULT_DURATION;
    float mTimeUsed = 0;                                            // seconds since the last rider sat down
    bool mPressed = false;                                          // since it landed last
    float mJumpModifier = 1;
};
