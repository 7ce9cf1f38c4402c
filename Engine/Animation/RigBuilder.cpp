/*
 * Turns AnimatorData into the flat tables of a Rig. The pose is one row of numbers, mRest: each
 * part and each animated value takes a run of it, and the waves and tracks of a clip name the
 * numbers they change by index. Build reads the clips' lengths, makes the clips, then the layers
 * with their states and transitions, and last notes which numbers each layer touches. That order
 * matters: clips need the lengths, layers choose among the clips already made, and the last step
 * needs the pose at its final size. FindClip, FindPart and FindValue make a thing at its first
 * mention and give the same index afterwards.
 */
#include "Engine/Animation/RigBuilder.h"

#include "Engine/Assets/AssetProblems.h"
#include "Engine/Core/Component.h"
#include "Engine/Core/FieldTypes.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Xml.h"
#include "Engine/Graphics/Sprite.h"

#include <algorithm>

using Shape = Rig::Clip::Shape;
using Move = AnimatorData::Move;

namespace
{
// "*" stands for any letters.
bool Fits(std::string_view pattern, std::string_view name)
{
    if (pattern.empty())
        return name.empty();
    // The star either ends here, matching nothing more, or swallows one letter and stays. So
    // "run*" fits both "run" and "run_left". Each call shortens one of the two strings, so the
    // recursion ends.
    if (pattern[0] == '*')
        return Fits(pattern.substr(1), name) || (!name.empty() && Fits(pattern, name.substr(1)));
    return !name.empty() && name[0] == pattern[0] && Fits(pattern.substr(1), name.substr(1));
}

bool FitsAny(const std::vector<std::string>& patterns, std::string_view name)
{
    return std::any_of(patterns.begin(), patterns.end(), [name](const std::string& pattern) { return Fits(pattern, name); });
}

// One number that a move changes. A move with several rows gives one wave for each of them.
struct MoveRow
{
    Move move;
    int number;                 // of a part's nine
    Shape shape;
    // Multiplies the motion's amount; -1 turns it round.
    float factor;
};
// A squash of 0.1 gives a wave of 0.1 on the first scale number and one of -0.1 on the second, so
// the part gets wider as it gets lower. kHide and kShow have no row, because AddMotion makes a
// track for them instead.
constexpr MoveRow kMoves[] = {
    { Move::kBob, Rig::kPosition + 1, Shape::kSine, 1 },
    { Move::kSway, Rig::kPosition, Shape::kSine, 1 },
    { Move::kHop, Rig::kPosition + 1, Shape::kArc, 1 },
    { Move::kSwing, Rig::kRotation + 2, Shape::kSine, 1 },
    { Move::kNod, Rig::kRotation + 2, Shape::kOneSide, 1 },
    { Move::kSpin, Rig::kRotation + 2, Shape::kLinear, 1 },
    { Move::kLean, Rig::kRotation + 2, Shape::kStay, 1 },
    { Move::kRaise, Rig::kPosition + 1, Shape::kStay, 1 },
    { Move::kShift, Rig::kPosition, Shape::kStay, 1 },
    { Move::kBreathe, Rig::kScale, Shape::kOneSide, 1 },
    { Move::kBreathe, Rig::kScale + 1, Shape::kOneSide, 1 },
    { Move::kSquash, Rig::kScale, Shape::kOneSide, 1 },
    { Move::kSquash, Rig::kScale + 1, Shape::kOneSide, -1 },
    { Move::kBlink, Rig::kScale + 1, Shape::kBlink, -1 },
    { Move::kShake, Rig::kPosition, Shape::kTremble, 1 },
};

// The place in either string is the number's offset, so "y" and "g" both give 1, and "w" and "a"
// both give 3.
const char* const kAxes[] = { "xyzw", "rgba" };
int AxisOf(char letter)
{
    for (const std::string_view axes : kAxes)
        if (const size_t at = axes.find(letter); at != axes.npos)
            return static_cast<int>(at);
    return -1;
}

// Takes ".x" and the like off the end; -1 when there is none.
int TakeAxis(std::string& property)
{
    const size_t length = property.size();
    // Something must be left in front of the dot, hence more than two letters. "color.a" becomes
    // "color" and gives 3; "color.q" stays whole and gives -1.
    const int axis = length > 2 && property[length - 2] == '.' ? AxisOf(property[length - 1]) : -1;
    if (axis >= 0)
        property.resize(length - 2);
    return axis;
}

// How many numbers a field of that type has; 0 when it can't be animated.
int CountOf(const ValueType* type, Rig::Value::Kind& kind)
{
    using Kind = Rig::Value::Kind;
    const struct { const ValueType* type; Kind kind; int count; } kinds[] = {
        { TypeOf<float>(), Kind::kNumbers, 1 },  { TypeOf<Vector2>(), Kind::kNumbers, 2 }, { TypeOf<Vector3>(), Kind::kNumbers, 3 },
        { TypeOf<Vector4>(), Kind::kNumbers, 4 }, { TypeOf<Color>(), Kind::kNumbers, 4 },   { TypeOf<int>(), Kind::kWhole, 1 },
        { TypeOf<bool>(), Kind::kFlag, 1 },      { TypeOf<Ref<Sprite>>(), Kind::kSprite, 1 },
    };
    // Types are compared by address. For a type that isn't listed, kind keeps what the caller had
    // in it.
    for (const auto& known : kinds)
        if (known.type == type)
        {
            kind = known.kind;
            return known.count;
        }
    return 0;
}
}

