// FlyTowardsRessourceDisplay.h
// Lets a resource fly to its counter, wherever that slides, and counts it there.
#pragma once

#include "Scripts/Items/Collectables/FlyTowardsScreenPosition.h"
#include "Scripts/World/ResourceSystem/Resource.h"

class FlyTowardsRessourceDisplay : public FlyTowardsScreenPosition
{
public:
    void Init(Resource resource);

protected:
    void UpdateTarget() override;
    void OnArrived() override;

private:
    static const ComponentClass<FlyTowardsRessourceDisplay> registered;
    Resource resourceType = Resource::Gem;
};
