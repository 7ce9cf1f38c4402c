/*
 * Chooses and plays a sheep's sounds. PlaySound drops a request that clashes with the sheep's own
 * latest sound or comes too soon after the same type anywhere in the flock, builds the group name
 * from the table and the sheep's voice, and plays it at a separate anchor object. MoveAnchor keeps
 * that anchor at the sheep while something is heard. The last-play times are shared by all sheep;
 * voice, anchor and the one waiting sound belong to each sheep.
 */
#include "Scripts/Sheep/SheepSoundController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>
#include <map>

using Type = SheepSoundController::SheepSoundType;
using Category = SheepSoundController::SheepSoundCategory;
using enum SheepSoundController::SheepSoundType;
using enum SheepSoundController::SheepSoundCategory;

// Registers the component by name only; no fields are offered to the template.
const ComponentClass<SheepSoundController> SheepSoundController::registered = ComponentClass<SheepSoundController>("SheepSoundController");
static const EnumNames<Type> names(SheepSoundTypeMembers);

// {voice} is the kind of sheep, {n} one of the voices of that kind, {mood} how it feels.
struct SheepSound
{
    Type type;
    Category category;
    // Name pattern for adults, and for babies and winter where the next two are null.
    const char* group;
    const char* babyGroup = nullptr;                // like the others
    const char* winterGroup = nullptr;
};
// Looked up by type, so the order of the rows is free. A type without a row is not played.
static const SheepSound sounds[] = {
    { kTypeVocalShort, kVocal, "{voice}{mood}_short{n}" },
    { kTypeVocalLong, kOthers, "{voice}{mood}_long{n}" },
    { kLanded, kOthers, "HitGround", nullptr, "SnowLanding" },
    { kFlying, kVocal, "{voice}flying{n}" },
    { kJump, kOthers, "{voice}jumpShort{n}" },
    { kSelected, kVocal, "{voice}selected{n}" },
    { kEating, kOthers, "SheepEating_Grass", "BabyEating_Grass" },
    { kEatingFlower, kOthers, "SheepEating_Flower" },
    { kDrinking, kOthers, "SheepDrinking", "BabyDrinking" },
    { kStartSleeping, kOthers, "SheepStartSleeping" },
    { kStopSleeping, kOthers, "SheepStopSleeping" },
    { kYawning, kIdleSounds, "AdultVocals_yawn", "{voice}yawning{n}" },
    { kSleeping, kOthers, "{voice}sleeping" },
    { kGrow, kOthers, "SheepGrowing" },
    { kGrowBetween, kOthers, "SheepGrowing_Between" },
    { kRollImpact, kInputReaction, "SheepRollingImpact" },
    { kRolling, kOthers, "SheepRolling", nullptr, "RollingSnow" },
    { kPullTailDefault, kInputReaction, "SheepPullTailDefault" },
    { kPullTailShorten, kOthers, "SheepPullTailShorten" },
    { kPullTailExtend, kOthers, "SheepPullTailExtend" },
    { kSnapBackTail, kInputReaction, "SheepTailSnapBack" },
    { kFlashed, kOthers, "SheepShocked" },
    { kDying, kOthers, "{voice}death" },
    { kHurt, kIdleSounds, "{voice}hurt{n}" },
    { kLove, kOthers, "{voice}love{n}" },
    { kWhistling, kIdleSounds, "SheepWhistling" },
    { kCrying, kIdleSounds, "{voice}crying{n}" },
    { kEatingItem, kOthers, "ShopItemApple" },
    { kDrinkingWater, kOthers, "ShopItemWaterBucket", "ShopItemWaterBucketBaby" },
    { kHappyStarGain, kOthers, "SheepHappyStarJump" },
    { kSniff, kOthers, "SheepSniff" },
    { kSneeze, kOthers, "SheepSneeze" },
    { kInjection, kOthers, "{voice}injection_scream", "{voice}hurt{n}" },
    { kSnort, kOthers, "SheepSnort" },
    { kDrinkFromFountain, kOthers, "FountainDrinkAdult", "FountainDrinkBaby" },
    { kFountainGrowUp, kOthers, "FountainGrow" },
    { kFountainShrink, kOthers, "FountainShrink" },
};