void RigBuilder::Complain(const std::string& problem) const { AssetProblems::Report("Animator '" + mData.name() + "'", problem); }

void RigBuilder::Build()
{
    // First of all, because FindClip looks the lengths up while it makes a clip.
    for (const Ref<TextAsset>& text : mData.lengths)
        if (text)
            ReadLengths(*text);
    // The lists may be shared with other rigs.
    for (const auto& [name, length] : mLengths)
        if (std::any_of(mData.layers.begin(), mData.layers.end(), [&](const AnimatorData::Layer& layer) { return FitsAny(layer.clips, name); }))
            FindClip(name);
    // An entry with a star only adds to clips that get their names elsewhere; it makes none
    // itself.
    for (const AnimatorData::Clip& clip : mData.clips)
        if (clip.name.find('*') == clip.name.npos)
            FindClip(clip.name);
    for (const AnimatorData::Layer& layer : mData.layers)
        AddLayer(layer);
    // A pass of its own: a later layer can still make clips, and with them new parts and values,
    // which would leave an earlier layer's list too short for the pose.
    for (Rig::Layer& layer : mRig.mLayers)
        FindOwned(layer);
}

// Each element after AnimationData names a clip; a Duration that is missing or no number counts as
// 1. When the text breaks off with an error, the lengths read up to there stay.
void RigBuilder::ReadLengths(const TextAsset& text)
{
    try
    {
        XmlReader reader(ToBytes(text.text()));
        if (!reader.ReadToFollowing("AnimationData"))
            return;
        while (reader.Read())
            if (reader.node() == XmlReader::Node::kElement)
                mLengths.emplace_back(reader.name(), Numbers::ReadFloat(reader.Attribute("Duration")).value_or(1));
    }
    catch (const XmlError& error)
    {
        Complain("the clips' lengths can't be read: " + std::string(error.what()));
    }
}

