/*
 * Keeps one CollisionInformation per object that touches the sheep, filled by the contact
 * callbacks and aged in AfterUpdate. ContactBegan makes an entry or adds a collider to one;
 * ContactEnded only takes colliders away, and AfterUpdate drops the entry later. Until Start has
 * built the layer mask it is 0, so new contacts are ignored.
 */
#include "Scripts/Sheep/CollisionController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Sheep/SheepEventController.h"

const ComponentClass<CollisionController> CollisionController::registered = ComponentClass<CollisionController>("CollisionController")
    .Field("increasedColliderData", &CollisionController::increasedColliderData)
    .AfterOrder(AfterUpdateStep::kCollisions);

void CollisionController::Start()
{
    mCollisionLayer = Layers::Mask({ "CollideWithSheep", "CollisionObject3D" });
    mSheepEventController = Get<SheepEventController>();
    mInputHandler = Get<ModularInputHandler>();
    // Without a size no trigger is made, and the two methods that resize it do nothing.
    if (increasedColliderData.size == Vector3::zero())
        return;
    mIncreasedCollider = object()->Add<BoxCollider>();
    mIncreasedCollider->setTrigger(true);
    mIncreasedCollider->setCenter(InSheepUnits(increasedColliderData.center));
    DeactivateIncreasedCollider();
}

// The box keeps its size in the world, also on a sheep that is mirrored or still growing.
Vector3 CollisionController::InSheepUnits(Vector3 size) const
{
    // A box of 2 on a sheep scaled to 0.5 gets 4. No axis may have a scale of 0.
    const Vector3 scale = transform()->localScale();
    return { size.x / scale.x, size.y / scale.y, size.z / scale.z };
}

void CollisionController::ActivateIncreasedCollider()
{
    if (mIncreasedCollider)
        mIncreasedCollider->setSize(InSheepUnits(increasedColliderData.size));
}

void CollisionController::DeactivateIncreasedCollider()
{
    // The trigger is shrunk to a tiny box, not removed, so activating it only means setting the
    // size again.
    if (mIncreasedCollider)
        mIncreasedCollider->setSize({ 0.1f, 0.1f, 0.1f });
}

CollisionInformation* CollisionController::GetCollision(const SceneObject& other)
{
    for (CollisionInformation& collision : mCollisions)
        if (collision.objectID == other.id())
            return &collision;
    return nullptr;
}

void CollisionController::ContactBegan(Collider& other)
{
    if (!(mCollisionLayer & Layers::MaskOf(other.object()->layer())))
        return;
    if (CollisionInformation* collision = GetCollision(*other.object()))
        collision->AddCollision(other);
    else
        mCollisions.emplace_back(other);
}

void CollisionController::ContactEnded(Collider& other)
{
    // An entry left without colliders stays for now, so an object that touches again before it is
    // dropped goes on in the same entry.
    if (CollisionInformation* collision = GetCollision(*other.object()))
        collision->RemoveCollision(other);
}

void CollisionController::AfterUpdate()
{
    for (CollisionInformation& collision : mCollisions)
        collision.UpdateCollision();
    std::erase_if(mCollisions, [](const CollisionInformation& collision) { return collision.collisionState == CollisionInformation::CollisionState::kEnd; });
    // Entries age and go even while the player's input holds back the event, so the list is up to
    // date when it resumes.
    if (mCollisions.empty() || (mInputHandler && mInputHandler->HasUserInput()))
        return;
    mSheepEventController->Throw("OnCollisionUpdate", mCollisions);
}