// When each type was last heard, whichever sheep it was.
static std::map<Type, float> sLastPlayTime;

static const SheepSound* Find(Type type)            // none: sheep make no such sound
{
    const auto* sound = std::ranges::find(sounds, type, &SheepSound::type);
    return sound == std::end(sounds) ? nullptr : sound;
}

Category SheepSoundController::GetCategoryForSoundType(Type type)
{
    // An unknown type gets kOthers here, so callers that must tell the two apart have to use Find,
    // as PlaySound does.
    const SheepSound* sound = Find(type);
    return sound ? sound->category : kOthers;
}

float SheepSoundController::GetSoundIntervalForSoundType(Type type)
{
    switch (GetCategoryForSoundType(type))
    {
    case kVocal:
        // Both are vocals and so block each other within one sheep, but being selected has the
        // longer wait of 5 s.
        return type == kSelected ? MIN_DELAY_BETWEEN_VOCALS_SELECT : MIN_DELAY_BETWEEN_VOCALS;
    case kIdleSounds:
        return MIN_DELAY_BETWEEN_LESS_IMPORTANT_VOCALS;
    default:
        return MIN_DELAY_BETWEEN_SOUNDS;
    }
}

static const char* MoodOf(FlockSheep& sheep)
{
    // Anger outranks needs: at -60 the sheep is angry even if it lacks something, while at exactly
    // -50 its needs decide.
    if (sheep.moodModified() < -50)
        return "angry";
    return sheep.HasNeeds() ? "sad" : "happy";
}

static bool IsWinter()
{
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    return environments && environments->CurrentEnvironment() == Environments::kWinter;
}

std::string SheepSoundController::GetNameForType(Type type) const
{
    const SheepSound* sound = Find(type);
    if (!sound)
        return "";
    std::string group = sound->group;
    // Age goes before season. A baby in winter uses the winter group only where the row has no
    // baby group, as for kLanded.
    if (sound->babyGroup && mAnimController && mAnimController->isBaby())
        group = sound->babyGroup;
    else if (sound->winterGroup && IsWinter())
        group = sound->winterGroup;
    // For a happy ewe with voice "_02", "{voice}{mood}_short{n}" becomes
    // "FemaleVocals_happy_short_02". Groups without placeholders pass through unchanged.
    group = Text::Replace(group, "{voice}", mPrefix);
    group = Text::Replace(group, "{n}", mSuffix);
    return mFlockSheep ? Text::Replace(group, "{mood}", MoodOf(*mFlockSheep)) : group;
}

// Draws a new voice number at each call, so a change of gender or a new activation can give the
// sheep another voice. Without both components the old voice stays.
void SheepSoundController::SelectVoice()
{
    if (!mAnimController || !mFlockSheep)
        return;
    const bool isBaby = mAnimController->isBaby();
    const bool isFemale = mFlockSheep->gender() == FlockSheep::SheepGender::Female;
    mPrefix = isBaby ? "BabyVocals_" : isFemale ? "FemaleVocals_" : "MaleVocals_";
    mSuffix = "_0" + std::to_string(Random::Int(1, isBaby ? 3 : 4));
}

void SheepSoundController::PlaySound(Type type, const std::string& variation)
{
    // Drops the waiting sound even if the new one is refused below.
    StopRoutine(mSoundDelayed);
    const Category category = GetCategoryForSoundType(type);
    // Only the category of the latest sound is compared, so sounds of different categories may
    // overlap.
    if (!Find(type) || (IsPlayingSound() && category == GetCategoryForSoundType(mLastPlayed)))
        return;

    // A reference into the map: a type not heard before gets an entry of 0, and the assignment
    // below writes straight to it.
    float& lastTime = sLastPlayTime[type];
    const float since = Time::Now() - lastTime;     // below 0: from before the clock began anew
    // A vocal heard at 10 s is refused to the whole flock until 11 s. Where the interval is 0 this
    // never refuses.
    if (since >= 0 && since < GetSoundIntervalForSoundType(type))
        return;
    lastTime = Time::Now();
    mLastPlayed = type;
    PlayAtAnchor(GetNameForType(type), variation);
}

