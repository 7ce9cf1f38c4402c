/*
 * Ties the parts and values of a rig to the objects below one root, and writes poses into them.
 * FindParts() looks up what isn't found yet and notes how it stands at rest, the first time only,
 * since later it may already show an animated pose. The resting values go into mRestingPose, from
 * which the player starts its poses. Write() then sets the targets that were found, counting
 * places, turns and sizes from the noted rest.
 */
#include "Engine/Animation/RigBinding.h"

#include "Engine/Core/ClassData.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Maths/Maths.h"

#include <algorithm>
#include <utility>
#include <cstring>

using Kind = Rig::Value::Kind;

RigBinding::RigBinding(std::shared_ptr<const Rig> rig, SceneObject& root, RestingParts& rest) : mRig(std::move(rig)), mRoot(root), mRest(rest)
{
    // What is already known about the rest stays in place when a new binding is made, so an
    // animated pose isn't taken for it.
    mRest.parts.resize(mRig->parts().size());
    mRest.values.resize(mRig->values().size());
    mParts.resize(mRig->parts().size());
    mValues.resize(mRig->values().size());
    mRestingPose = mRig->restingPose();
    // Last, as it needs the lists at full size and fills in mRestingPose.
    FindParts();
}

SceneObject* RigBinding::Find(const std::string& path) const
{
    if (path.empty())
        return &mRoot;
    // A path from the root goes first. Only a bare name is then looked for at any depth; with a
    // "/" the path has to fit exactly.
    SceneObject* found = mRoot.Find(path);
    return found || path.find('/') != path.npos ? found : mRoot.FindNamed(path);
}

void RigBinding::FindParts()
{
    for (size_t i = 0; i < mParts.size(); ++i)
    {
        if (mParts[i])
            continue;
        SceneObject* part = Find(mRig->parts()[i].path);
        if (!part)
            continue;
        mParts[i] = part->transform();
        // exchange() marks the part as known and tells whether it was before, so its pose is read
        // just once.
        if (!std::exchange(mRest.parts[i].known, true))
            mRest.parts[i] = { true, part->transform()->localPosition(), part->transform()->localRotation(), part->transform()->localScale() };
    }
    // After the parts, because a value is looked for on the part it belongs to.
    for (size_t i = 0; i < mValues.size(); ++i)
        if (!mValues[i].owner)
            FindValue(i);
}

void RigBinding::FindValue(size_t index)
{
    const Rig::Value& value = mRig->values()[index];
    Target& target = mValues[index];
    RestingParts::Value& rest = mRest.values[index];
    const Transform* part = mParts[static_cast<size_t>(value.part)];
    if (!part)
        return;
    // Whether an object is active belongs to the object itself, so there is no field to point at.
    if (value.kind == Kind::kActive)
        target.owner = part->object();
    for (Component* component : part->object()->components())
        if (value.field && !target.owner && component->classInfo().Is(value.component))
            target = { component, value.field->In(component) };
    if (!target.owner)
        return;

    // Has to happen before the first Write() to this field, which would overwrite the value to go
    // back to.
    if (!std::exchange(rest.known, true))
        switch (value.kind)
        {
        case Kind::kNumbers: std::copy_n(static_cast<const float*>(target.field) + value.offset, value.count, rest.numbers); break;
        case Kind::kWhole: rest.numbers[0] = static_cast<float>(*static_cast<const int*>(target.field)); break;
        case Kind::kFlag: rest.numbers[0] = *static_cast<const bool*>(target.field); break;
        case Kind::kSprite: rest.thing = static_cast<const Ref<Sprite>*>(target.field)->get(); break;
        case Kind::kActive: rest.numbers[0] = part->object()->active(); break;
        }
    // Also when the rest was known before, as each binding starts with a fresh copy of the rig's
    // resting pose.
    std::copy_n(rest.numbers, value.count, mRestingPose.begin() + value.first);
}

