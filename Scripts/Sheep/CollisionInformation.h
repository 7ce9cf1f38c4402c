// CollisionInformation.h
// Something that touches a sheep: the box around all of its colliders that do.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Core/Ref.h"
#include "Engine/Maths/Vector.h"

#include <string>
#include <vector>

class Collider;
class SceneObject;

class CollisionInformation
{
public:
    NAMED_ENUM(CollisionState,
        kBegin = 0,                                     // came in this frame
        kUpdate = 1,
        kEnd = 2,                                       // gone; listeners never see it
    );

    explicit CollisionInformation(Collider& first);

    void AddCollision(Collider& other);
    void RemoveCollision(Collider& other);
    void UpdateSizeAndCenter();
    void UpdateCollision();                             // a frame older
    int GetNumberOfIntersections() const { return static_cast<int>(collider.size()); }
    std::string ToString() const;
    friend bool operator==(const CollisionInformation& a, const CollisionInformation& b) { return b.gameObject && a.objectID == b.objectID; }

    CollisionState collisionState = CollisionState::kBegin;
    Ref<SceneObject> gameObject;
    int objectID = 0;
    Vector3 center;                                     // in the world: the middle of its colliders' middles
    Vector3 size;
    std::vector<Ref<Collider>> collider;

private:
    int mTimeCreated = 0;                               // the frame
};
