/*
 * Stores position, rotation and scale relative to the parent, and works out the world matrix and
 * rotation only when they are asked for. The local setters end in Touch, which takes a new number
 * from the shared sLastStamp; LookUp compares such stamps up the ancestors to see whether the
 * cached world values still hold. World setters convert to local values first. Touch also lists
 * watched transforms in gMoved, where they stay until TakeMoved hands them over.
 */
#include "Engine/Core/Transform.h"

#include "Engine/Core/SceneObject.h"

#include <algorithm>
#include <utility>

static std::vector<Ref<Transform>> gMoved;

void Transform::Touch()
{
    mOwnStamp = ++sLastStamp;
    if (!mWatched || mListedAsMoved)
        return;
    mListedAsMoved = true;
    gMoved.push_back(this);
}

void Transform::Watch()
{
    // The ancestors are marked too, because a move of one of them carries this one along but
    // touches only the ancestor.
    for (Transform* transform = this; transform; transform = transform->parent())
        transform->mWatched = true;
}

std::vector<Ref<Transform>> Transform::TakeMoved()
{
    for (const Ref<Transform>& transform : gMoved)
        if (transform)
            transform->mListedAsMoved = false;
    return std::exchange(gMoved, {});
}

void Transform::setLocalPosition(Vector3 position)
{
    mPosition = position;
    Touch();
}

void Transform::setLocalRotation(Quaternion rotation)
{
    mRotation = rotation;
    Touch();
}

void Transform::setLocalScale(Vector3 scale)
{
    mScale = scale;
    Touch();
}

// Most parts of things are neither turned nor scaled: they only stand elsewhere.
static bool IsPlain(Quaternion rotation, Vector3 scale)
{
    // The comparison is exact, so the short path loses no precision; a w of -1, which is the same
    // rotation, merely takes the long way.
    return rotation.w == 1 && rotation.x == 0 && rotation.y == 0 && rotation.z == 0 && scale.x == 1 && scale.y == 1 && scale.z == 1;
}

// Multiplies by a pure translation, which changes only the last column. Under a parent at x = 10
// with scale 2, an offset of 3 gives 10 + 2 * 3 = 16.
static void MoveLocally(Matrix4& matrix, Vector3 offset)
{
    for (int row = 0; row < 3; ++row)
        matrix.m[row][3] += matrix.m[row][0] * offset.x + matrix.m[row][1] * offset.y + matrix.m[row][2] * offset.z;
}

// A transform is as new as the newest of it and its ancestors.
uint64_t Transform::LookUp() const
{
    mSeenStamp = sLastStamp;
    const Transform* above = parent();
    // With an own stamp of 5 and a parent's of 9 the result is 9, and values made for 5 are
    // rebuilt. The parent's Refresh also brings its matrix and rotation up to date, which are read
    // directly below.
    const uint64_t stamp = std::max(mOwnStamp, above ? above->Refresh() : 0);
    if (stamp == mWorldStamp)
        return stamp;
    mWorldStamp = stamp;
    if (IsPlain(mRotation, mScale))
    {
        mLocalToWorld = above ? above->mLocalToWorld : Matrix4();
        mWorldRotation = above ? above->mWorldRotation : mRotation;
        MoveLocally(mLocalToWorld, mPosition);
        return stamp;
    }
    const Matrix4 local = Matrix4::TRS(mPosition, mRotation, mScale);
    mLocalToWorld = above ? above->mLocalToWorld * local : local;
    mWorldRotation = above ? above->mWorldRotation * mRotation : mRotation;
    return stamp;
}

bool Transform::TakeChanged()
{
    const uint64_t now = Refresh();
    // mTakenStamp starts at 0 and the stamps at 1, so the first question is answered with true.
    return std::exchange(mTakenStamp, now) != now;
}

Matrix4 Transform::worldToLocal() const { return localToWorld().Inverse(); }

Vector3 Transform::position() const
{
    const Matrix4& matrix = localToWorld();
    return { static_cast<float>(matrix.m[0][3]), static_cast<float>(matrix.m[1][3]), static_cast<float>(matrix.m[2][3]) };
}

void Transform::setPosition(Vector3 position)
{
    const Transform* above = parent();
    setLocalPosition(above ? above->InversePoint(position) : position);
}

Quaternion Transform::rotation() const
{
    Refresh();
    return mWorldRotation;
}

void Transform::setRotation(Quaternion rotation)
{
    const Transform* above = parent();
    // The world rotation is the parent's times the local one, so the parent's inverse has to stand
    // on the left.
    setLocalRotation(above ? above->rotation().Inverse() * rotation : rotation);
}

Vector3 Transform::worldScale() const
{
    // What is left of the matrix when the world rotation is taken out: the scale stands on the diagonal, with its signs.
    const Matrix4& matrix = localToWorld();
    const Quaternion back = rotation().Inverse();
    const Vector3 x = back * matrix.Direction(Vector3::right());
    const Vector3 y = back * matrix.Direction(Vector3::up());
    const Vector3 z = back * matrix.Direction(Vector3::forward());
    // A turned child of an unevenly scaled parent is sheared; what then stands off the diagonal is
    // dropped.
    return { x.x, y.y, z.z };
}

Vector3 Transform::Point(Vector3 local) const { return localToWorld().Point(local); }
Vector3 Transform::Vector(Vector3 local) const { return localToWorld().Direction(local); }
Vector3 Transform::InversePoint(Vector3 world) const { return worldToLocal().Point(world); }

// Multiplied on the right it turns about the own axis; on the left it would be the parent's.
void Transform::Rotate(Vector3 axis, float degrees) { setLocalRotation(mRotation * Quaternion::AngleAxis(degrees, axis)); }

void Transform::SetParent(Transform* parent, Keep keep) { object()->SetParent(parent ? parent->object() : nullptr, keep); }
void Transform::SetParent(SceneObject* parent, Keep keep) { object()->SetParent(parent, keep); }
int Transform::childCount() const { return object()->childCount(); }
Transform* Transform::Child(int index) const { return object()->Child(index)->transform(); }
