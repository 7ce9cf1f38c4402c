/*
 * Checks how a description of animations becomes a Rig of clips, layers and states, and what poses
 * its clips give. The first tests read small JSON texts into an AnimatorData; the later ones take
 * the two shipped rigs out of their bundles, stepping frames until these are loaded. Clips are
 * applied to a resting pose at times counted in clip lengths, and the numbers of the poses are
 * compared. Problems show up in two places: those of reading go to the fixture's reader, those of
 * building the rig to the log.
 */
#include "Engine/Animation/AnimatorData.h"
#include "Engine/Animation/Rig.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/FieldTypes.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Xml.h"
#include "Tests/Engine/Core/TestScene.h"

#include <algorithm>
#include <map>

// Stands in for the real reader: it gathers problems instead of reporting them, and answers each
// reference with the same text asset, so the path a test writes in its JSON needn't exist.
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
    // Loading goes on from frame to frame, so this steps until the operation is done. The result
    // is null if it isn't a Bundle.
    static Bundle* LoadBundle(const char* name)
    {
        const Operation bundle = Assets::RequestBundle(Assets::BundleFolder() + "Linux/" + name);
        while (!bundle.isDone())
            Steps(1);
        return As<Bundle>(bundle.result());
    }
    // Opens the spritesheets before the rig is taken from the data bundle. The shared pointer
    // keeps the rig for as long as the test needs it.
    static std::shared_ptr<const Rig> ShippedRig(const char* name)
    {
        LoadBundle("spritesheets");
        return LoadBundle("data")->Load<AnimatorData>(name)->rig();
    }
    // The name must be that of a clip in the rig, as the result of the search is used without a
    // check.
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
    // The lengths say which clips there are; the patterns in the JSON just add to those they
    // match. AnimationData opens the list and isn't a clip itself, which leaves three.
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
    // This clip is matched by all four entries, so it shows how they add up: loop and waves come
    // from the first, the curves from the others.
    const Rig::Clip& slow = ClipNamed("body_walk_slow");
    EXPECT_EQ(slow.length, 4);
    EXPECT_TRUE(slow.loop);
    // One wave for each of the two legs.
    EXPECT_EQ(slow.waves.size(), 2u);
    // Periods are in seconds: a clip of 4 seconds holds 8 swings of 0.5. The same entry would give
    // body_walk, with its 2 seconds, 4 of them.
    EXPECT_EQ(slow.waves[0].cycles, 8);

    Rig::Pose pose = rig.restingPose();
    // Times are parts of the length. 0.25 is halfway between the keys at 0 and 0.5, so the
    // rotation is halfway from 0 to 10.
    rig.Apply(slow, 0.25f, pose);
    const auto body = std::find_if(rig.parts().begin(), rig.parts().end(), [](const Rig::Part& part) { return part.path == "body"; });
    EXPECT_FLOAT_EQ(pose[static_cast<size_t>(body->first + Rig::kRotation + 2)], 5);
    // The second number of the scale, held from the one key at 0.
    EXPECT_FLOAT_EQ(pose[static_cast<size_t>(body->first + Rig::kScale + 1)], 2);
    // The tail's active flag is the first of the values that belong to no position, rotation or
    // scale; a pose stores it as 1 or 0.
    const auto tail = static_cast<size_t>(rig.values()[0].first);
    EXPECT_EQ(pose[tail], 1) << "null leaves what the other entry says";
    // Past 0.5 the later entry has a value of its own, false, and wins over the earlier true.
    rig.Apply(slow, 0.75f, pose);
    EXPECT_EQ(pose[tail], 0);
}

// What can't be used is dropped and named, but the clip and the rest of the rig remain. One
// problem is found while the JSON is read, four more while the rig is built.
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
    // The listener must be there before the first call of rig(), which is when the lines are
    // logged. It holds a reference to the local list, so it's removed before the test ends.
    const EventToken token = Logging::OnLine().Add([&](const LogLine& line) { lines.push_back(line.text); });
    EXPECT_TRUE(data->rig()->clips()[0].tracks.empty());
    Logging::OnLine().Remove(token);
    EXPECT_EQ(lines.size(), 4u);
}

