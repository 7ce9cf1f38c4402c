/*
 * Lets data fill an AnimatorData field by field, and turns the filled asset into the Rig that
 * animators play. The records below give the names under which the fields stand in the data, while
 * keys have a reader of their own, since a curve's values may be numbers, flags, colours, sprites
 * or null. rig() makes the rig on its first call from the fields as they are then, and FieldsSet()
 * drops it so that the next call makes a new one. Without FieldsSet(), a change to the fields
 * stays unseen once there is a rig.
 */
#include "Engine/Animation/AnimatorData.h"

#include "Engine/Animation/Rig.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"

#include <algorithm>

// The kind of a key's value shows in how it's written.
template <> struct FieldTypes::Value<AnimatorData::Keys>
{
    // Keys of one curve may differ in width, and the widest sets the count: [[0, [1, 2]], [1,
    // null]] gives 2, as null counts for one number. After a malformed key the rest isn't read,
    // and the keys before it stay in the list.
    static void Read(AnimatorData::Keys& keys, const Data& data, FieldReader& reader)
    {
        // Starts from an empty list and a count of 1, so reading twice doesn't pile up keys.
        keys = {};
        for (const Data& item : data.items())
        {
            const std::vector<Data>& pair = item.items();
            if (pair.size() != 2 || !pair[0].isNumber())
                return reader.Fail("a key is [time, value]");
            AnimatorData::Key key;
            key.time = static_cast<float>(pair[0].number());
            keys.count = std::max(keys.count, ReadValue(key, pair[1], reader));
            keys.list.push_back(key);
        }
        if (keys.list.empty())
            reader.Fail("a list of keys is expected: [[time, value], ...]");
    }
    // The copy map isn't used: the copied keys refer to the same sprites as before.
    static void Copy(const AnimatorData::Keys& from, AnimatorData::Keys& to, const CopyMap&) { to = from; }

private:
    // How many numbers the value has.
    static int ReadValue(AnimatorData::Key& key, const Data& data, FieldReader& reader)
    {
        if (data.isNone())
            key.keeps = true;
        else if (data.kind() == Data::Kind::kFlag)
            key.value.x = data.flag() ? 1.f : 0.f;
        else if (data.isNumber())
            key.value.x = static_cast<float>(data.number());
        else if (data.isText() && data.text().starts_with("#"))
        {
            // A leading "#" decides for a colour, so a sprite can't be given by a text that begins
            // with it. Colours take all four numbers, alpha included.
            const Color color = Color::Hex(data.text());
            key.value = { color.r, color.g, color.b, color.a };
            return 4;
        }
        else if (data.isText())
        {
            // Goes through the reader of ordinary sprite fields, so a key names its sprite in the
            // same way as they do.
            Ref<Sprite> sprite;
            FieldTypes::Value<Ref<Sprite>>::Read(sprite, data, reader);
            key.thing = sprite;
        }
        else
        {
            float* numbers[] = { &key.value.x, &key.value.y, &key.value.z, &key.value.w };
            // Numbers past the fourth are dropped. An empty list returns 0, but the count in
            // Read() starts at 1 and can't fall below it.
            const int count = std::min(static_cast<int>(data.items().size()), 4);
            for (int i = 0; i < count; ++i)
                *numbers[i] = static_cast<float>(data.items()[static_cast<size_t>(i)].number());
            return count;
        }
        return 1;
    }
};

using Move = AnimatorData::Move;
using Ease = AnimatorData::Ease;
// Statics of one file are constructed from top to bottom, so the enums come before the records
// that use them, and each record before the one that holds it.
static const EnumNames<Move> moves(AnimatorData::MoveMembers);
static const EnumNames<Ease> eases(AnimatorData::EaseMembers);

static const RecordClass<AnimatorData::Motion> motions = RecordClass<AnimatorData::Motion>("AnimatorMotion")
    .Field("move", &AnimatorData::Motion::move)
    .Field("parts", &AnimatorData::Motion::parts)
    .Field("amount", &AnimatorData::Motion::amount)
    .Field("period", &AnimatorData::Motion::period)
    .Field("phase", &AnimatorData::Motion::phase)
    .Field("shift", &AnimatorData::Motion::shift);
static const RecordClass<AnimatorData::Curve> curves = RecordClass<AnimatorData::Curve>("AnimatorCurve")
    .Field("parts", &AnimatorData::Curve::parts)
    .Field("property", &AnimatorData::Curve::property)
    .Field("ease", &AnimatorData::Curve::ease)
    .Field("keys", &AnimatorData::Curve::keys);
static const RecordClass<AnimatorData::Clip> clipRecords = RecordClass<AnimatorData::Clip>("AnimatorClip")
    .Field("name", &AnimatorData::Clip::name)
    .Field("length", &AnimatorData::Clip::length)
    .Field("loop", &AnimatorData::Clip::loop)
    .Field("motions", &AnimatorData::Clip::motions)
    .Field("curves", &AnimatorData::Clip::curves);
static const RecordClass<AnimatorData::Transition> transitions = RecordClass<AnimatorData::Transition>("AnimatorTransition")
    .Field("to", &AnimatorData::Transition::to)
    .Field("when", &AnimatorData::Transition::when)
    .Field("after", &AnimatorData::Transition::after)
    .Field("fade", &AnimatorData::Transition::fade);
static const RecordClass<AnimatorData::BlendClip> blendClips = RecordClass<AnimatorData::BlendClip>("AnimatorBlendClip")
    .Field("clip", &AnimatorData::BlendClip::clip)
    .Field("at", &AnimatorData::BlendClip::at);
static const RecordClass<AnimatorData::State> states = RecordClass<AnimatorData::State>("AnimatorState")
    .Field("name", &AnimatorData::State::name)
    .Field("tag", &AnimatorData::State::tag)
    .Field("sleeps", &AnimatorData::State::sleeps)
    .Field("clip", &AnimatorData::State::clip)
    .Field("parameter", &AnimatorData::State::parameter)
    .Field("pace", &AnimatorData::State::pace)
    .Field("blend", &AnimatorData::State::blend)
    .Field("transitions", &AnimatorData::State::transitions);
static const RecordClass<AnimatorData::Layer> layerRecords = RecordClass<AnimatorData::Layer>("AnimatorLayer")
    .Field("name", &AnimatorData::Layer::name)
    .Field("weight", &AnimatorData::Layer::weight)
    .Field("start", &AnimatorData::Layer::start)
    .Field("clips", &AnimatorData::Layer::clips)
    .Field("states", &AnimatorData::Layer::states)
    .Field("transitions", &AnimatorData::Layer::transitions);

// The made rig is no field: it follows from these three lists and is never read from data.
const AssetClass<AnimatorData> AnimatorData::registered = AssetClass<AnimatorData>("AnimatorData")
    .Base<DataAsset>()
    .Field("lengths", &AnimatorData::lengths)
    .Field("clips", &AnimatorData::clips)
    .Field("layers", &AnimatorData::layers);

// Gives up only this asset's hold on the rig. A player shares ownership of the one it was made
// with, so that one lives on until its last user lets go.
void AnimatorData::FieldsSet() { mRig.reset(); }

// Returns a reference to the member itself, which FieldsSet() empties. Whoever needs the rig for
// longer has to copy the pointer.
const std::shared_ptr<const Rig>& AnimatorData::rig()
{
    if (!mRig)
        mRig = std::make_shared<const Rig>(*this);
    return mRig;
}
