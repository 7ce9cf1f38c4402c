/*
 * Switches the poison effect of a sheep on and off. The state is read on activation and again at
 * each change of animation, through a callback that lives from OnActivated to OnDeactivated.
 */
#include "Scripts/Sheep/Needs/PoisonHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Animation/AnimationData.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"

const ComponentClass<PoisonHandler> PoisonHandler::registered = ComponentClass<PoisonHandler>("PoisonHandler");

void PoisonHandler::OnCreated()
{
    mFlockSheep = Get<FlockSheep>();
    // The effect may be switched off at this point, so inactive children are searched too.
    if (const auto* effect = object()->InChildren<SheepPartPoisonFX>(Inactive::Include))
        mPoisonEffect = effect->object();
    else
        LogWarning("Couldn't find poison fx in sheep: " + object()->name());
}

void PoisonHandler::OnActivated()
{
    ShowEffect(mFlockSheep && mFlockSheep->poison.isPoisoned());
    Listen(true);
}

void PoisonHandler::OnDeactivated()
{
    ShowEffect(false);
    Listen(false);
}

void PoisonHandler::SetFlockSheep(FlockSheep* sheep)
{
    // Must come before the new sheep is set, as Listen takes the callback off the sheep that
    // mFlockSheep names.
    OnDeactivated();
    mFlockSheep = sheep;
    if (sheep)
        OnActivated();
}

void PoisonHandler::Listen(bool listen)
{
    auto* animations = mFlockSheep ? mFlockSheep->Get<BaseAnimationController>() : nullptr;
    if (!animations)
        return;
    // Removed first in either case, so activating twice doesn't register it twice.
    animations->animationChangedCallback.Remove(this, &PoisonHandler::OnAnimationChanged);
    if (listen)
        animations->animationChangedCallback.Add(this, &PoisonHandler::OnAnimationChanged);
}

void PoisonHandler::OnAnimationChanged(const AnimationData*, const AnimationData& next)
{
    ShowEffect(mFlockSheep && mFlockSheep->poison.isPoisoned() && next.showPoisonEffect());
}

void PoisonHandler::ShowEffect(bool show)
{
    if (mPoisonEffect)
        mPoisonEffect->setActive(show);
}
