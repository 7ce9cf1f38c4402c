// SheepMover.h
// The only thing that moves a sheep. States and plans tell it where to go and which way to look; it walks, turns,
// falls, follows the player's hand, and keeps the sheep on the ground or on top of what it stands on.
//
// Sheep face -x by default; one that faces +x is mirrored (its local x scale is negative).
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Quaternion.h"
#include "Scripts/Animation/IAnimationListener.h"
#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/Sheep/ColliderData.h"

#include <limits>
#include <optional>

class AnimationData;
class BaseAnimationController;
class InputHandler;
class PlanController;
class ShadowMeshGenerator;
class SheepStateMachine;
class WoolSizeController;
class WorldGenerator;

class SheepMover : public Behaviour, public IAnimationListener, public IResetable
{
public:
    static constexpr float MOVEMENT_SPEED_DEFAULT = 1;
    static constexpr float MOVEMENT_SPEED_QUICK = 1.4f;
    static constexpr float MOVEMENT_SPEED_FAST = 1.8f;

    void Init();                                        // once; before that the mover knows nothing of its sheep

    // ---- where to. Units per second; a y of 0 keeps the vertical speed.
    void SetDirection(Vector3 direction);
    void SetDirection(Vector2 direction);               // x and depth
    Vector3 direction() const { return mDirection; }
    void StopMovement();                                // sideways; it goes on falling
    void ResetVelocity();                               // the vertical speed
    // Near its target a sheep walks backwards rather than turn away from what it looks at.
    void SetTarget(Vector3 target, Vector3 lookTarget);
    void ResetTarget();
    void Place(Vector3 position);                       // never below the ground
    void SetUserMovement(Vector3 delta) { mUserDelta = delta; }         // the player's hand, for the next frame
    void SetGravityModifier(float value) { mGravityModifier = value; }
    bool useGravity = true;                             // off while something else carries the sheep
    float speed = 1;                                    // of walking and rolling; set in the template

    // ---- where it is
    bool isGrounded() const { return mGroundDistance < 0.001f && mDirection.y < 0.001f; }
    float groundDistance() const { return mGroundDistance; }            // above the ground, at the frame's beginning
    float groundHeight() const { return mGroundHeight; }                // of what it stands on: the ground or a prop
    void setGroundHeight(float height) { mGroundHeight = height; }
    float GetGroundHeight(Vector3 position) const;      // of the ground there; 0 where there is none
    float GetRightLegOffset() const;                    // how much lower the ground lies behind it
    Quaternion GetGroundRotation() const;

    // ---- which way it looks
    bool IsFlipped() const { return mFlipped; }         // to the right
    bool IsTurning() const { return mIsTurning; }       // with a clip
    // With a clip where the state supports it; then 'animData' plays, or the sheep stands or walks.
    void TurnAround(bool faceRight, bool forceImmediate, const AnimationData* animData = nullptr);
    void StopTurn();
    bool AnimationPreventsMoving(const std::string& animation) const;

    void OnAnimationChanged(const std::string& animation) override;
    void Reset() override;

protected:
    void Start() override { Init(); }
    void Update() override;
    void AfterUpdate() override;
    void Destroyed() override;
    void ContactBegan(Collider& other) override;
    void ContactEnded(Collider& other) override;

private:
    static const ComponentClass<SheepMover> registered;

    struct Collision
    {
        Ref<Collider> collider;
        int count = 1;                                  // of the sheep's own colliders that touch it
    };

    void MeasureGround();
    void FollowHand();
    void Fall();
    void Walk();
    void MoveBy(Vector3 motion);
    void StandOnProps();
    float TopBelowBody(float reach) const;
    float TopBelowFeet(float reach) const;
    float TopBelow(float middle, float extent, float reach) const;
    void CheckSky();

    bool MayTurn() const;
    void TellAnimatorWalkingDirection();
    Vector3 Forward() const;
    Routine Turn(const AnimationData* then);
    void Face(bool right);
    void ShowShadowTurned(float progress);              // 0 from the side, 1 from the front

    float sheepWoolThrowFactor = 0;                     // set in the template: how much wool changes the fall
    std::vector<ColliderData> colliders;                // set in the template

    bool mInitialized = false;
    Vector3 mDirection;
    float mVelocity = 0;                                // gathers gravity
    float mGravityModifier = 1;
    Vector3 mUserDelta;
    std::optional<Vector3> mTarget;
    std::optional<Vector3> mLookTarget;
    bool mMovesForward = true;                          // as the animator was told
    bool mFlipped = false;
    Vector3 mDefaultScale;
    bool mIsTurning = false;
    bool mBlockMovement = false;
    RoutineHandle mTurnAction;
    float mGroundDistance = std::numeric_limits<float>::max();
    std::optional<Vector3> mMeasuredAt;                 // the ground keeps its shape: only who moves asks again
    float mGroundHeight = 0;
    bool mIsInSky = false;                              // drawn among the clouds
    std::vector<Collision> mCollisions;

    Ref<ShadowMeshGenerator> mShadow;
    Ref<WorldGenerator> mWorldGenerator;
    Ref<SheepStateMachine> mStateMachine;
    Ref<PlanController> mPlanController;
    Ref<InputHandler> mInputHandler;
    Ref<BaseAnimationController> mAnimationController;
    Ref<WoolSizeController> mWoolSizeController;
    Ref<Transform> mLegs;                               // what carries the right back legs
    float mLegsOffset = 0;                              // how far they reach down the slope
    float mLegsHeight = 0;                              // where that puts them
};
