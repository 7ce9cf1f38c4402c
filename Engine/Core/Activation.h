// Activation.h
// Switches components on and off and runs the hooks that belong to it. SceneObject and Component
// are its callers.
#pragma once

#include <vector>

class Component;
class SceneObject;

class Activation
{
public:
    // A component joined a finished object.
    static void Added(Component* component);
    // Objects were built whole, or moved in the tree, or a switch changed: everything below them gets what it is due.
    // First every Created of all of them, then every Enabled.
    static void Refresh(const std::vector<SceneObject*>& roots);
    static void Refresh(SceneObject* root);
    static void EnabledChanged(Component* component);

    // For destruction: the hooks that take a component out of play.
    static void TakeOut(Component* component);

private:
    static void UpdateFlags(SceneObject* object, bool parentActive, bool parentParked, std::vector<Component*>& changed);
    static void SwitchEnginePart(Component* component);
    static void SwitchOff(Component* component);
    static void RunCreated(Component* component);
    static void RunEnabled(Component* component);
    static bool IsDue(const Component* component);
};
