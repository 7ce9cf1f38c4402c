/*
 * SetState walks the tree from the root, notes each object's own switch and then sets it;
 * RevertState plays the notes back and empties the list. The two must alternate: a second SetState
 * before the revert only warns, since it would record the switched state as the original one.
 */
#include "Scripts/General/GameObjectActivator.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"

GameObjectActivator::GameObjectActivator(SceneObject* root) : mRoot(root) {}

void GameObjectActivator::SetState(bool active)
{
    if (!mRoot)
        return LogWarning("Can't set state: root object is null.");
    if (!mObjects.empty())
        return LogWarning("Can't set state: there is a currently saved state. Please use the \"RevertState()\" function before setting another state.");
    SetObjectState(*mRoot, active);
}

void GameObjectActivator::SetObjectState(SceneObject& gameObject, bool active)
{
    // The switch must be noted before the next line overwrites it.
    mObjects.push_back({ &gameObject, gameObject.active() });
    gameObject.setActive(active);
    for (int i = 0; i < gameObject.childCount(); ++i)
        SetObjectState(*gameObject.Child(i), active);
}

void GameObjectActivator::RevertState()
{
    if (mObjects.empty())
        return LogWarning("Can't revert state: no state has been set. Please use the \"SetState()\" function to set a state.");
    while (!mObjects.empty())
    {
        // A copy, because pop_back ends the element. Taking from the back restores children before
        // their parents.
        const ActivationHelper last = mObjects.back();
        mObjects.pop_back();
        if (last.gameObject)
            last.gameObject->setActive(last.isActive);
    }
}