int RigBuilder::FindClip(const std::string& name)
{
    // The index is promised before the clip is there. That holds only because nothing called below
    // makes another clip before this one is pushed.
    const auto [place, isNew] = mClips.try_emplace(name, static_cast<int>(mRig.mClips.size()));
    if (!isNew)
        return place->second;
    Rig::Clip clip;
    clip.name = name;
    // An empty name passes without complaint: a layer with neither states nor a start gets such a
    // clip.
    bool isKnown = name.empty();
    // No break here, so of several lengths for one name the last counts.
    for (const auto& [known, length] : mLengths)
        if (known == name)
        {
            clip.length = length;
            isKnown = true;
        }
    // Several entries can fit one name, such as "run*" and "run_left". The last positive length
    // wins, and one entry that loops is enough. This needs its own pass, because AddMotion fits
    // its cycles to the final length.
    for (const AnimatorData::Clip& entry : mData.clips)
        if (Fits(entry.name, name))
        {
            isKnown = true;
            clip.length = entry.length > 0 ? entry.length : clip.length;
            clip.loop = clip.loop || entry.loop;
        }
    if (!isKnown)
        Complain("there is no clip '" + name + "'");
    for (const AnimatorData::Clip& entry : mData.clips)
        if (Fits(entry.name, name))
        {
            for (const AnimatorData::Motion& motion : entry.motions)
                AddMotion(motion, clip);
            for (const AnimatorData::Curve& curve : entry.curves)
                for (const std::string& part : curve.parts)
                    AddCurve(curve, FindPart(part), clip);
        }
    mRig.mClips.push_back(std::move(clip));
    return place->second;
}

// Gives the index of the first new number: a pose of 18 that grows by 4 has 22 and the answer is
// 18. The new numbers are 0.
int RigBuilder::AddToPose(int count)
{
    mRig.mRest.resize(mRig.mRest.size() + static_cast<size_t>(count));
    return static_cast<int>(mRig.mRest.size()) - count;
}

int RigBuilder::FindPart(const std::string& path)
{
    const auto [place, isNew] = mParts.try_emplace(path, static_cast<int>(mRig.mParts.size()));
    if (isNew)
    {
        const int first = AddToPose(Rig::kPartSize);
        // Position and rotation rest at 0 but scale at 1, since a scale of 0 would make the part
        // vanish.
        std::fill_n(mRig.mRest.begin() + first + Rig::kScale, 3, 1.f);
        mRig.mParts.push_back({ path, first });
    }
    return place->second;
}

int RigBuilder::FindValue(Rig::Value value)
{
    // Count and offset must match as well, so "color" and "color.a" of the same component get
    // separate places in the pose.
    for (const Rig::Value& known : mRig.mValues)
        if (known.part == value.part && known.component == value.component && known.field == value.field && known.offset == value.offset &&
            known.count == value.count)
            return known.first;
    value.first = AddToPose(value.count);
    mRig.mValues.push_back(value);
    return value.first;
}

void RigBuilder::AddMotion(const AnimatorData::Motion& motion, Rig::Clip& clip)
{
    // Rounded to whole cycles, so that the wave ends where it began and a looping clip shows no
    // jump. A length of 2 with a period of 0.6 gives 3.33, so 3 cycles; a period longer than the
    // clip still gives 1, as does a period of 0.
    const float cycles = motion.period > 0 ? std::max(1.f, std::round(clip.length / motion.period)) : 1;
    float phase = motion.phase;
    for (const std::string& path : motion.parts)
    {
        const int part = FindPart(path);
        if (motion.move == Move::kHide || motion.move == Move::kShow)
        {
            // A single key at time 0 holds for the whole clip. No row of kMoves matches
            // afterwards, so no wave is added.
            const int index = FindValue({ .kind = Rig::Value::Kind::kActive, .part = part });
            clip.tracks.push_back({ index, false, AnimatorData::Ease::kStep, { { 0, motion.move == Move::kShow ? 1.f : 0.f } } });
        }
        for (const MoveRow& row : kMoves)
        {
            if (row.move != motion.move)
                continue;
            // Marks which of the three groups this part's clips change at all. The flags are only
            // ever set, for the rig as a whole and not for one clip.
            Rig::Part& moved = mRig.mParts[static_cast<size_t>(part)];
            (row.number < Rig::kRotation ? moved.moves : row.number < Rig::kScale ? moved.turns : moved.sizes) = true;
            clip.waves.push_back({ moved.first + row.number, row.shape, motion.amount * row.factor, cycles, phase });
        }
        // Every further part starts a little later in the wave: with a shift of 0.25 the phases of
        // three parts are 0, 0.25 and 0.5 beyond the motion's own.
        phase += motion.shift;
    }
}

