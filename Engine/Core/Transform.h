// Transform.h
// Where a scene object is, relative to its parent and in the world.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Maths/Matrix4.h"

class Transform final : public Component
{
public:
    Vector3 localPosition() const { return mPosition; }
    void setLocalPosition(Vector3 position);
    Quaternion localRotation() const { return mRotation; }
    void setLocalRotation(Quaternion rotation);
    Vector3 localEulerAngles() const { return mRotation.eulerAngles(); }
    void setLocalEulerAngles(Vector3 angles) { setLocalRotation(Quaternion::Euler(angles)); }
    Vector3 localScale() const { return mScale; }                   // may be negative (mirrored) or 0
    void setLocalScale(Vector3 scale);

    Vector3 position() const;
    void setPosition(Vector3 position);
    Quaternion rotation() const;
    void setRotation(Quaternion rotation);
    Vector3 eulerAngles() const { return rotation().eulerAngles(); }
    void setEulerAngles(Vector3 angles) { setRotation(Quaternion::Euler(angles)); }
    Vector3 worldScale() const;                                     // with its signs

    Vector3 right() const { return rotation() * Vector3::right(); }
    Vector3 up() const { return rotation() * Vector3::up(); }
    Vector3 forward() const { return rotation() * Vector3::forward(); }

    const Matrix4& localToWorld() const
    {
        Refresh();
        return mLocalToWorld;
    }
    Matrix4 worldToLocal() const;
    Vector3 Point(Vector3 local) const;                             // local -> world
    Vector3 Direction(Vector3 local) const { return rotation() * local; }       // turned, not scaled
    Vector3 Vector(Vector3 local) const;                            // turned and scaled
    Vector3 InversePoint(Vector3 world) const;
    void Rotate(Vector3 axis, float degrees);                       // about an own axis
    void Translate(Vector3 offset) { setPosition(position() + offset); }        // in the world

    Transform* parent() const { return mParent; }
    void SetParent(Transform* parent, Keep keep = Keep::World);
    void SetParent(SceneObject* parent, Keep keep = Keep::World);
    int childCount() const;
    Transform* Child(int index) const;

    // Whether it, or an ancestor, has moved since this was last asked.
    bool TakeChanged();
    // Grows with every change of it or an ancestor: two equal numbers mean the same place.
    uint64_t stamp() const { return Refresh(); }

    // For who must know of every move without asking everybody: a watched transform is listed as soon as it, or
    // one above it, changes. The list holds the one that changed; what it carries along lies below it.
    void Watch();
    bool isWatched() const { return mWatched; }
    static std::vector<Ref<Transform>> TakeMoved();

private:
    friend class SceneObject;
    friend class Copier;
    void Touch();
    // Brings the world values up to date. Between two changes of anything at all it has nothing to look for.
    uint64_t Refresh() const { return mSeenStamp == sLastStamp ? mWorldStamp : LookUp(); }
    uint64_t LookUp() const;

    inline static uint64_t sLastStamp = 1;  // of the last change of any transform

    Vector3 mPosition;
    Quaternion mRotation;
    Vector3 mScale = Vector3::one();
    Transform* mParent = nullptr;           // as the objects hang together; kept here because everybody asks for it
    uint64_t mOwnStamp = 1;                 // of the last own change
    uint64_t mTakenStamp = 0;
    bool mWatched = false;                  // it or something below it
    bool mListedAsMoved = false;
    mutable uint64_t mSeenStamp = 0;        // the last change of all when it was last looked up
    mutable uint64_t mWorldStamp = 0;       // what the two below were made for
    mutable Matrix4 mLocalToWorld;
    mutable Quaternion mWorldRotation;
};
