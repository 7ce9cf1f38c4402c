// SceneList.h
// The objects without a parent, in their order, and the scene each belongs to.
#pragma once

#include <string>
#include <vector>

class SceneObject;

class SceneList
{
public:
    static void Add(SceneObject* object);               // to the active scene
    static void Remove(SceneObject* object);
    static const std::vector<SceneObject*>& Roots();

    static void PutInFinishedLoads();                   // the frame calls this
    static void DestroyAll();
};
