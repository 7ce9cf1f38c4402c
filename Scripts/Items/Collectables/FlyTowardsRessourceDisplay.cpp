/*
 * Sends a resource to its counter in the interface and books it there. UpdateTarget turns the
 * counter's place into a screen point, first in Init and then during the flight, and the base
 * class flies towards that point. On arrival one unit is taken off the temporary count and added
 * to the purse.
 */
#include "Scripts/Items/Collectables/FlyTowardsRessourceDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

const ComponentClass<FlyTowardsRessourceDisplay> FlyTowardsRessourceDisplay::registered =
    ComponentClass<FlyTowardsRessourceDisplay>("FlyTowardsRessourceDisplay")
        .Base<FlyTowardsScreenPosition>()
        .SavedField("_resourceType", &FlyTowardsRessourceDisplay::resourceType);

void FlyTowardsRessourceDisplay::Init(Resource resource)
{
    resourceType = resource;
    // This must come before the base's Init, which works out its first target position from the
    // point it is given.
    UpdateTarget();
    FlyTowardsScreenPosition::Init(mTargetScreenPosition);
}

void FlyTowardsRessourceDisplay::UpdateTarget()
{
    const ResourceDisplay* display = GlobalGameObjects::ResourceDisplay();
    const Camera* camera = GlobalGameObjects::UICamera();
    // If the display or the camera is missing, the last known point stays the target.
    if (display && camera)
        mTargetScreenPosition = camera->WorldToScreen(display->GetResourceDisplayPosition(resourceType));
}

// First it stops counting as being on its way: otherwise the last one that fits would seem not to fit.
void FlyTowardsRessourceDisplay::OnArrived()
{
    // The base runs arriveCallback, so the callback comes before this unit is added to the purse.
    FlyTowardsScreenPosition::OnArrived();
    Sound::Play("ResourceArrives");
    if (ResourceManager* purse = GlobalGameObjects::ResourceManager())
    {
        purse->RemoveTemporary(resourceType, 1);
        purse->AddResource(resourceType, 1, true);
    }
}
