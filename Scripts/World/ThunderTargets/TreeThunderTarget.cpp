#include "Scripts/World/ThunderTargets/TreeThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Interact/InputHandlers/InputModules/Dragable.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/Tween/TweenValueCustom.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"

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
}

void TreeThunderTarget::HitByThunder(int)
{
    static constexpr float kDuration = 0.75f;
    if (!mIsActive)
        return;
    object()->Add<TweenComponent>()->RunInternally(
        { std::make_shared<TweenValueCustom>([this](float part) { Blacken(part); }, kDuration, Tween::TweenType::kTweenQuartic) });
}

void TreeThunderTarget::Blacken(float part)
{
    if (!colorizableObject)
        return;
    const float light = 1 - part;
    colorizableObject->SetShadow(object(), Color(light, light, light), 1);
    colorizableObject->UpdateColor(true);
}
