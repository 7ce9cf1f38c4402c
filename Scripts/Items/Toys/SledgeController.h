// SledgeController.h
// The sledge of the winter pasture, for one sheep, which pushes off and slides until it is too slow or runs into
// something. Then it is thrown off. A tap turns the sledge about.
//
// It looks to the left; mirrored, to the right.
#pragma once

#include "Scripts/Items/Toys/Toy.h"
#include "Scripts/ObjectPool/IPoolable.h"

class ActivateParticlesByValue;
class PhysicObject;
class StateUseSledge;

class SledgeController : public Toy, public IPoolable
{
public:
    void SetUser(StateUseSledge* user);                 // none: it got off
    void OnTapped();
    void Flip();
    void RemoveUser(float velocityX);                   // throws it off

    bool HasFreeSeat() const override { return !mUser && !IsHeldByPlayer(); }

    void OnActivated() override;
    void OnDeactivated() override;
    void OnCreated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Update() override;
    void ContactBegan(Collider& other) override;

private:
    static const ComponentClass<SledgeController> registered;

    float Forward() const;                              // -1 left, 1 right
    void ShowSnow(float velocityX) const;
    void CarryUser(float velocityX);
    bool IsHeldByPlayer() const;
    bool StopsAt(const Collider& other) const;
    void OnLeftRamp();
    void OnObjectDecayed();
    void OnObjectRebuild();

    // Set in the template.
    float timeToAccelerateWithUser = 1;                 // seconds
    float acceleration = 1;                             // units per second, each second
    float speedToRemoveUser = 2.5f;

    Ref<StateUseSledge> mUser;
    Ref<PhysicObject> mPhysicObject;
    Ref<Transform> mSheepAnchor;
    Ref<ActivateParticlesByValue> mMoveParticle;        // snow
    float mForceTimer = 0;                              // seconds for which the rider has pushed
    float mDefaultFriction = 0;
};
