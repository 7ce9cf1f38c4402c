// AnimatorData.h
// What an animated object can do: its clips, and on each layer the states that play them. Designers
// write it as data, a few lines for a whole family of clips: see "Rigs" in Assets/README.md.
//
// A clip has everything of all entries whose name fits it. Parts are child paths, or just the name of
// a child anywhere below. Places, turns and sizes are counted from the part's own pose at rest.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Maths/Vector.h"

#include <memory>

class Rig;

class AnimatorData final : public DataAsset
{
public:
    // Movements without keys. 'amount' is a length, an angle in degrees or a part of the size.
    NAMED_ENUM(Move,
        kBob,           // up and down
        kSway,          // left and right
        kHop,           // up in arcs, like a ball
        kSwing,         // turns to both sides
        kNod,           // turns to one side and back
        kSpin,          // turns round and round, 'amount' degrees in a period
        kLean,          // stays turned
        kRaise,         // stays higher, or lower
        kShift,         // stays further right, or left
        kBreathe,       // grows, then shrinks back
        kSquash,        // flatter and wider, then back
        kBlink,         // shuts for a moment, once a period; 1 is wholly
        kShake,         // trembles, to the left and right
        kHide,          // isn't shown
        kShow,
    );
    struct Motion
    {
        Move move = Move::kBob;
        std::vector<std::string> parts;
        float amount = 0;
        float period = 0;                   // seconds, fitted into the clip's length; 0: that length
        float phase = 0;                    // 0..1
        float shift = 0;                    // of the phase, from one part to the next
    };

    NAMED_ENUM(Ease, kSmooth, kLinear, kStep);
    struct Key
    {
        float time = 0;                     // in lengths of the clip
        Vector4 value;
        Ref<EngineObject> thing;            // a sprite
        bool keeps = false;                 // from here on the curve leaves what others say
    };
    struct Keys                             // written as [[time, value], ...]; a value is a number, a flag, a list, a colour, a sprite or null
    {
        int count = 1;                      // of numbers in each value
        std::vector<Key> list;
    };
    struct Curve
    {
        std::vector<std::string> parts;     // "" is the animated object itself
        // position, rotation, scale, each also with .x, .y or .z; color, alpha, sprite, active;
        // or a registered field of a component there: "SheepAnimationController.hatOrientation"
        std::string property;
        Ease ease = Ease::kSmooth;
        Keys keys;
    };
    struct Clip
    {
        std::string name;                   // may contain "*": then it adds to all clips that fit
        float length = 0;                   // seconds; 0: as another entry or the lists of lengths say, else 1
        bool loop = false;
        std::vector<Motion> motions;
        std::vector<Curve> curves;
    };

    struct Transition
    {
        std::string to;
        std::string when;                   // "open", "!open", "speed > 0.5"; "" is always
        float after = -1;                   // not before so many lengths of the clip; -1: 1 without a condition, else 0
        float fade = 0;                     // seconds
    };
    struct BlendClip
    {
        std::string clip;
        float at = 0;                       // the parameter's value where it plays alone
    };
    struct State
    {
        std::string name;
        std::string tag;
        std::string clip;                   // "": named like the state
        bool sleeps = false;                // nothing moves here: the animator rests until it's told something
        std::string parameter;              // of a blend
        std::string pace;                   // a parameter by which its clips run faster; they run as usual where it's 0
        std::vector<BlendClip> blend;
        std::vector<Transition> transitions;
    };
    struct Layer
    {
        std::string name;
        float weight = 1;
        std::string start;                  // "": the first state
        std::vector<std::string> clips;     // each clip that fits is a state, too
        std::vector<State> states;
        std::vector<Transition> transitions;        // out of any state
    };

    std::vector<Ref<TextAsset>> lengths;    // XML: <Clips><AnimationData/><name Duration="2.0"/>...</Clips>
    std::vector<Clip> clips;
    std::vector<Layer> layers;

    void FieldsSet() override;              // call it after changing anything by hand; running animators keep the old rig

    // What animators play; made on first use.
    const std::shared_ptr<const Rig>& rig();

private:
    static const AssetClass<AnimatorData> registered;
    std::shared_ptr<const Rig> mRig;
};