// Tries the property as on/off, then as position, rotation or scale, and last as a field of a
// component. A curve without keys adds nothing, which also keeps empty tracks from replacing
// earlier ones.
void RigBuilder::AddCurve(const AnimatorData::Curve& curve, int part, Rig::Clip& clip)
{
    if (curve.keys.list.empty())
        return;
    if (curve.property == "active")
    {
        AnimatorData::Curve steps = curve;      // there is nothing between on and off
        steps.ease = AnimatorData::Ease::kStep;
        AddTrack(steps, 0, FindValue({ .kind = Rig::Value::Kind::kActive, .part = part }), false, 0, clip);
    }
    else if (!AddPartCurve(curve, part, clip))
        AddFieldCurve(curve, part, clip);
}

void RigBuilder::AddTrack(const AnimatorData::Curve& curve, int number, int index, bool adds, float rest, Rig::Clip& clip)
{
    Rig::Clip::Track track{ index, adds, curve.ease, {} };
    for (const AnimatorData::Key& key : curve.keys.list)
    {
        const float numbers[] = { key.value.x, key.value.y, key.value.z, key.value.w };
        track.keys.emplace_back(key.time, key.keeps ? Rig::Clip::kKeeps : numbers[number] - rest);
    }
    AddTrack(std::move(track), clip);
}

// One that always says something replaces those before it.
void RigBuilder::AddTrack(Rig::Clip::Track track, Rig::Clip& clip)
{
    // Only an absolute track without gaps makes the earlier ones for its number pointless. One
    // that adds needs what is below it, and one with a NaN key lets the earlier ones through at
    // that point.
    if (!track.adds && std::none_of(track.keys.begin(), track.keys.end(), [](Vector2 key) { return std::isnan(key.y); }))
        std::erase_if(clip.tracks, [&](const Rig::Clip::Track& earlier) { return earlier.index == track.index; });
    clip.tracks.push_back(std::move(track));
}

// Handles position, rotation and scale, whole or with an axis. False means that the property is
// none of these and nothing was changed, so AddCurve can try the fields.
bool RigBuilder::AddPartCurve(const AnimatorData::Curve& curve, int part, Rig::Clip& clip)
{
    std::string property = curve.property;
    int axis = TakeAxis(property);
    const int group = property == "position" ? Rig::kPosition : property == "rotation" ? Rig::kRotation : property == "scale" ? Rig::kScale : -1;
    if (group < 0)
        return false;
    Rig::Part& moved = mRig.mParts[static_cast<size_t>(part)];
    (group == Rig::kPosition ? moved.moves : group == Rig::kRotation ? moved.turns : moved.sizes) = true;

    const float rest = group == Rig::kScale ? 1 : 0;
    const bool single = curve.keys.count == 1;
    if (single && axis < 0 && group == Rig::kRotation)
        axis = 2;                               // in the picture's plane
    // A single number without an axis goes to all three: a scale of 1.5 adds 0.5 to each. With two
    // numbers only the first two axes get tracks, and a fourth number is ignored. With an axis, a
    // single number is used as it is, while longer keys give the number at that axis.
    for (int i = 0; i < (single ? 3 : std::min(curve.keys.count, 3)); ++i)
        if (axis < 0 || axis == i)
            AddTrack(curve, single ? 0 : i, moved.first + group + i, true, rest, clip);
    return true;
}