// Those of the game.
class ShippedClips : public AnimatorDatas
{
};

// What a clip shows at that time, in lengths.
static Rig::Pose PoseOf(const Rig& rig, const Rig::Clip& clip, float time)
{
    // Starting from rest gives values that the clip doesn't animate the same number in each pose,
    // so they can't make two clips differ.
    Rig::Pose pose = rig.restingPose();
    rig.Apply(clip, time, pose);
    // Each key has a number of its own for its picture: the first with the same picture counts.
    for (const Rig::Value& value : rig.values())
        if (float& picture = pose[static_cast<size_t>(value.first)]; value.kind == Rig::Value::Kind::kSprite && picture > 0)
            picture = static_cast<float>(1 + std::find(rig.things().begin(), rig.things().end(), rig.things()[static_cast<size_t>(picture) - 1]) - rig.things().begin());
    // Pictures count from 1, and 0 is none. If things[3] and things[7] are the same picture, an 8
    // has become a 4 by now; otherwise clips that look alike would compare as different.
    return pose;
}

TEST_F(ShippedClips, OfSheepAndLambMoveAndDiffer)
{
    // Those that another one stands for: the menu's own names, and the first of a blend.
    const std::vector<std::string> twins = { "body_idle_default", "body_turn_01", "body_turn_02", "animation_seesaw_jump_01", "babyanimation_trampoline_01" };
    // Looks are taken at 0, 0.025 and so on up to 0.975. Two clips count as alike only if all 40
    // poses are equal to the last number.
    constexpr int kLooks = 40;
    for (const char* name : { "SheepRig", "LambRig" })
    {
        const std::shared_ptr<const Rig> rig = ShippedRig(name);
        // The key is the whole row of poses, the value the clip that had it first. Each rig gets a
        // new map, so a lamb may move like a sheep.
        std::map<std::vector<Rig::Pose>, std::string> seen;
        for (const Rig::Layer& layer : rig->layers())
            for (const Rig::State& state : layer.states)
            {
                const Rig::Clip& clip = rig->clips()[static_cast<size_t>(state.clips.front().second)];
                // States with more than one clip are blends, and their clips aren't looked at
                // here.
                if (state.clips.size() > 1 || std::count(twins.begin(), twins.end(), clip.name))
                    continue;
                std::vector<Rig::Pose> poses;
                for (int i = 0; i < kLooks; ++i)
                    poses.push_back(PoseOf(*rig, clip, static_cast<float>(i) / kLooks));
                EXPECT_TRUE(std::any_of(poses.begin(), poses.end(), [&](const Rig::Pose& pose) { return pose != poses.front(); })) << clip.name << " stands still: " << name << ".json has no motions or curves for it";
                // try_emplace keeps the earlier entry if the poses are known already, so the
                // message can name the clip that this one looks like.
                const auto [place, isNew] = seen.try_emplace(poses, clip.name);
                EXPECT_TRUE(isNew) << clip.name << " looks like " << place->second;
            }
    }
}

