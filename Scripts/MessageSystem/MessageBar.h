// MessageBar.h
// What messages with a bar across the screen are built of.
#pragma once

#include "Engine/Maths/Vector.h"

#include <functional>
#include <string>

class Material;
class SceneObject;
class TextBox;

namespace MessageBar
{
float Width();                                                  // the screen's
// The bar and, below it, what the message puts there. Its origin is its middle.
SceneObject* Create(SceneObject& root, float height);
TextBox* CreateTitle(SceneObject& bar, Material* material, const std::string& text);        // its parent is moved
// Its size, its layer and its place on the screen: 0 at the bottom, 1 below the banner.
void Place(SceneObject& message, SceneObject& root, float height);
void AddTap(SceneObject& root, Vector3 size, Vector3 center, std::function<void()> tapped);
}
