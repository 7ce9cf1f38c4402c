// BasicButton.h
// Makes the buttons of dialogs, menus and the screen's edge.
#pragma once

#include "Engine/Maths/Vector.h"

#include <functional>
#include <optional>
#include <string>

class Material;
class SceneObject;
class Sprite;

class BasicButton
{
public:
    using Callback = std::function<void()>;

    // With an icon and without a callback it is grey and does nothing. The margin makes it easier to hit than it is
    // large; the size counts only for a button without an icon.
    static SceneObject* CreateButton(const std::string& name, Sprite* icon, Callback callback, SceneObject* parent, float priority, bool shouldBounce,
        float margin, std::optional<Vector3> buttonSize = {});
    static SceneObject* CreateTextButton(const std::string& text, Material* textMaterial, Sprite* background, Material* backgroundMaterial,
        Vector2 size, Callback callback, SceneObject* parent, float priority, bool shouldBounce);
};
