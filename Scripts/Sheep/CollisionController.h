// CollisionController.h
// Knows what touches the sheep: other sheep, props, toys. While it lasts, the sheep's states hear of it after every
// frame through SheepEventController::OnCollisionUpdate, unless the player holds the sheep.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/Sheep/ColliderData.h"
#include "Scripts/Sheep/CollisionInformation.h"

class BoxCollider;
class ModularInputHandler;
class SheepEventController;

class CollisionController : public Behaviour, public IPoolable
{
public:
    // A sheep that flies or rolls reaches farther.
    void ActivateIncreasedCollider();
    void DeactivateIncreasedCollider();

    CollisionInformation* GetCollision(const SceneObject& other);           // none: it doesn't touch the sheep
    const std::vector<CollisionInformation>& GetCollisions() const { return mCollisions; }      // the oldest first

    void OnActivated() override { mCollisions.clear(); }
    int GetPoolPriority() const override { return 1; }

protected:
    void Start() override;
    void AfterUpdate() override;
    void ContactBegan(Collider& other) override;
    void ContactEnded(Collider& other) override;

private:
    static const ComponentClass<CollisionController> registered;

    Vector3 InSheepUnits(Vector3 size) const;

    ColliderData increasedColliderData;                 // set in the template; no size: there is none
    std::vector<CollisionInformation> mCollisions;
    uint32_t mCollisionLayer = 0;                       // what it looks at
    Ref<SheepEventController> mSheepEventController;
    Ref<ModularInputHandler> mInputHandler;
    Ref<BoxCollider> mIncreasedCollider;
};