void SheepSoundController::PlayAtAnchor(const std::string& group, const std::string& variation)
{
    if (!mStoppableSound)
        return;
    // The anchor may have stood still since the last sound, so it is brought to the sheep before
    // playing.
    mStoppableSound->transform()->setPosition(transform()->position());
    const SoundHandle sound = Sound::Play(group, { .variation = variation, .at = mStoppableSound, .follow = true });
    if (!sound)
        return;
    // The later end wins: if a 2 s sound starts at 10 and a 0.5 s one at 11, the sheep falls
    // silent at 12, not at 11.5.
    mSoundStop = std::max(mSoundStop, Time::SinceSceneLoad() + sound.length());
    mTransformUpdateTime = std::max(mTransformUpdateTime, mSoundStop);
    // A running MoveAnchor reads the end time anew each frame, so a longer sound extends it and no
    // second routine is needed.
    if (!mTransformUpdateAction)
        mTransformUpdateAction = StartRoutine(MoveAnchor());
}

Routine SheepSoundController::MoveAnchor()
{
    while (mStoppableSound && Time::SinceSceneLoad() < mTransformUpdateTime)
    {
        mStoppableSound->transform()->setPosition(transform()->position());
        co_await NextFrame();
    }
}

void SheepSoundController::PlaySoundDelayed(Type type, float delay, const std::string& variation)
{
    StopRoutine(mSoundDelayed);
    // Kept so that EndClip can tell whether the waiting sound is the one to cancel.
    mDelayed = type;
    mSoundDelayed = StartRoutine(PlayLater(type, delay, variation));
}

// The variation is taken by value because the routine outlives the call; a reference to the
// caller's string could dangle during the wait.
Routine SheepSoundController::PlayLater(Type type, float delay, std::string variation)
{
    co_await Seconds(delay);
    mSoundDelayed = {};                             // it isn't waiting any more: nothing to stop
    PlaySound(type, variation);
}

void SheepSoundController::StopSound()
{
    Sound::StopAt(mStoppableSound);
    // Makes IsPlayingSound false at once, so a sound of the same category may follow without
    // waiting for the old length.
    mSoundStop = 0;
}

void SheepSoundController::StopSound(Type type) { Sound::StopAt(mStoppableSound, GetNameForType(type)); }

void SheepSoundController::EndClip(Type type)
{
    // A clip that ends early must not leave its sound to start later. One of another type goes on
    // waiting.
    if (mDelayed == type)
        StopRoutine(mSoundDelayed);
    if (mLastPlayed == type)
        StopSound();
    else
        StopSound(type);
}

bool SheepSoundController::IsPlayingSound() const { return mSoundStop > Time::SinceSceneLoad(); }

// Sets up what lasts as long as the object: the references SelectVoice needs, and the anchor,
// which hangs under the sound root and not under the sheep.
void SheepSoundController::OnCreated()
{
    mFlockSheep = Get<FlockSheep>();
    mAnimController = Get<BaseAnimationController>();
    if (mFlockSheep)
        mFlockSheep->OnGenderChanged.Add(this, &SheepSoundController::SelectVoice);
    mStoppableSound = SceneObject::Create(name() + "_StoppableSound", Helper::GetSoundRoot()->object());
}

void SheepSoundController::OnActivated() { SelectVoice(); }

void SheepSoundController::OnDeactivated() { StopRoutine(mTransformUpdateAction); }

void SheepSoundController::Destroyed()
{
    // Being no child of the sheep, the anchor is destroyed separately.
    if (mStoppableSound)
        Destroy(mStoppableSound);
}
