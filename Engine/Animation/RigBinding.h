// RigBinding.h
// The living parts that a rig moves, and how they stood before it did.
#pragma once

#include "Engine/Animation/Rig.h"
#include "Engine/Core/Transform.h"

class SceneObject;

// Copied with the animated object: a copy made in the middle of a jump knows how to stand, too.
struct RestingParts
{
    struct Part
    {
        bool known = false;
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
    };
    struct Value
    {
        bool known = false;
        float numbers[4] = {};
        Ref<EngineObject> thing;
    };
    std::vector<Part> parts;
    std::vector<Value> values;
};

class RigBinding
{
public:
    RigBinding(std::shared_ptr<const Rig> rig, SceneObject& root, RestingParts& rest);

    // Looks for parts that weren't there yet; whatever is new rests as it stands now.
    void FindParts();
    const Rig::Pose& restingPose() const { return mRestingPose; }
    void Write(const Rig::Pose& pose);

private:
    SceneObject* Find(const std::string& path) const;
    void FindValue(size_t index);
    void WritePart(const Rig::Part& part, const RestingParts::Part& rest, Transform& transform, const float* numbers) const;
    void WriteValue(size_t index, const float* numbers);

    struct Target
    {
        Ref<EngineObject> owner;
        void* field = nullptr;                  // in it
    };
    std::shared_ptr<const Rig> mRig;
    SceneObject& mRoot;
    RestingParts& mRest;
    std::vector<Ref<Transform>> mParts;
    std::vector<Target> mValues;
    Rig::Pose mRestingPose;
};
