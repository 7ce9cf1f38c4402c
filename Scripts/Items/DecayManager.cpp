/*
 * Makes a progress bar for a prop's wear from the material and sprites set in the scene. Each call
 * creates a new bar and hands the pointer to the caller; nothing about it is kept here, so the
 * method can be const.
 */
#include "Scripts/Items/DecayManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"

const ComponentClass<DecayManager> DecayManager::registered = ComponentClass<DecayManager>("DecayManager")
    .Field("decayBarMaterial", &DecayManager::decayBarMaterial)
    .Field("decayBarFrontA", &DecayManager::decayBarFrontA)
    .Field("decayBarFrontB", &DecayManager::decayBarFrontB)
    .Field("decayBarBack", &DecayManager::decayBarBack);

ProgressBar* DecayManager::CreateDecayBar(float decayValue) const
{
    return ProgressBar::Create({}, { 0.48f, 0.075f, 0 }, decayBarBack, decayBarFrontA, decayBarFrontB, 0, 1, decayValue, decayBarMaterial, false, false,
        { 0, 0.0045f, 0 });
}
