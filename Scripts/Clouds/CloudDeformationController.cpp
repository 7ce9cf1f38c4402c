#include "Scripts/Clouds/CloudDeformationController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"

namespace Cloud
{
const ComponentClass<CloudDeformationController> CloudDeformationController::registered =
    ComponentClass<CloudDeformationController>("Cloud.CloudDeformationController").Field("picture", &CloudDeformationController::picture);

Sprite* CloudDeformationController::sprite() const { return picture ? picture->sprite() : nullptr; }

void CloudDeformationController::setSprite(Sprite* sprite)
{
    if (picture)
        picture->setSprite(sprite);
}
}
