/*
 * Turns a clip and a time into a pose, and mixes poses. Apply() expects a resting pose and changes
 * only the numbers that the clip has waves or tracks for; Blend() then brings two such poses
 * together within what a layer owns. Both rely on indices and sorted keys that RigBuilder has
 * prepared in the constructor.
 */
#include "Engine/Animation/Rig.h"

#include "Engine/Animation/RigBuilder.h"
#include "Engine/Maths/Maths.h"

#include <algorithm>

Rig::Rig(const AnimatorData& data) { RigBuilder(data, *this).Build(); }

int Rig::Hash(std::string_view name)
{
    uint32_t hash = 2166136261u;
    // The cast makes letters beyond ASCII hash alike whether char is signed or not.
    for (const char letter : name)
        hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
    return static_cast<int>(hash);
}

namespace
{
float At(Rig::Clip::Shape shape, float cycles)
{
    using Shape = Rig::Clip::Shape;
    const float turn = 2 * Maths::kPi;
    switch (shape)
    {
    case Shape::kStay: return 1;
    case Shape::kSine: return std::sin(cycles * turn);
    case Shape::kArc: return std::abs(std::sin(cycles * Maths::kPi));
    case Shape::kOneSide: return 0.5f - 0.5f * std::cos(cycles * turn);
    case Shape::kLinear: return cycles;
    case Shape::kTremble: return 0.6f * std::sin(cycles * 8 * turn) + 0.4f * std::sin(cycles * 13 * turn);
    case Shape::kBlink:
        // Shut and open again in the middle tenth of the period.
        const float way = std::abs(cycles - std::floor(cycles) - 0.5f) / 0.05f;
        // 1 in the very middle and 0 from 0.45 and 0.55 outwards; at 0.525, way is 0.5 and the
        // result 0.75.
        return way < 1 ? 1 - way * way : 0;
    }
    return 0;
}

float At(const Rig::Clip::Track& track, float time)
{
    const std::vector<Vector2>& keys = track.keys;
    // Finds the first key later than 'time'. Of two keys at the same time the second counts, which
    // makes a clean jump and keeps the divisor below from being 0.
    const auto after = std::upper_bound(keys.begin(), keys.end(), time, [](float t, Vector2 key) { return t < key.x; });
    if (after == keys.begin())
        return keys.front().y;
    const Vector2 from = after[-1];
    // Ahead of a key that keeps, the last value is held. From that key on the result is NaN, which
    // Apply() skips.
    if (after == keys.end() || track.ease == AnimatorData::Ease::kStep || std::isnan(after->y))
        return from.y;
    const float part = (time - from.x) / (after->x - from.x);
    return from.y + (after->y - from.y) * (track.ease == AnimatorData::Ease::kSmooth ? part * part * (3 - 2 * part) : part);
}
}

void Rig::Apply(const Clip& clip, float time, Pose& pose) const
{
    // A loop takes 2.25 as 0.25 and 1 as 0; without one, the clip stays at its end.
    const float at = clip.loop ? time - std::floor(time) : Clamp01(time);
    for (const Clip::Wave& wave : clip.waves)
        pose[static_cast<size_t>(wave.index)] += wave.amount * At(wave.shape, at * wave.cycles + wave.phase);
    // After the waves: a track that doesn't add replaces what they did to the same number.
    for (const Clip::Track& track : clip.tracks)
    {
        float& value = pose[static_cast<size_t>(track.index)];
        if (const float keyed = At(track, at); !std::isnan(keyed))
            value = keyed + (track.adds ? value : 0);
    }
}

void Rig::Blend(const Layer& layer, const Pose& other, float weight, Pose& pose)
{
    for (size_t i = 0; i < pose.size(); ++i)
        pose[i] += (other[i] - pose[i]) * weight * layer.owned[i];
    // A mixture of two sprite numbers would name some third sprite, so steps change over whole at
    // half the weight.
    if (weight >= 0.5f)
        for (const int i : layer.ownedSteps)
            pose[static_cast<size_t>(i)] = other[static_cast<size_t>(i)];
}
