/*
 * Lets a pickup hop from where it was put to a landing place nearby. OnActivated starts Jump,
 * which waits a frame, holds back collecting and physics, asks ChooseLanding for the end and
 * follows a sine arc for half a second. Afterwards it releases both and switches this component
 * off. SetDeltas must be called before Jump reads the deltas, or the hop uses the earlier ones.
 */
#include "Scripts/Items/Collectables/JumpOutOfEmitter.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

const ComponentClass<JumpOutOfEmitter> JumpOutOfEmitter::registered = ComponentClass<JumpOutOfEmitter>("JumpOutOfEmitter")
    .Interface<IPoolable>()
    .Field("minDelta", &JumpOutOfEmitter::mMinDelta)
    .Field("maxDelta", &JumpOutOfEmitter::mMaxDelta);

void JumpOutOfEmitter::SetDeltas(Vector3 minDelta, Vector3 maxDelta)
{
    mMinDelta = minDelta;
    mMaxDelta = maxDelta;
}

// Outside the game it only hops: saved ones lie where they belong.
Vector3 JumpOutOfEmitter::ChooseLanding(Vector3 start) const
{
    const StateHandler* game = GlobalGameObjects::StateHandler();
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    if (!game || game->GetState() != StateHandler::State::Game || !world || !ground)
        return start;
    // The front is towards smaller z, hence the minus: a z delta of 0.5 to 1 moves the pickup by
    // -0.5 to -1. The y delta is left out here, as it is the arc's height, which Jump uses.
    const Vector3 way(Random::Float(mMinDelta.x, mMaxDelta.x), 0, -Random::Float(mMinDelta.z, mMaxDelta.z));
    Vector3 end = world->ClampToBounds(start + way);
    Hit solid;
    // The ray starts 10 above the landing place and is 20 long, so it finds solid things from 10
    // above to 10 below. If it hits none, the height of the ground counts.
    const bool landsOnSomething =
        Physics::Ray({ end + Vector3(0, 10, 0), Vector3::down() }, 20, Layers::MaskOf(LayerID::CollisionObject3D), solid);
    end.y = landsOnSomething ? solid.point.y : ground->GetGroundHeight(end);
    return end;
}

Routine JumpOutOfEmitter::Jump()
{
    static constexpr float kDuration = 0.5f;
    co_await NextFrame();                                       // it was put into its place meanwhile
    auto* pickup = Get<ResourceInputHandler>();
    auto* physics = Get<PhysicObject>();
    // Held until the loop below is over; both ways out of the loop lead past the line that clears
    // it.
    if (pickup)
        pickup->DoNotCollect = true;
    if (physics)
        physics->Sleep();

    const Vector3 start = transform()->position();
    const Vector3 end = ChooseLanding(start);
    const float height = Random::Float(mMinDelta.y, mMaxDelta.y);
    // If the pickup is collected on the way, the hop stops at once.
    for (float time = 0; time < kDuration && !(pickup && pickup->isCollected()); time += Time::DeltaTime())
    {
        const float part = time / kDuration;
        // The arc is added to the straight line from start to end, so it also fits a landing place
        // that is higher or lower. At 0.25 seconds the sine is 1 and the full height is reached.
        transform()->setPosition(Lerp(start, end, part) + Vector3(0, height * std::sin(Maths::kPi * part), 0));
        if (auto* shadow = Get<ShadowMeshGenerator>())
            shadow->SetDirty();
        co_await EndOfFrame();
    }
    if (pickup)
        pickup->DoNotCollect = false;
    // The loop ends before part is set to 1, so the exact landing place is set here. A collected
    // pickup is left where it is, or it would be pulled back to the ground.
    if (!pickup || !pickup->isCollected())
        transform()->setPosition(end);
    if (physics)
        physics->WakeUp();
    setEnabled(false);
}
