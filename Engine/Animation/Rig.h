// Rig.h
// What animators play: the clips and states of an AnimatorData, made ready.
//
// A pose is a row of numbers: nine for each part (place, turn and size, counted from its pose at
// rest), and those of all other animated values.
#pragma once

#include "Engine/Animation/AnimatorData.h"

#include <limits>
#include <unordered_map>
#include <unordered_set>

struct FieldData;

class Rig
{
public:
    using Pose = std::vector<float>;

    explicit Rig(const AnimatorData& data);
    static int Hash(std::string_view name);

    enum { kPosition = 0, kRotation = 3, kScale = 6, kPartSize = 9 };
    struct Part
    {
        std::string path;
        int first = 0;                          // in the pose
        bool moves = false;
        bool turns = false;
        bool sizes = false;
    };
    struct Value                                // everything but places, turns and sizes
    {
        enum class Kind { kNumbers, kWhole, kFlag, kSprite, kActive };
        Kind kind = Kind::kNumbers;
        int part = 0;
        ClassInfo component;                    // none: the object itself
        const FieldData* field = nullptr;
        int offset = 0;                         // of the first number in the field
        int count = 1;
        int first = 0;                          // in the pose
    };
    struct Clip
    {
        std::string name;
        float length = 1;
        bool loop = false;

        enum class Shape { kStay, kSine, kArc, kOneSide, kLinear, kBlink, kTremble };
        struct Wave
        {
            int index;                          // in the pose
            Shape shape;
            float amount;
            float cycles;                       // in the clip's length
            float phase;
        };
        struct Track
        {
            int index;
            bool adds;                          // to the pose at rest
            AnimatorData::Ease ease;
            std::vector<Vector2> keys;          // time in lengths, value
        };
        static constexpr float kKeeps = std::numeric_limits<float>::quiet_NaN();       // a key's value: no change
        std::vector<Wave> waves;
        std::vector<Track> tracks;
    };
    struct Condition
    {
        enum class Kind { kNone, kSet, kNotSet, kAbove, kBelow };
        Kind kind = Kind::kNone;
        int parameter = 0;
        float value = 0;
    };
    struct Transition
    {
        int to = 0;
        Condition condition;
        float after = 0;
        float fade = 0;
    };
    struct State
    {
        std::string name;
        int hash = 0;
        std::string tag;
        bool sleeps = false;
        int parameter = 0;                      // of the blend
        int pace = 0;                           // the parameter for it; 0: none
        std::vector<std::pair<float, int>> clips;       // by rising value of the parameter
        std::vector<Transition> transitions;
    };
    struct Layer
    {
        float weight = 1;
        int start = 0;
        std::vector<State> states;
        std::vector<Transition> transitions;
        std::unordered_map<int, int> byHash;
        std::vector<float> owned;               // 1 for each number of the pose that its clips animate
        std::vector<int> ownedSteps;            // those that can't be blended
    };

    const std::vector<Part>& parts() const { return mParts; }
    const std::vector<Value>& values() const { return mValues; }
    const std::vector<Clip>& clips() const { return mClips; }
    const std::vector<Layer>& layers() const { return mLayers; }
    const std::vector<Ref<EngineObject>>& things() const { return mThings; }
    const Pose& restingPose() const { return mRest; }       // values of other kinds are 0 there

    bool HasParameter(int hash) const { return mParameters.contains(hash); }        // something depends on it

    // Changes a pose at rest into the clip's. 'time' is in lengths.
    void Apply(const Clip& clip, float time, Pose& pose) const;
    // Brings 'pose' nearer to 'other' in what the layer animates: 0 not at all, 1 wholly.
    static void Blend(const Layer& layer, const Pose& other, float weight, Pose& pose);

private:
    friend class RigBuilder;
    std::vector<Part> mParts;
    std::vector<Value> mValues;
    std::vector<Clip> mClips;
    std::vector<Layer> mLayers;
    std::unordered_set<int> mParameters;
    std::vector<Ref<EngineObject>> mThings;     // sprites, by the number that stands in the pose
    Pose mRest;
};
