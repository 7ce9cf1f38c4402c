// RigBuilder.h
// Turns what designers wrote into a rig. What doesn't fit is logged and left out.
#pragma once

#include "Engine/Animation/Rig.h"

#include <map>

// Lives for one Build, which appends to the rig; a second call would add every layer again.
class RigBuilder
{
public:
    // Both are kept by reference and must outlive the builder.
    RigBuilder(const AnimatorData& data, Rig& rig) : mData(data), mRig(rig) {}
    void Build();

private:
    void ReadLengths(const TextAsset& text);
    int FindClip(const std::string& name);              // made when there is none yet
    int FindPart(const std::string& path);
    int FindValue(Rig::Value value);                    // its place in the pose
    int AddToPose(int count);

    void AddMotion(const AnimatorData::Motion& motion, Rig::Clip& clip);
    void AddCurve(const AnimatorData::Curve& curve, int part, Rig::Clip& clip);
    // False when the property isn't position, rotation or scale.
    bool AddPartCurve(const AnimatorData::Curve& curve, int part, Rig::Clip& clip);
    void AddFieldCurve(const AnimatorData::Curve& curve, int part, Rig::Clip& clip);
    void AddTrack(const AnimatorData::Curve& curve, int number, int index, bool adds, float rest, Rig::Clip& clip);
    // The other AddTrack ends here too, so this is where earlier tracks are replaced.
    void AddTrack(Rig::Clip::Track track, Rig::Clip& clip);

    void AddLayer(const AnimatorData::Layer& data);
    void AddState(const AnimatorData::State& data, Rig::Layer& layer);
    void AddTransitions(const std::vector<AnimatorData::Transition>& data, Rig::Layer& layer, std::vector<Rig::Transition>& transitions);
    void FindOwned(Rig::Layer& layer) const;
    void Complain(const std::string& problem) const;

    const AnimatorData& mData;
    Rig& mRig;
    // In the order read, with repeats; the last one of a name counts.
    std::vector<std::pair<std::string, float>> mLengths;
    // From a name to its index in the rig's clips.
    std::map<std::string, int> mClips;
    // From a path to its index in the rig's parts, not to its place in the pose.
    std::map<std::string, int> mParts;
};
