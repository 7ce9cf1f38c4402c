/*
 * Lets a thing wobble through a tween that hands its progress to UpdateScale, and calls a sheep
 * when the player touched it. TriggerBounce stops a running wobble before it starts the next. Each
 * size is worked out from the size at rest and not from the current one, so wobbles don't add up.
 */
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Items/Item.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/Tween/TweenValueCustom.h"

const ComponentClass<BounceOnTap> BounceOnTap::registered = ComponentClass<BounceOnTap>("BounceOnTap")
    .Base<IInputModule>()
    .Field("soundGroup", &BounceOnTap::soundGroup);

// If the size at rest changes later, SetDefaultScale has to be told, or the next wobble brings the
// old size back.
void BounceOnTap::Created() { mDefaultScale = transform()->localScale(); }

bool BounceOnTap::PressBegin(const Press&)
{
    TriggerBounce(true);
    return false;
}

void BounceOnTap::TriggerBounce(bool byUserInteraction, float duration, float maxScale)
{
    StopBounce();
    mBounceScale = maxScale;
    if (byUserInteraction)
    {
        CallSheep(*object());
        if (!soundGroup.empty())
            Sound::Play(soundGroup, { .position = transform()->position() });
    }
    if (!mTweenComponent)
        mTweenComponent = object()->GetOrAdd<TweenComponent>();
    // The component is kept in mTweenComponent for the next wobble, so it has to outlast this one.
    mTweenComponent->destroyOnFinish = false;
    mTweenComponent->RunInternally({ std::make_shared<TweenValueCustom>([this](float progress) { UpdateScale(progress); }, duration,
        Tween::TweenType::kTweenLinear) });
}

void BounceOnTap::StopBounce()
{
    if (mTweenComponent)
        mTweenComponent->Skip();
}

// Handed out again, it has its size at rest.
void BounceOnTap::OnDeactivated()
{
    if (mIsBouncing)
        UpdateScale(1);
}

// It grows in height and depth; its width stays.
void BounceOnTap::UpdateScale(float progress)
{
    mIsBouncing = progress < 1;
    // The wave rises from 0 to 1 and falls back. With mBounceScale 1.1 the factor is 1.05 at
    // progress 0.25, 1.1 at 0.5 and 1 again at the end.
    const float wave = (1 - std::cos(2 * Maths::kPi * progress)) / 2;
    const float factor = 1 + (mBounceScale - 1) * wave;
    transform()->setLocalScale({ mDefaultScale.x, factor * mDefaultScale.y, factor * mDefaultScale.z });
}

void BounceOnTap::CallSheep(const SceneObject& object)
{
    auto* item = object.Get<Item>();
    if (!item)
        return;
    const Vector3 place = object.transform()->position();
    PlanController* nearest = nullptr;
    Vector3 target;
    float nearestDistance = 0;
    for (const Collider* collider : Physics::Sphere(place, 2))
    {
        auto* sheep = collider->Get<PlanController>();
        if (!sheep || !sheep->IsAvailable())
            continue;
        const float distance = (sheep->GetPosition() - place).sqrMagnitude();
        if (nearest && distance >= nearestDistance)
            continue;
        // Only a sheep that gets a target replaces the nearest so far, so a closer one that can't
        // get there doesn't block the others.
        if (Vector3 position; item->GetTargetPosition(sheep, position))
        {
            nearest = sheep;
            target = position;
            nearestDistance = distance;
        }
    }
    if (nearest)
        nearest->InterruptPlan(TargetedItem<Item>(item, target));
}