// There one face follows another, without a jerk.
TEST_F(ShippedClips, HoldTheHeadWhereItRestsAtEachQuarterOfARestingFace)
{
    const struct { const char* rig; std::vector<std::string> faces; } rigs[] = {
        { "SheepRig", { "head_normal_default", "head_happy_default", "head_angry_default", "head_need_default", "head_tired_default", "head_poisoned_default",
              "head_freezing_default", "head_love_default", "head_in_love_female", "head_in_love_male" } },
        { "LambRig", { "babyhead_normal_default", "babyhead_happy_default", "babyhead_angry_default", "babyhead_need_default", "babyhead_tired_default", "babyhead_poisoned" } },
    };
    for (const auto& [name, faces] : rigs)
    {
        const std::shared_ptr<const Rig> rig = ShippedRig(name);
        // The numbers of a part lie in a row from its first. The loop below ends ahead of the
        // scale, which isn't checked.
        const auto head = std::find_if(rig->parts().begin(), rig->parts().end(), [](const Rig::Part& part) { return part.path == "head_pivot"; });
        for (const Rig::Clip& clip : rig->clips())
            for (const float quarter : { 0.f, 0.25f, 0.5f, 0.75f })
                if (std::count(faces.begin(), faces.end(), clip.name))
                    for (int i = head->first; i < head->first + Rig::kScale; ++i)
                        EXPECT_NEAR(PoseOf(*rig, clip, quarter)[static_cast<size_t>(i)], 0, 0.001f) << clip.name << " at " << quarter;
    }
}

TEST_F(ShippedClips, LetTheSheepLieAsItLayDown)
{
    const struct { const char* rig; const char* down; const char* lying; } cases[] = {
        { "SheepRig", "animation_goto_sleep_wool", "animation_sleeping_wool_default" }, { "SheepRig", "animation_goto_sleep_naked", "animation_sleeping_naked_default" },
        { "SheepRig", "animation_goto_warm_wool", "animation_warm_wool_default" },      { "SheepRig", "animation_goto_warm_naked", "animation_warm_naked_default" },
        { "LambRig", "babyanimation_goto_sleep", "babyanimation_sleeping_default" },    { "LambRig", "babyanimation_goto_warm", "babyanimation_warm" },
    };
    for (const auto& c : cases)
    {
        const std::shared_ptr<const Rig> rig = ShippedRig(c.rig);
        const auto pose = [&](std::string_view name, float time) { return PoseOf(*rig, *std::ranges::find(rig->clips(), name, &Rig::Clip::name), time); };
        // Just short of the end, the last pose that is seen before the lying clip begins at 0.
        const Rig::Pose down = pose(c.down, 0.999f);
        const Rig::Pose lying = pose(c.lying, 0);
        // Just place and size in the plane are compared, with a small tolerance; rotation and
        // depth may differ.
        for (const Rig::Part& part : rig->parts())
            for (const int number : { Rig::kPosition + 0, Rig::kPosition + 1, Rig::kScale + 0, Rig::kScale + 1 })
                EXPECT_NEAR(down[static_cast<size_t>(part.first + number)], lying[static_cast<size_t>(part.first + number)], 0.05f) << c.down << ": " << part.path << " " << number;
    }
}

TEST_F(ShippedClips, OfSheepAndLambHaveAStateForEveryClip)
{
    std::vector<std::string> problems;
    // Listens while the rigs are fetched, so that whatever is logged meanwhile fails the test.
    const EventToken token = Logging::OnLine().Add([&](const LogLine& line) { problems.push_back(line.text); });
    // The states of both rigs go into one list, since a clip of the file may belong to the sheep
    // or to the lamb.
    std::vector<int> states;
    for (const char* name : { "SheepRig", "LambRig" })
    {
        for (const Rig::Layer& layer : ShippedRig(name)->layers())
            for (const Rig::State& state : layer.states)
                states.push_back(state.hash);
    }
    Logging::OnLine().Remove(token);
    EXPECT_EQ(problems, std::vector<std::string>());

    XmlReader lengths(ToBytes(Assets::Resource<TextAsset>("AnimationSystem/SheepClips")->text()));
    // Moves onto the root first. Without this the loop would take AnimationData for the name of a
    // clip.
    lengths.ReadToFollowing("AnimationData");
    while (lengths.Read())
        if (lengths.node() == XmlReader::Node::kElement)
            EXPECT_TRUE(std::count(states.begin(), states.end(), Rig::Hash(lengths.name()))) << lengths.name();
}
