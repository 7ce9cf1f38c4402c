/*
 * Registers the link and its target field, which lets a template fill it in.
 */
#include "Scripts/World/ThunderTargets/ThunderTargetCollider.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ThunderTargetCollider> ThunderTargetCollider::registered =
    ComponentClass<ThunderTargetCollider>("ThunderTargetCollider").Field("target", &ThunderTargetCollider::target);
