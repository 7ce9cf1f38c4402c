// CloudDeformationController.h
// Draws a cloud. Its picture is still flat and stiff.
#pragma once

#include "Engine/Core/Behaviour.h"

class Sprite;
class SpriteRenderer;

namespace Cloud
{
class CloudDeformationController : public Behaviour
{
public:
    Sprite* sprite() const;
    void setSprite(Sprite* sprite);

private:
    static const ComponentClass<CloudDeformationController> registered;

    Ref<SpriteRenderer> picture;
};
}
