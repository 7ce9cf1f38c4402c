/*
 * Plays a rig's animation on an object and its parts. The work is done by a player that is made
 * when first needed; game code reaches it through states, parameters and triggers. While switched
 * on, an animator stands in gRunning, and a frame hook advances each player there and writes the
 * result to the parts. How the parts rest is kept apart from the player, so that it survives in
 * copies of the object.
 */
#include "Engine/Animation/Animator.h"

#include "Engine/Animation/AnimatorPlayer.h"
#include "Engine/Assets/AssetProblems.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"

#include <algorithm>

// A copied animator gets its own copy of the resting parts. It so rests like its original, even
// when copied in the middle of a movement, and neither changes the other's.
template <> struct FieldTypes::Value<std::shared_ptr<RestingParts>>
{
    static void Read(std::shared_ptr<RestingParts>&, const Data&, FieldReader& reader) { reader.Fail("only the animator itself knows how its parts rest"); }
    static void Copy(const std::shared_ptr<RestingParts>& from, std::shared_ptr<RestingParts>& to, const CopyMap&)
    {
        to = from ? std::make_shared<RestingParts>(*from) : nullptr;
    }
};

const ComponentClass<Animator> Animator::registered = ComponentClass<Animator>("Animator")
    .Field("rig", &Animator::mRig)
    .Field("speed", &Animator::mSpeed)
    .Field("unscaledTime", &Animator::mUnscaledTime)
    .Field("rest", &Animator::mRest);

namespace
{
std::vector<Animator*> gRunning;            // gaps are closed by the next evaluation

void EvaluateAll()
{
    std::erase(gRunning, nullptr);
    // Clips switch objects on and off, and their hooks may do anything to this list.
    for (size_t i = 0; i < gRunning.size(); ++i)
        if (Animator* animator = gRunning[i])
            animator->Evaluate(animator->unscaledTime() ? Time::UnscaledDelta() : Time::DeltaTime());
}
const FrameHook hook(Engine::Part::kAnimators, 0, &EvaluateAll);

void Expect(bool isThere, const AnimatorData* rig, const char* kind, Animator::Name name)
{
    // A name given only as a hash has no text to report, so its absence passes silently.
    if (!isThere && rig && name.text)
        AssetProblems::Report("Animator '" + rig->name() + "'", std::string("there is no ") + kind + " '" + name.text + "'");
}
}

Animator::Animator() = default;
Animator::~Animator() = default;

int Animator::Hash(std::string_view name) { return Rig::Hash(name); }

AnimatorData* Animator::rig() const { return mRig; }

void Animator::setRig(AnimatorData* rig)
{
    // The parts go back to rest before the old player is dropped. Otherwise the next player would
    // take a half-played pose for the resting one.
    if (mPlayer)
        mPlayer->binding().Write(mPlayer->binding().restingPose());
    mPlayer.reset();
    mRest.reset();
    mRig = rig;
}

// Makes the player on first use, even from a constant getter such as GetFloat. It stays null
// without a rig or an object, and for templates, so callers have to test it.
Animator::Player* Animator::player() const
{
    if (!mPlayer && mRig && object() && !object()->isTemplate())
    {
        auto* self = const_cast<Animator*>(this);
        // Resting parts that are there already, copied from another animator, are used as they
        // are.
        if (!mRest)
            self->mRest = std::make_shared<RestingParts>();
        mPlayer = std::make_unique<Player>(mRig->rig(), *object(), *mRest);
    }
    return mPlayer.get();
}

// The parts rest as they stand when the object comes to life, before game code moves them.
void Animator::SwitchedOn()
{
    gRunning.push_back(this);
    player();
}

void Animator::SwitchedOff()
{
    std::replace(gRunning.begin(), gRunning.end(), this, static_cast<Animator*>(nullptr));
    // An animator that is only disabled goes on where it was.
    if (mPlayer && enabled())
        mPlayer->Reset();
}

void Animator::Evaluate(float seconds)
{
    // A sleeping player neither advances nor writes, so the parts keep what was last written until
    // something wakes it.
    if (!player() || mPlayer->Sleeps())
        return;
    mPlayer->Advance(seconds * mSpeed);
    mPlayer->Write();
}

// Play, CrossFade and CrossFadeSeconds differ only in which field of the request they set: time,
// fraction or seconds. Ask tells whether the state exists, and a missing one is reported.
void Animator::Play(Name state, int layer, float time)
{
    if (player())
        Expect(mPlayer->Ask(state, layer, { .time = time }), mRig, "state", state);
}

void Animator::CrossFade(Name state, float fraction, int layer)
{
    if (player())
        Expect(mPlayer->Ask(state, layer, { .fraction = fraction }), mRig, "state", state);
}

void Animator::CrossFadeSeconds(Name state, float seconds, int layer)
{
    if (player())
        Expect(mPlayer->Ask(state, layer, { .seconds = seconds }), mRig, "state", state);
}

void Animator::SetFloat(Name parameter, float value)
{
    if (!player())
        return;
    Expect(mPlayer->rig().HasParameter(parameter.hash), mRig, "parameter", parameter);
    // A parameter that the rig doesn't know is reported but stored all the same, and GetFloat
    // gives it back.
    mPlayer->parameters[parameter.hash] = value;
    mPlayer->Wake();
}

float Animator::GetFloat(Name parameter) const
{
    const auto* known = player();
    // Parameters that were never set read as 0, which GetBool takes for false.
    return known && known->parameters.contains(parameter.hash) ? known->parameters.at(parameter.hash) : 0;
}

// Bools share the store with floats as 1 and 0, so a parameter set to 0.5 reads as true.
void Animator::SetBool(Name parameter, bool value) { SetFloat(parameter, value); }
bool Animator::GetBool(Name parameter) const { return GetFloat(parameter) != 0; }

void Animator::SetTrigger(Name parameter)
{
    // Removing it first keeps a trigger in the list once, however often it is set before it is
    // used.
    ResetTrigger(parameter);
    if (!player())
        return;
    Expect(mPlayer->rig().HasParameter(parameter.hash), mRig, "trigger", parameter);
    mPlayer->triggers.push_back(parameter.hash);
}

void Animator::ResetTrigger(Name parameter)
{
    if (player())
        std::erase(mPlayer->triggers, parameter.hash);
}

float Animator::GetLayerWeight(int layer) const { return player() ? mPlayer->GetWeight(layer) : 0; }

void Animator::SetLayerWeight(int layer, float weight)
{
    if (player())
        mPlayer->SetWeight(layer, weight);
}

Animator::State Animator::Current(int layer) const { return player() ? mPlayer->Current(layer) : State(); }
bool Animator::InTransition(int layer) const { return player() && mPlayer->InTransition(layer); }

std::vector<std::string> Animator::Clips() const
{
    std::vector<std::string> names;
    if (player())
        for (const Rig::Clip& clip : mPlayer->rig().clips())
            names.push_back(clip.name);
    return names;
}

// Asks without reporting, so game code can test for a state that may be missing.
bool Animator::HasState(Name state, int layer) const
{
    return player() && mPlayer->HasState(state, layer);
}
