/*
 * Slides a sledge whose physics are left to PhysicObject, and carries its rider along until it is
 * too slow, is turned about, is picked up by the player or meets the edge of the pasture. SetUser
 * begins a ride, and Update then pushes through CarryUser for a set time. The ways to end it here
 * lead to RemoveUser, which tells the rider's state to stop but leaves mUser alone; SetUser with
 * none clears that. The direction is kept in the sign of the x scale, which Forward reads and Flip
 * changes, so pushing, turning and throwing off agree.
 */
#include "Scripts/Items/Toys/SledgeController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/States/ToyStates/StateUseSledge.h"
#include "Scripts/World/ActivateParticlesByValue.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/PhysicObject.h"

class ChallengeSledRamp;

const ComponentClass<SledgeController> SledgeController::registered = ComponentClass<SledgeController>("SledgeController")
    .Base<Toy>()
    .Interface<IPoolable>()
    .Field("timeToAccelerateWithUser", &SledgeController::timeToAccelerateWithUser)
    .Field("acceleration", &SledgeController::acceleration)
    .Field("speedToRemoveUser", &SledgeController::speedToRemoveUser)
    .Order(UpdateStep::kRides);

// ---------------------------------------------------------------- It comes and goes

void SledgeController::OnCreated()
{
    mPhysicObject = Get<PhysicObject>();
    if (SceneObject* anchor = object()->FindNamed("SheepAnchor"))
        mSheepAnchor = anchor->transform();
    if (mPhysicObject)
    {
        // Kept as the base that a broken sledge's friction is worked out from and put back to.
        mDefaultFriction = mPhysicObject->friction;
        mPhysicObject->OnLeftRamp.Add(this, &SledgeController::OnLeftRamp);
        mPhysicObject->OnClampedInPasture.Add(this, [this](Vector3 velocity) { RemoveUser(velocity.x); });
    }
    if (auto* wear = Get<DecayHandler>())
    {
        wear->ObjectDecayed.Add(this, &SledgeController::OnObjectDecayed);
        wear->ObjectRebuild.Add(this, &SledgeController::OnObjectRebuild);
    }
}

void SledgeController::OnActivated()
{
    SceneObject* snow = ObjectPool::Spawn(ObjectPool::ObjectType::kSheepSnowballRollParticle, transform()->position());
    if (!snow)
        return;
    mMoveParticle = snow->Get<ActivateParticlesByValue>();
    // Snow is spawned anew at each activation, so it is marked not to be saved along.
    if (auto* mark = snow->Get<SaveGameObjectPool>())
        mark->save = false;
}

void SledgeController::OnDeactivated()
{
    // The sledge may be put away while it is broken, and the raised friction mustn't stay for its
    // next use.
    if (mPhysicObject)
        mPhysicObject->friction = mDefaultFriction;
    // The reference is emptied before the snow goes, so ShowSnow finds none and returns.
    if (mMoveParticle)
        std::exchange(mMoveParticle, nullptr)->StopAndDestroy();
}

// A broken one doesn't slide. In the air it first has to fall.
void SledgeController::OnObjectDecayed()
{
    if (!mPhysicObject)
        return;
    if (mPhysicObject->isGrounded())
        mPhysicObject->Sleep();
    // Multiplies the default, not the current value, so breaking twice doesn't add up: 0.2 becomes
    // 1.5 both times.
    mPhysicObject->friction = 7.5f * mDefaultFriction;
}

void SledgeController::OnObjectRebuild()
{
    if (!mPhysicObject)
        return;
    mPhysicObject->PerformUpdate(true);
    mPhysicObject->friction = mDefaultFriction;
}

// ---------------------------------------------------------------- The ride

float SledgeController::Forward() const { return transform()->localScale().x > 0 ? -1.f : 1.f; }

void SledgeController::SetUser(StateUseSledge* user)
{
    mUser = user;
    // A new rider has the whole push ahead of it. Without one the push counts as over.
    mForceTimer = user ? 0 : timeToAccelerateWithUser;
    if (user && mDecayHandler)
        mDecayHandler->HideDecayBar(false);
    if (!user)
        WearOut(1);
    user ? OnToyUsed() : OnToyFree();
}

void SledgeController::Update()
{
    if (!mPhysicObject)
        return;
    const float velocity = mPhysicObject->GetVelocity().x;
    // Compares the slide with the way it looks. Looking right (1) and sliding at -3 gives -3, so
    // it is turned and looks left. The small threshold keeps it from flipping to and fro when it
    // hardly moves.
    const bool slidesBackwards = std::abs(velocity) > 0.025f && !mPhysicObject->isSleeping() && velocity * Forward() < 0;
    if (slidesBackwards)
        Flip();
    // In the air it throws up no snow, however fast it is.
    ShowSnow(mPhysicObject->isGrounded() ? velocity : 0);
    if (mUser)
        CarryUser(velocity);
}

