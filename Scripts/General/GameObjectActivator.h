// GameObjectActivator.h
// Switches a whole tree of objects on or off for a moment and puts every one of them back afterwards.
#pragma once

#include "Engine/Core/Ref.h"

#include <vector>

class SceneObject;

class GameObjectActivator
{
public:
    explicit GameObjectActivator(SceneObject* root);

    void SetState(bool active);
    void RevertState();

private:
    struct ActivationHelper
    {
        Ref<SceneObject> gameObject;
        bool isActive;                          // its own switch, whatever its parents say
    };
    void SetObjectState(SceneObject& gameObject, bool active);

    Ref<SceneObject> mRoot;
    std::vector<ActivationHelper> mObjects;     // parents before children
};