// The pose has to be laid out by the same rig. Targets that weren't found are passed over.
void RigBinding::Write(const Rig::Pose& pose)
{
    for (size_t i = 0; i < mParts.size(); ++i)
        if (Transform* part = mParts[i])
            WritePart(mRig->parts()[i], mRest.parts[i], *part, pose.data() + mRig->parts()[i].first);
    for (size_t i = 0; i < mValues.size(); ++i)
        if (mValues[i].owner)
            WriteValue(i, pose.data() + mRig->values()[i].first);
}

namespace
{
// Exactly: parts are layered by the smallest steps. What stands as it should isn't touched, so that
// nobody computes its place anew.
template <class T> bool IsSame(const T& a, const T& b) { return std::memcmp(&a, &b, sizeof(T)) == 0; }

// Turns about z alone skip the Euler conversion: 90 degrees give a half angle of 45, so z and w
// are both about 0.707.
Quaternion Turn(const float* angles)
{
    if (angles[0] != 0 || angles[1] != 0)
        return Quaternion::Euler(angles[0], angles[1], angles[2]);
    const float half = angles[2] * Maths::kDegreesToRadians / 2;
    return { 0, 0, std::sin(half), std::cos(half) };
}
}

// Touches only the kinds of movement the rig has for this part; the others stay free for game
// code.
void RigBinding::WritePart(const Rig::Part& part, const RestingParts::Part& rest, Transform& transform, const float* numbers) const
{
    if (part.moves)
    {
        const float* by = numbers + Rig::kPosition;
        const Vector3 position(rest.position.x + by[0], rest.position.y + by[1], rest.position.z + by[2]);
        if (!IsSame(position, transform.localPosition()))
            transform.setLocalPosition(position);
    }
    if (part.turns)
    {
        const float* by = numbers + Rig::kRotation;
        const bool turned = by[0] != 0 || by[1] != 0 || by[2] != 0;
        // Without a turn the resting rotation is used as it is: even a tiny rounding error would
        // fail the exact comparison below.
        const Quaternion rotation = turned ? rest.rotation * Turn(by) : rest.rotation;
        if (!IsSame(rotation, transform.localRotation()))
            transform.setLocalRotation(rotation);
    }
    if (part.sizes)
    {
        const float* by = numbers + Rig::kScale;
        // Sizes multiply where places add: a resting size of 2 with 1.5 gives 3, and 1 leaves it
        // unchanged.
        const Vector3 scale(rest.scale.x * by[0], rest.scale.y * by[1], rest.scale.z * by[2]);
        if (!IsSame(scale, transform.localScale()))
            transform.setLocalScale(scale);
    }
}

void RigBinding::WriteValue(size_t index, const float* numbers)
{
    const Rig::Value& value = mRig->values()[index];
    const Target& target = mValues[index];
    switch (value.kind)
    {
    case Kind::kNumbers: std::copy_n(numbers, value.count, static_cast<float*>(target.field) + value.offset); break;
    // Rounds to the nearest, so a blend at 2.6 gives 3 where a plain cast would give 2.
    case Kind::kWhole: *static_cast<int*>(target.field) = static_cast<int>(std::lround(numbers[0])); break;
    case Kind::kFlag: *static_cast<bool*>(target.field) = numbers[0] >= 0.5f; break;
    // The owner is the object here and not a component, as FindValue() has set it.
    case Kind::kActive: static_cast<SceneObject*>(target.owner.get())->setActive(numbers[0] >= 0.5f); break;
    case Kind::kSprite:
        // Sprites are counted from 1, as 0 stands for the one seen at rest: 3 is things()[2].
        const auto thing = static_cast<size_t>(numbers[0]);
        *static_cast<Ref<Sprite>*>(target.field) = As<Sprite>(thing == 0 ? mRest.values[index].thing.get() : mRig->things()[thing - 1].get());
        break;
    }
}
