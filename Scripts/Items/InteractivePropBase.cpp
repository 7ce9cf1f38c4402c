/*
 * Gives props their common handling of taps, animator and sound. OnCreated registers the prop with
 * its ActivateOnTap; a successful tap then arrives in OnTapSuccess and goes on to OnTapped, where
 * the derived class picks a variation and hands it to Play. The animator is looked up at each use
 * and may be missing, so a sound can play without a movement.
 */
#include "Scripts/Items/InteractivePropBase.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"

using TapVariation = InteractivePropBase::TapVariation;
static const RecordClass<TapVariation> record = RecordClass<TapVariation>("TapVariation")
    .Field("trigger", &TapVariation::trigger)
    .Field("soundGroup", &TapVariation::soundGroup)
    .Field("soundDelay", &TapVariation::soundDelay)
    .Field("active", &TapVariation::active);

const ComponentClass<InteractivePropBase> InteractivePropBase::registered = ComponentClass<InteractivePropBase>("InteractivePropBase")
    .Interface<IActivatableOnTap>()
    .Interface<IPoolable>()
    .Field("variations", &InteractivePropBase::variations)
    .Field("randomValueName", &InteractivePropBase::randomValueName)
    .Field("defaultAnimatorState", &InteractivePropBase::mDefaultAnimatorState);

// Its own, not that of the hammer which repairs it.
Animator* InteractivePropBase::animator() const
{
    // Inactive ones are included so that a switched-off animator of its own is found and gives
    // null, instead of the search going on to another one.
    auto* own = InChildren<Animator>(Inactive::Include);
    return own && own->isActiveAndEnabled() ? own : nullptr;
}

bool InteractivePropBase::IsResting() const
{
    const Animator* body = animator();
    // A transition doesn't count as rest, even if the state it leaves has the tag.
    return body && !body->InTransition() && body->Current().tag == "Default";
}

void InteractivePropBase::Play(const TapVariation& variation) const
{
    if (Animator* body = animator())
        body->SetTrigger(variation.trigger);
    if (!variation.soundGroup.empty())
        Sound::Play(variation.soundGroup, { .delay = variation.soundDelay, .position = transform()->position() });
}

bool InteractivePropBase::OnTapSuccess(Vector2, bool, ActivatedByInputMethod)
{
    OnTapped();
    return false;
}

void InteractivePropBase::OnCreated()
{
    if (auto* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
}

void InteractivePropBase::OnActivated()
{
    if (!randomValueName.empty())
        StartRoutine(DrawRandomValues());
    if (Animator* body = animator(); body && !mDefaultAnimatorState.empty())
        body->Play(mDefaultAnimatorState);
}

Routine InteractivePropBase::DrawRandomValues()
{
    for (;;)
    {
        // Looked up in each round, every 2 seconds, since the animator may be switched on or off
        // in between.
        if (Animator* body = animator())
            body->SetFloat(randomValueName, Random::Value());
        co_await Seconds(2);
    }
}