void RigBuilder::AddFieldCurve(const AnimatorData::Curve& curve, int part, Rig::Clip& clip)
{
    // The short names lead to the SpriteRenderer: "alpha" becomes "SpriteRenderer.color.a", which
    // splits into axis 3, the component "SpriteRenderer" and the field "color".
    std::string property = curve.property == "alpha" ? "color.a" : curve.property;
    if (property.starts_with("color") || property == "sprite")
        property = "SpriteRenderer." + property;
    const int axis = TakeAxis(property);
    const size_t dot = property.rfind('.');
    const ClassInfo component = ClassInfo::Find<Component>(property.substr(0, dot));
    if (dot == property.npos || !component)
        return Complain("'" + curve.property + "' is not the property of anything");

    Rig::Value value{ .part = part, .component = component, .offset = std::max(0, axis) };
    for (const FieldData* field : component.Fields())
        if (field->name == property.substr(dot + 1))
            value.field = field;
    const int count = value.field ? CountOf(value.field->type, value.kind) : 0;
    // Catches three cases at once: no such field, a type that can't be animated (both count 0),
    // and an axis the type lacks, such as ".z" on a Vector2, where 2 <= 2.
    if (count <= value.offset)
        return Complain("'" + curve.property + "' can't be animated");
    // With an axis only one number is animated, and it is the first of each key, not the one at
    // the axis. So keys for "alpha" need one number, while those for a whole color need four.
    value.count = axis < 0 ? count : 1;
    if (curve.keys.count < value.count)
        return Complain("the keys of '" + curve.property + "' have too few numbers");

    const int first = FindValue(value);
    if (value.kind == Rig::Value::Kind::kSprite)
    {
        // 0 is the sprite at rest.
        Rig::Clip::Track track{ first, false, AnimatorData::Ease::kStep, {} };
        for (const AnimatorData::Key& key : curve.keys.list)
        {
            // Pushed before the size is taken, so the first sprite gets 1 and 0 stays free. The
            // steps are needed because a number halfway between two places in the list would mean
            // nothing.
            mRig.mThings.push_back(key.thing);
            track.keys.emplace_back(key.time, key.keeps ? Rig::Clip::kKeeps : static_cast<float>(mRig.mThings.size()));
        }
        AddTrack(std::move(track), clip);
        return;
    }
    for (int i = 0; i < value.count; ++i)
        AddTrack(curve, i, first + i, false, 0, clip);
}

void RigBuilder::AddLayer(const AnimatorData::Layer& data)
{
    Rig::Layer layer;
    layer.weight = data.weight;
    for (const AnimatorData::State& state : data.states)
        AddState(state, layer);
    // The written states come first; then every clip made so far that fits the layer's patterns
    // becomes a state, unless the layer already has one of that name.
    const size_t known = mRig.mClips.size();
    for (size_t i = 0; i < known; ++i)
    {
        const std::string& name = mRig.mClips[i].name;
        if (!layer.byHash.contains(Rig::Hash(name)) && FitsAny(data.clips, name))
            AddState({ .name = name }, layer);
    }
    // A layer has at least one state, even if only the one named by its start.
    if (layer.states.empty())
        AddState({ .name = data.start }, layer);

    // Only now, when all states are in byHash, can a transition lead to a state further down. The
    // written states were added first and in order, so index i means the same state in both lists.
    for (size_t i = 0; i < data.states.size(); ++i)
        AddTransitions(data.states[i].transitions, layer, layer.states[i].transitions);
    AddTransitions(data.transitions, layer, layer.transitions);
    if (const auto start = layer.byHash.find(Rig::Hash(data.start)); start != layer.byHash.end())
        layer.start = start->second;
    else if (!data.start.empty())
        Complain("layer '" + data.name + "' has no state '" + data.start + "'");
    mRig.mLayers.push_back(std::move(layer));
}

