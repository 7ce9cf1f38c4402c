/*
 * A strike knocks wood out of the tree and darkens it over a short tween. Dragging is tied in
 * through callbacks: its start calls SetInactive(), while its success, its cancelling and the
 * removal of the object call SetActive(). OnHitByThunder() wraps the base handling, and afterwards
 * checks whether the tree has decayed, which cuts the tween short and counts for the challenge.
 */
#include "Scripts/World/ThunderTargets/TreeThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Renderer.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/InputHandlers/InputModules/Dragable.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/Tween/TweenValueCustom.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"
#include "Scripts/World/ResourceSystem/ResourceSpawner.h"

class ChallengeDestroyTree;

const ComponentClass<TreeThunderTarget> TreeThunderTarget::registered = ComponentClass<TreeThunderTarget>("TreeThunderTarget")
    .Base<ThunderTarget>()
    .Field("colorizableObject", &TreeThunderTarget::colorizableObject);

void TreeThunderTarget::Start()
{
    auto* move = Get<Dragable>();
    if (!move)
        return;
    move->startedDraggingCallback.Add(this, &TreeThunderTarget::SetInactive);
    move->draggingSuccessfulCallback.Add(this, &TreeThunderTarget::SetActive);
    move->draggingCanceledCallback.Add(this, &TreeThunderTarget::SetActive);
    move->objectRemovedCallback.Add(this, &TreeThunderTarget::SetActive);       // it may come back from the pool
}

void TreeThunderTarget::OnHitByThunder(int identifier)
{
    // Comes first because it leads to HitByThunder(), which creates the tween that may be skipped
    // below. A decay brought about during this call is seen by the check as well.
    ThunderTarget::OnHitByThunder(identifier);
    const auto* wear = Get<DecayHandler>();
    if (!wear || !wear->isDecayed())
        return;
    if (mFlash)
        mFlash->Skip();
    ChallengeController::OnChallengeProgress<ChallengeDestroyTree>(transform()->position() + Checkmark::OFFSET_SHEEP);
}

void TreeThunderTarget::HitByThunder(int)
{
    static constexpr float kDuration = 0.75f;
    static constexpr float kUntilCollected = 5;
    // Only the wood and the darkening are left out; the base still passes the flash on and raises
    // its callback.
    if (!mIsActive)
        return;
    if (auto* wood = Get<ResourceSpawner>())
    {
        const auto* crown = InChildren<Renderer>();
        // With an extents.y of 2 the wood appears 2 units above the tree's position, without a
        // renderer right at it.
        wood->EmitItem(transform()->position() + Vector3::up() * (crown ? crown->bounds().extents.y : 0), kUntilCollected);
    }
    // Kept so that OnHitByThunder() can skip it.
    mFlash = object()->Add<TweenComponent>();
    mFlash->RunInternally(
        { std::make_shared<TweenValueCustom>([this](float part) { Blacken(part); }, kDuration, Tween::TweenType::kTweenQuartic) });
}

void TreeThunderTarget::Blacken(float part)
{
    if (!colorizableObject)
        return;
    // Part 0 gives white, 0.25 gives 0.75 in each channel, and 1 gives black.
    const float light = 1 - part;
    colorizableObject->SetShadow(object(), Color(light, light, light), 1);
    colorizableObject->UpdateColor(true);
}
