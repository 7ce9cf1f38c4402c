/*
 * Tells the grid whenever a body is switched on or off, so that colliders below it look for theirs
 * again.
 */
#include "Engine/Physics/Body.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/ColliderGrid.h"

const ComponentClass<Body> Body::registered = ComponentClass<Body>("Body");

void Body::SwitchedOn() { ColliderGrid::BodyChanged(*object()); }
void Body::SwitchedOff() { ColliderGrid::BodyChanged(*object()); }