void RigBuilder::AddState(const AnimatorData::State& data, Rig::Layer& layer)
{
    Rig::State state;
    state.name = data.name;
    state.hash = Rig::Hash(data.name);
    state.tag = data.tag;
    state.sleeps = data.sleeps;
    state.parameter = Rig::Hash(data.parameter);
    mRig.mParameters.insert(state.parameter);
    // The pace stays at its default when none is written, and no parameter is noted for it.
    if (!data.pace.empty())
        mRig.mParameters.insert(state.pace = Rig::Hash(data.pace));
    for (const AnimatorData::BlendClip& clip : data.blend)
        state.clips.emplace_back(clip.at, FindClip(clip.clip));
    // Without a blend or a clip, a state plays the clip of its own name: "run" plays "run".
    if (data.blend.empty())
        state.clips.emplace_back(0.f, FindClip(data.clip.empty() ? data.name : data.clip));
    // In rising order of their blend points, whatever order they were written in; equal ones keep
    // the written order.
    std::stable_sort(state.clips.begin(), state.clips.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    // emplace keeps the first state of a name. A second one still enters the list, so the indices
    // that AddLayer relies on stay right, but it can't be found by name.
    layer.byHash.emplace(state.hash, static_cast<int>(layer.states.size()));
    layer.states.push_back(std::move(state));
}

void RigBuilder::AddTransitions(const std::vector<AnimatorData::Transition>& data, Rig::Layer& layer, std::vector<Rig::Transition>& transitions)
{
    using Kind = Rig::Condition::Kind;
    for (const AnimatorData::Transition& entry : data)
    {
        const auto target = layer.byHash.find(Rig::Hash(entry.to));
        if (target == layer.byHash.end())
        {
            Complain("a transition leads to '" + entry.to + "', which is no state of its layer");
            continue;
        }
        Rig::Transition transition{ .to = target->second, .after = entry.after, .fade = entry.fade };
        const std::vector<std::string> words = Text::Split(entry.when, " ");
        // "speed > 0.5" gives kAbove with the hash of "speed" and 0.5; a limit that is no number
        // counts as 0. "!open" loses its mark before it is hashed, so it asks about the same
        // parameter as "open".
        if (words.size() == 3 && (words[1] == ">" || words[1] == "<"))
            transition.condition = { words[1] == ">" ? Kind::kAbove : Kind::kBelow, Rig::Hash(words[0]), Numbers::ReadFloat(words[2]).value_or(0) };
        else if (words.size() == 1 && words[0][0] == '!')
            transition.condition = { Kind::kNotSet, Rig::Hash(words[0].substr(1)) };
        else if (words.size() == 1)
            transition.condition = { Kind::kSet, Rig::Hash(words[0]) };
        else if (!words.empty())
            Complain("a condition is \"open\", \"!open\" or \"speed > 0.5\", not \"" + entry.when + "\"");
        mRig.mParameters.insert(transition.condition.parameter);
        // A negative time means that none was written: 0 when there is a condition, 1 when there
        // is none.
        if (entry.after < 0)
            transition.after = words.empty() ? 1 : 0;
        transitions.push_back(transition);
    }
}

// Marks with 1 each number of the pose that some clip of the layer's states changes, by wave or by
// track. Needs the finished pose and the finished clips.
void RigBuilder::FindOwned(Rig::Layer& layer) const
{
    layer.owned.assign(mRig.mRest.size(), 0);
    for (const Rig::State& state : layer.states)
        for (const auto& [at, clip] : state.clips)
        {
            const Rig::Clip& used = mRig.mClips[static_cast<size_t>(clip)];
            for (const Rig::Clip::Wave& wave : used.waves)
                layer.owned[static_cast<size_t>(wave.index)] = 1;
            for (const Rig::Clip::Track& track : used.tracks)
                layer.owned[static_cast<size_t>(track.index)] = 1;
        }
    // Flags, whole numbers and sprites can't be mixed by weight, so their mark moves from owned to
    // ownedSteps. Each of them has a single number, so looking at the first is enough.
    for (const Rig::Value& value : mRig.mValues)
        if (float& owned = layer.owned[static_cast<size_t>(value.first)]; value.kind != Rig::Value::Kind::kNumbers && owned > 0)
        {
            owned = 0;
            layer.ownedSteps.push_back(value.first);
        }
}
