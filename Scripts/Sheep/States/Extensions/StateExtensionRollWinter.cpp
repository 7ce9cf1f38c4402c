/*
 * Measures how far a rolling sheep gets on the ground and, after more than 3 units, swaps it for a
 * snowball. BeginState spawns a trail of particles, Update moves it and decides, and a true result
 * asks the state to end. EndState reads that decision from mShouldCreateSnowball and either makes
 * the swap or only stops the trail.
 */
#include "Scripts/Sheep/States/Extensions/StateExtensionRollWinter.h"

#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Items/SnowballController.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ActivateParticlesByValue.h"
#include "Scripts/World/PhysicObject.h"

class ChallengeSnowball;

using ObjectType = ObjectPool::ObjectType;

// The constructor enters the extension in the list of StateRoll while statics are initialised.
// That list is a static inside a function, so it exists whichever source file comes first.
static const StateExtensionAttribute<StateRoll, StateExtensionRollWinter> inWinter(Environments::kWinter);

static constexpr float kWayToSnowball = 3;

void StateExtensionRollWinter::BeginState()
{
    mMover = mState->Get<SheepMover>();
    const Vector3 position = mState->transform()->position();
    mLastFrameX = position.x;
    SceneObject* trail = ObjectPool::Spawn(ObjectType::kSheepSnowballRollParticle, position);
    mRollParticle = trail ? trail->Get<ActivateParticlesByValue>() : nullptr;
    // The roll still counts without a trail; Update and EndState check for it.
    if (!mRollParticle)
        return ObjectPool::GetInstance().TryToPoolObject(trail, true);
    if (auto* mark = trail->Get<SaveGameObjectPool>())
        mark->save = false;
}

bool StateExtensionRollWinter::Update()
{
    const Vector3 position = mState->transform()->position();
    const bool inSnow = mMover->groundDistance() < 0.1f;
    if (mRollParticle)
    {
        const float speed = inSnow ? mState->force.x : 0;
        mRollParticle->SetValue(speed);
        mRollParticle->transform()->setPosition(position + Vector3(speed >= 0 ? 0.25f : -0.25f, 0));
    }
    // Only the way along x counts, in both directions: 2 to the right and 1.5 back make 3.5,
    // enough for a snowball.
    if (inSnow)
        mMovedDistanceGrounded += std::abs(position.x - mLastFrameX);
    // Followed in the air too, or the whole jump would be added in the first frame back on the
    // ground.
    mLastFrameX = position.x;
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    const bool leaves = environments && environments->IsChanging();         // the snowball would stay behind, with its sheep
    // Decided anew in each frame: a sheep that has rolled far enough during a change of
    // environment turns into a snowball once the change is over, if it still rolls.
    mShouldCreateSnowball = mMovedDistanceGrounded > kWayToSnowball && !leaves;
    return mShouldCreateSnowball;
}

void StateExtensionRollWinter::EndState()
{
    SceneObject& sheep = *mState->object();
    const bool baby = sheep.Get<FlockSheep>()->IsBaby();
    const Vector3 position = sheep.transform()->position();
    SceneObject* ball = mShouldCreateSnowball
        ? ObjectPool::Spawn(ObjectType::kSheepSnowball, position, baby ? 1 : 0)
        : nullptr;
    auto* snowball = ball ? ball->Get<SnowballController>() : nullptr;
    // Also the way out when the pool gives no ball or one without a SnowballController: the sheep
    // then stays as it is.
    if (!snowball)
    {
        ObjectPool::GetInstance().TryToPoolObject(ball, true);
        if (mRollParticle)
            mRollParticle->StopAndDestroy();
        return;
    }
    snowball->InitWithSheep(&sheep);
    // The trail isn't stopped here, it passes to the snowball.
    snowball->mRollParticle = mRollParticle;
    snowball->farRollTimer = mState->GetFarRollTimer();
    ball->Get<PhysicObject>()->AddForce(mState->force);
    TutorialSystem::OnObjectRemoved(&sheep);
    ChallengeController::OnChallengeProgress<ChallengeSnowball>(position + Checkmark::OFFSET_SHEEP);
    // Comes last, because the force, the timer and the position are taken from the sheep and its
    // state before it goes back to the pool.
    ObjectPool::GetInstance().PoolObject(&sheep, baby ? ObjectType::kSheepBaby : ObjectType::kSheepAdult, 0, true);
}
