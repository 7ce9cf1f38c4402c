/*
 * Steps a lamp through its variations and keeps its light in line with them. mIndex is the state
 * that is shared and saved: taps, loading, activation and the decay event set it first and then
 * call ShowLight, which reads it.
 */
#include "Scripts/Items/InteractivePropLight.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/World/ColorZones/LightZone.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LightMeshGenerator.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

const ComponentClass<InteractivePropLight> InteractivePropLight::registered = ComponentClass<InteractivePropLight>("InteractivePropLight")
    .Base<InteractivePropBase>()
    .Interface<ISavegameSerializeable>()
    .Saved("variationIndex", &InteractivePropLight::variationIndex, &InteractivePropLight::setVariationIndex);

// A repaired one shines.
void InteractivePropLight::OnCreated()
{
    InteractivePropBase::OnCreated();
    if (auto* wear = Get<DecayHandler>())
        wear->ObjectDecayed.Add(this, [this] {
            // Back to the first variation at once, as after OnActivated.
            mIndex = 0;
            ShowLight(0);
        });
}

void InteractivePropLight::OnActivated()
{
    InteractivePropBase::OnActivated();
    mIndex = 0;
    ShowLight(0);
}

void InteractivePropLight::OnTapped()
{
    static constexpr float kFade = 0.15f;
    if (variations.empty() || !IsResting())
        return;
    // With 3 variations it goes 0, 1, 2 and back to 0; with one it stays at 0 and plays that
    // again.
    mIndex = (mIndex + 1) % static_cast<int>(variations.size());
    Play(variations[static_cast<size_t>(mIndex)]);
    ShowLight(kFade);
}

// The trigger waits until the animator can use it.
void InteractivePropLight::setVariationIndex(int index)
{
    // An index that is already shown needs no trigger, and one outside the list, perhaps saved
    // with more variations, leaves the lamp as it is.
    if (index == mIndex || index < 0 || index >= static_cast<int>(variations.size()))
        return;
    mIndex = index;
    if (Animator* body = animator())
        body->SetTrigger(variations[static_cast<size_t>(index)].trigger);
    ShowLight(0);
}

void InteractivePropLight::ShowLight(float duration) const
{
    const bool isOn = !variations.empty() && variations[static_cast<size_t>(mIndex)].active;
    if (auto* shadow = Get<ShadowMeshGenerator>())
        shadow->SetEnabled(!isOn);
    // Only the light mesh gets the fade time; the shadow, shown while the lamp is off, and the
    // zone are switched without one.
    if (auto* pool = InChildren<LightMeshGenerator>())
        pool->SetEnabled(isOn, duration);
    if (auto* zone = InChildren<LightZone>())
        zone->SetEnabled(isOn);
}
