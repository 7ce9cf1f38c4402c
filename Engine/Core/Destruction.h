// Destruction.h
// Ends engine things at fixed moments of a frame, so that a caller in the middle of a call never
// loses the object under its feet.
#pragma once

#include "Engine/Core/EngineObject.h"

#include <vector>

class Component;
class SceneObject;

class Destruction
{
public:
    static void Mark(EngineObject* thing);
    static bool IsMarked(const EngineObject* thing);
    static void Now(const std::vector<EngineObject*>& things);

    // Runs the last hooks of everything marked, and of what those hooks mark; then every Ref to it tests empty.
    static void Sweep();
    // Gives back the memory of what was swept.
    static void Free();
    // After the teardown: assets and templates that nobody ended.
    static void FreeLeftovers();
    static int AssetCount();                                // living ones, for leak tests

private:
    static std::vector<EngineObject*> Leftovers();
    static void RunLastHooks(EngineObject* thing);
    static void End(EngineObject* thing);
    static void EndComponent(Component* component);
    static void EndTree(SceneObject* object);
    static void Bury(EngineObject* thing);
};