void SledgeController::ShowSnow(float velocityX) const
{
    if (!mMoveParticle)
        return;
    mMoveParticle->SetValue(velocityX);
    // The snow is an object of its own and has to be moved along, a quarter of a unit towards the
    // side the sledge slides to.
    mMoveParticle->transform()->setPosition(transform()->position() + Vector3(velocityX >= 0 ? 0.25f : -0.25f, 0, -0.1f));
}

void SledgeController::CarryUser(float velocityX)
{
    const bool isPushing = mForceTimer < timeToAccelerateWithUser;
    // Each frame adds its share by time, so the whole push comes to about acceleration times
    // timeToAccelerateWithUser at any frame rate.
    if (isPushing)
    {
        mForceTimer += Time::DeltaTime();
        mPhysicObject->AddForce({ acceleration * Forward() * Time::DeltaTime(), 0 });
    }
    if (mSheepAnchor)
        mUser->transform()->setPosition(mSheepAnchor->position());
    // Fully blended from a speed of 5 on; 2.5 gives 0.5, to either side.
    mUser->SetAnimationBlending(std::min(std::abs(velocityX) / 5, 1.f));
    // Speed isn't judged until the push is over. A ride that starts from rest would otherwise end
    // in its first frame.
    const bool isTooSlow = mForceTimer >= timeToAccelerateWithUser && std::abs(velocityX) < speedToRemoveUser;
    if (isTooSlow || IsHeldByPlayer())
        RemoveUser(velocityX);
}

bool SledgeController::IsHeldByPlayer() const
{
    const auto* hand = Get<InputHandler>();             // placing the sledge replaces it
    return hand && hand->HasUserInput();
}

// A sledge that hardly moves still throws its rider clear, the way it looks. With a
// speedToRemoveUser of 2.5, a velocity of 1 while looking left becomes -2.5, is clamped to -2 and
// doubled to -4, with 2.5 upwards. Without a rider nothing happens, so callers needn't check.
void SledgeController::RemoveUser(float velocityX)
{
    if (!mUser)
        return;
    if (std::abs(velocityX) < speedToRemoveUser)
        velocityX = speedToRemoveUser * Forward();
    mUser->StopState({ 2 * Clamp(velocityX, -2.f, 2.f), 2.5f });
}

void SledgeController::OnLeftRamp()
{
    if (mUser)
        ChallengeController::OnChallengeProgress<ChallengeSledRamp>(transform()->position() + Checkmark::OFFSET_SHEEP);
}

// ---------------------------------------------------------------- What stops it

bool SledgeController::StopsAt(const Collider& other) const
{
    // Built at the first call and kept for all sledges.
    static const uint32_t solid = Layers::Mask({ "CollideWithSheep", "CollisionObject3D" });
    const SceneObject& thing = *other.object();
    const bool isSolid = (Layers::MaskOf(thing.layer()) & solid) != 0 && !thing.IsBelow(object());
    // The rider's own colliders move with the sledge and would stop it at once.
    const bool isRider = mUser && thing.IsBelow(mUser->object());
    const bool isFence = thing.parent() && thing.parent()->name() == "PastureLimitter";
    return isSolid && !isRider && !isFence && thing.tag() != "Ramp";
}

void SledgeController::ContactBegan(Collider& other)
{
    if (!mPhysicObject || !mPhysicObject->isGrounded() || !StopsAt(other))
        return;
    mPhysicObject->Sleep();
    // Ends the push early, so the next CarryUser judges the speed and can throw the rider off.
    mForceTimer = timeToAccelerateWithUser;
}

// ---------------------------------------------------------------- It turns about

void SledgeController::Flip()
{
    // The bounce works on the same scale, so it is stopped before the scale is read and then told
    // the mirrored one as its default.
    auto* bounce = Get<BounceOnTap>();
    if (bounce)
        bounce->StopBounce();
    const Vector3 scale = transform()->localScale();
    transform()->setLocalScale({ -scale.x, scale.y, scale.z });
    if (bounce)
        bounce->SetDefaultScale(transform()->localScale());
    if (auto* shadow = Get<ShadowMeshGenerator>())
    {
        // Mirrors the anchor within 0 to 1, 0.3 to 0.7. The scale below is the one from before the
        // turn: above 0 means that it is mirrored now.
        shadow->shadowAnchor.x = 1 - shadow->shadowAnchor.x;
        shadow->SetFlipped(scale.x > 0);
    }
    // Comes after the mirroring, so a slow sledge throws its rider the new way.
    if (mUser && mPhysicObject)
        RemoveUser(mPhysicObject->GetVelocity().x);
}

void SledgeController::OnTapped()
{
    if (mDecayHandler && mDecayHandler->isDecayed())
        return;
    Flip();
    if (mDecayHandler)
        mDecayHandler->ShowDecayBar(2.f);
}
