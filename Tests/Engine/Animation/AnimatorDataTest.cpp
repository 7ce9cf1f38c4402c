#include "Engine/Animation/AnimatorData.h"
#include "Engine/Animation/Rig.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/FieldTypes.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Xml.h"
#include "Tests/Engine/Core/TestScene.h"

#include <algorithm>

class Complaints : public FieldReader
{
public:
    void Fail(const std::string& problem) override { problems.push_back(problem); }
    void Enter(const std::string&) override {}
    void Leave() override {}
    EngineObject* Resolve(const std::string&, const Wanted&) override { return lengths; }

    std::vector<std::string> problems;
    Ref<TextAsset> lengths;
};

class AnimatorDatas : public EngineTest
{
protected:
    void Read(const char* json) { FieldTypes::ReadRecord(data, typeid(AnimatorData), Data::Parse(json, "rig"), reader); }
    const Rig::Clip& ClipNamed(const std::string& name)
    {
        const std::vector<Rig::Clip>& clips = data->rig()->clips();
        return *std::find_if(clips.begin(), clips.end(), [&](const Rig::Clip& clip) { return clip.name == name; });
    }

    Complaints reader;
    AnimatorData* data = new AnimatorData;
};

TEST_F(AnimatorDatas, DescribeWholeFamiliesOfClips)
{
    reader.lengths = new TextAsset("<Clips><AnimationData/><body_walk Duration=\"2.0\"/><body_walk_slow Duration=\"4\"/><head_nod Duration=\"0.5\"/></Clips>");
    Read(R"({
        "lengths": ["resources:AnimationSystem/Sheep"],
        "clips": [
            { "name": "*walk*", "loop": true, "motions": [{ "move": "kSwing", "parts": ["leg_1", "leg_2"], "amount": 20, "period": 0.5, "shift": 0.5 }] },
            { "name": "*_slow", "curves": [{ "parts": ["body"], "property": "rotation", "keys": [[0, 0], [0.5, 10], [1, 0]] }] },
            { "name": "*", "curves": [{ "parts": ["body"], "property": "scale", "ease": "kStep", "keys": [[0, [1, 2]]] }] },
            { "name": "*_slow", "curves": [{ "parts": ["tail"], "property": "active", "keys": [[0, true]] }, { "parts": ["tail"], "property": "active", "keys": [[0, null], [0.5, false]] }] }
        ],
        "layers": [{ "name": "body", "clips": ["body_*"] }, { "name": "head", "clips": ["head_*"] }] })");
    EXPECT_TRUE(reader.problems.empty());

    const Rig& rig = *data->rig();
    EXPECT_EQ(rig.clips().size(), 3u);
    EXPECT_EQ(rig.layers()[0].states.size(), 2u);
    EXPECT_EQ(rig.layers()[1].states[0].name, "head_nod");
    const Rig::Clip& slow = ClipNamed("body_walk_slow");
    EXPECT_EQ(slow.length, 4);
    EXPECT_TRUE(slow.loop);
    EXPECT_EQ(slow.waves.size(), 2u);
    EXPECT_EQ(slow.waves[0].cycles, 8);

    Rig::Pose pose = rig.restingPose();
    rig.Apply(slow, 0.25f, pose);
    const auto body = std::find_if(rig.parts().begin(), rig.parts().end(), [](const Rig::Part& part) { return part.path == "body"; });
    EXPECT_FLOAT_EQ(pose[static_cast<size_t>(body->first + Rig::kRotation + 2)], 5);
    EXPECT_FLOAT_EQ(pose[static_cast<size_t>(body->first + Rig::kScale + 1)], 2);
    const auto tail = static_cast<size_t>(rig.values()[0].first);
    EXPECT_EQ(pose[tail], 1) << "null leaves what the other entry says";
    rig.Apply(slow, 0.75f, pose);
    EXPECT_EQ(pose[tail], 0);
}

TEST_F(AnimatorDatas, LeaveOutWhatDoesNotFit)
{
    Read(R"({ "clips": [
            { "name": "open", "curves": [
                { "parts": ["lid"], "property": "colour", "keys": [[0, 1]] },
                { "parts": ["lid"], "property": "Animator.rig", "keys": [[0, 1]] },
                { "parts": ["lid"], "property": "rotation", "keys": [[0]] } ] } ],
        "layers": [{ "name": "all", "start": "shut", "clips": ["open"], "states": [{ "name": "open", "transitions": [{ "to": "nowhere" }] }] }] })");
    EXPECT_EQ(reader.problems.size(), 1u);

    std::vector<std::string> lines;
    const EventToken token = Logging::OnLine().Add([&](const LogLine& line) { lines.push_back(line.text); });
    EXPECT_TRUE(data->rig()->clips()[0].tracks.empty());
    Logging::OnLine().Remove(token);
    EXPECT_EQ(lines.size(), 4u);
}

TEST_F(AnimatorDatas, OfSheepAndLambHaveAStateForEveryClip)
{
    std::vector<std::string> problems;
    const EventToken token = Logging::OnLine().Add([&](const LogLine& line) { problems.push_back(line.text); });
    const Operation pictures = Assets::RequestBundle(Assets::BundleFolder() + "Linux/spritesheets");
    const Operation rigs = Assets::RequestBundle(Assets::BundleFolder() + "Linux/data");
    while (!pictures.isDone() || !rigs.isDone())
        Steps(1);
    std::vector<int> states;
    for (const char* name : { "SheepRig", "LambRig" })
    {
        auto* rig = As<Bundle>(rigs.result())->Load<AnimatorData>(name);
        ASSERT_TRUE(rig) << name;
        for (const Rig::Layer& layer : rig->rig()->layers())
            for (const Rig::State& state : layer.states)
                states.push_back(state.hash);
    }
    Logging::OnLine().Remove(token);
    EXPECT_EQ(problems, std::vector<std::string>());

    XmlReader lengths(ToBytes(Assets::Resource<TextAsset>("AnimationSystem/SheepClips")->text()));
    lengths.ReadToFollowing("AnimationData");
    while (lengths.Read())
        if (lengths.node() == XmlReader::Node::kElement)
            EXPECT_TRUE(std::count(states.begin(), states.end(), Rig::Hash(lengths.name()))) << lengths.name();
}
