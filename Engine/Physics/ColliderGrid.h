// ColliderGrid.h
// All colliders that can be hit, by where they lie. It follows moves by itself: each search first brings in
// what has moved since the last one.
#pragma once

#include "Engine/Physics/Collider.h"

#include <vector>

class ColliderGrid
{
public:
    static void Add(Collider& collider);
    static void Remove(Collider& collider);
    static void Changed(Collider& collider);            // its shape

    // Whose boxes the ray or the box meets, in no order.
    static std::vector<Collider*> Along(const Ray& ray, float length, uint32_t mask);
    static std::vector<Collider*> Near(const Bounds& bounds, uint32_t mask);

    // For whoever follows, once a frame, what touches what: TakeMoved brings in what has changed since it was last asked,
    // the other two tell of that same moment. Partners are those near it of which one at least has a body; two that
    // have both moved are named once.
    struct Part
    {
        Collider* collider;
        SceneObject* body;                              // the object that it is a part of; none: it stands by itself
        Bounds bounds;
    };
    static const std::vector<Part>& TakeMoved();
    static bool HasMoved(const Collider& collider);
    static void Partners(const Part& moved, std::vector<Part>& found);
    static void BodyChanged(const SceneObject& object);

private:
    static void BringUpToDate();
    static void Place(Collider& collider);
    static void PlaceBelow(const SceneObject& object);
};
