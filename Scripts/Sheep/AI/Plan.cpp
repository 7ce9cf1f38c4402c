#include "Scripts/Sheep/AI/Plan.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Interact/InputHandlers/InputModules/TossableItem.h"
#include "Scripts/Items/Item.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Sheep/States/StateMove.h"
#include "Scripts/Sheep/States/TargetState.h"

const ComponentClass<Plan> Plan::registered = ComponentClass<Plan>("Plan")
    .NamedInSaves();

void Plan::Created()
{
    mPlanController = Get<PlanController>();
    mSheepStateMachine = Get<SheepStateMachine>();
}

void Plan::DestroyPlan()
{
    if (!mState)
        return;
    mState->OnStateSucceded.RemoveAll(this);
    mState->OnStateFailed.RemoveAll(this);
}

// ---------------------------------------------------------------- The target

Item* Plan::target() const { return targetedItem ? targetedItem->targetObject.get() : nullptr; }

bool Plan::IsTargetUsable() const { return target() && target()->enabled(); }

ClassInfo Plan::GetTargetAction() const
{
    return IsTargetUsable() ? target()->GetDefaultAction(mPlanController->GetSheep()->IsBaby()) : ClassInfo();
}

std::optional<Vector3> Plan::GetTargetPosition(const SceneObject& targetObject) const
{
    const auto* planTarget = targetObject.Get<PlanTarget>();
    const Vector2 offset = planTarget ? planTarget->GetOffset(mPlanController->GetSheep()->IsBaby()) : Vector2(0.95f, 0.3f);
    const Vector3 place = targetObject.transform()->position();
    const Vector3 sheep = transform()->position();
    const float depth = sheep.z < place.z && !targetObject.Get<TossableItem>() ? -offset.y : offset.y;

    static const uint32_t obstacles = Layers::Mask({ "CollisionObject3D" });
    const float ownSide = sheep.x < place.x ? -1.f : 1.f;
    for (const float side : { ownSide, -ownSide })
    {
        const Vector3 beyond = place + Vector3(side * (offset.x + 0.5f), 10, depth);
        Hit hit;
        if (!Physics::Ray({ beyond, Vector3::down() }, 10, obstacles, hit))
            return place + Vector3(side * offset.x, 0, depth);
    }
    return std::nullopt;
}

// ---------------------------------------------------------------- Steps

void Plan::Run(ISheepState* state, Then succeeded, Then failed)
{
    if (!state)
        return failed ? failed() : Fail();
    mState = state;
    state->OnStateSucceded.Add(this, succeeded ? std::move(succeeded) : [this] { Succeed(); });
    state->OnStateFailed.Add(this, failed ? std::move(failed) : [this] { Fail(); });
    mSheepStateMachine->ForceState(state);
}

ISheepState* Plan::AddState(ClassInfo stateType) const
{
    if (!stateType.Is<ISheepState>())
        return nullptr;
    auto* state = As<ISheepState>(object()->AddByClass(stateType));
    if (auto* targetState = As<TargetState>(state))
        targetState->target = target();
    return state;
}

StateMove* Plan::AddWalk(Vector3 position, float speed) const
{
    auto* walk = object()->Add<StateMove>();
    walk->target = position;
    walk->SetWalkSpeed(speed);
    return walk;
}

void Plan::WalkToTarget(float speed, Then arrived)
{
    StateMove* walk = AddWalk(targetedItem->targetPosition, speed);
    walk->lookTarget = target()->transform()->position();
    Run(walk, std::move(arrived));
}

void Plan::StayInReach(StateMove& walk) const
{
    walk.minSqrDistanceToTarget = target()->minDistance * target()->minDistance;
    walk.maxSqrDistanceToTarget = target()->maxDistance * target()->maxDistance;
}

void Plan::Idle() const
{
    mSheepStateMachine->Force<StateIdle>();
}
