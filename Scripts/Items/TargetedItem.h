// TargetedItem.h
// An item that was found, and where to stand to use it.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Vector.h"

#include <concepts>

// Holds the object through a Ref, together with a position that counts only while
// hasTargetPosition is true. The constructor with a position sets that flag only for an object
// that isn't null; the one without leaves it false.
template <class T> class TargetedItem
{
public:
    TargetedItem() = default;
    explicit TargetedItem(T* object) : targetObject(object) {}
    TargetedItem(T* object, Vector3 position) : targetObject(object), targetPosition(position), hasTargetPosition(object != nullptr) {}
    template <class U>
        requires(std::convertible_to<U*, T*> && !std::same_as<U, T>)
    TargetedItem(const TargetedItem<U>& other)
        : targetObject(other.targetObject), targetPosition(other.targetPosition), hasTargetPosition(other.hasTargetPosition)
    {
    }

    Ref<T> targetObject;
    Vector3 targetPosition;
    bool hasTargetPosition = false;
};
