/*
 * Describes one object in contact with a sheep by its touching colliders. Adding or removing one
 * recomputes center and size, while UpdateCollision, called once a frame, moves the state from
 * kBegin through kUpdate to kEnd.
 */
#include "Scripts/Sheep/CollisionInformation.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/Collider.h"

#include <algorithm>

static const EnumNames<CollisionInformation::CollisionState> names(CollisionInformation::CollisionStateMembers);

CollisionInformation::CollisionInformation(Collider& first)
    : gameObject(first.object()), objectID(first.object()->id()), mTimeCreated(Time::Frame())
{
    AddCollision(first);
}

void CollisionInformation::AddCollision(Collider& other)
{
    // A collider listed twice would weigh double in center and in the number of intersections.
    if (std::find(collider.begin(), collider.end(), &other) != collider.end())
        return;
    collider.emplace_back(&other);
    UpdateSizeAndCenter();
}

void CollisionInformation::RemoveCollision(Collider& other)
{
    if (std::erase(collider, &other) > 0)
        UpdateSizeAndCenter();
}

void CollisionInformation::UpdateSizeAndCenter()
{
    // Colliders that no longer exist go first, because the loop below uses each one that is left.
    std::erase_if(collider, [](const Ref<Collider>& one) { return !one; });
    center = {};
    size = {};
    if (collider.empty())
        return;
    Bounds all = collider.front()->bounds();
    for (const Ref<Collider>& one : collider)
    {
        const Bounds bounds = one->bounds();
        // Middles at x 0, 0 and 6 average to 2, so center needn't be the middle of the box that
        // size measures.
        center += bounds.center / static_cast<float>(collider.size());
        all.Encapsulate(bounds);
    }
    size = all.size();
}

void CollisionInformation::UpdateCollision()
{
    // Only kUpdate can lead to kEnd. A contact that begins and ends in frame 10 turns to kUpdate
    // in frame 11 and to kEnd in frame 12.
    if (collisionState == CollisionState::kBegin && Time::Frame() > mTimeCreated)
        collisionState = CollisionState::kUpdate;
    else if (collisionState == CollisionState::kUpdate && (!gameObject || !gameObject->active() || collider.empty()))
        collisionState = CollisionState::kEnd;
}

std::string CollisionInformation::ToString() const
{
    if (!gameObject)
        return "CollisionInformation: GameObject is null!";
    return Format("CollisionInformation: {0} => {1} [{2} Intersection(s)].", gameObject->name(), NameOf(collisionState), GetNumberOfIntersections());
}
