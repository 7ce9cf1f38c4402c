/*
 * Fills the entries for everything sheep can be seen doing and draws some idle ones by chance.
 * Three static tables pair each entry with its names: one for entries with a normal, a happy and
 * an angry version, one for blends whose state differs from the clip that gives the length, and
 * one for plain clips. Init walks through them in turn, builds an AnimationData from each row and
 * writes it through the row's reference into the public entry. The drawing methods at the end hand
 * out references to these same entries, so they are of use only after Init.
 */
#include "Scripts/Animation/Animations.h"

#include "Engine/Core/Random.h"

using A = Animations;
// The lamb's flag has no short form here because no row gives it: FlagsOf adds it from the name.
static constexpr int kSeparateHead = AnimationData::kSeparateHead;
static constexpr int kNotPoisoned = AnimationData::kNotPoisoned;

// Stands for all the entries together. Init alone sets it, and nothing here sets it back, so the
// entries are filled at most once in a run.
bool Animations::mIsInitialized = false;

// Each version here is both a clip and a state of the same name, with a hash and a length of its
// own, so the mood changes how long an entry lasts as well as how it looks. FullBahShort, for
// example, gives "animation_bah_short" at mood 50, "animation_bah_happy_short" at 51 and
// "animation_bah_angry_short" at -51. An entry without moods belongs in one of the other tables.
static const struct
{
    // A reference to the public entry, not a copy. The rows are const, but what they refer to
    // isn't, and that is how Init can write through them.
    AnimationData& entry;
    // All three names must be given: Init makes a string of each, which can't be done from a null
    // pointer.
    const char* normal;
    const char* happy;
    const char* angry;
    // A row that leaves this out gets 0: the entry moves the head along with the body and lets the
    // poison's bubbles show.
    int flags = 0;
} withMoods[] = {
    { A::HeadDefault, "head_normal_default", "head_happy_default", "head_angry_default" },
    { A::HeadBlinking, "head_normal_blinking", "head_happy_blinking", "head_angry_blinking" },
    { A::HeadWatchingAround, "head_normal_watching_around", "head_happy_watching_around", "head_angry_watching_around" },
    { A::HeadWatchingDown, "head_normal_watching_down", "head_happy_watching_down", "head_angry_watching_down" },
    { A::HeadBahShort, "head_normal_bah_short", "head_happy_bah_short", "head_angry_bah_short", kNotPoisoned },
    { A::HeadBahLong, "head_normal_bah_long", "head_happy_bah_long", "head_angry_bah_long", kNotPoisoned },
    { A::FullDrinking, "animation_drinking_normal", "animation_drinking_happy", "animation_drinking_angry" },
    { A::FullEating, "animation_eating_normal", "animation_eating_happy", "animation_eating_angry" },
    { A::FullEatingHeadUp, "animation_eating2_normal", "animation_eating2_happy", "animation_eating2_angry" },
    { A::FullBahShort, "animation_bah_short", "animation_bah_happy_short", "animation_bah_angry_short", kNotPoisoned },
    { A::FullBahLong, "animation_bah_long", "animation_bah_happy_long", "animation_bah_angry_long", kNotPoisoned },
    { A::BabyHeadDefault, "babyhead_normal_default", "babyhead_happy_default", "babyhead_angry_default" },
    { A::BabyHeadBlinking, "babyhead_normal_blinking", "babyhead_happy_blinking", "babyhead_angry_blinking" },
    { A::BabyHeadBahShort, "babyhead_normal_bah_short", "babyhead_happy_bah_short", "babyhead_angry_bah_short" },
    { A::BabyHeadBahLong, "babyhead_normal_bah_long", "babyhead_happy_bah_long", "babyhead_angry_bah_long" },
    { A::BabyFullBahShort, "babyanimation_bah_normal_short", "babyanimation_bah_happy_1_short", "babyanimation_bah_angry_1_short" },
    { A::BabyFullBahLong, "babyanimation_bah_normal_long", "babyanimation_bah_happy_1_long", "babyanimation_bah_angry_1_long" },
    { A::BabyFullEat, "babyanimation_eating_normal", "babyanimation_eating_happy", "babyanimation_eating_angry" },
    { A::BabyFullEatHeadUp, "babyanimation_eating_2_normal", "babyanimation_eating_2_happy", "babyanimation_eating_2_angry" },
};

// For states that mix several clips and so have no length of their own. FullSwingBlend is played
// as "blend_swing" and hashed under that name, but lasts as long as "animation_swing_front". The
// clip must be listed in the loader's files, while the state's name is never looked up there. A
// misspelt clip thus logs an error and shortens the entry to next to nothing, though the right
// state is still named.
static const struct
{
    AnimationData& entry;
    // What the animator knows the blend by. FlagsOf judges by this name too, so a blend for the
    // lamb needs the "baby" prefix here and not just in its clip.
    const char* state;
    const char* clip;                   // whose length is that of the whole blend
    int flags = 0;
} blends[] = {
    { A::BodyWalkingSeparated, "walking_normal_blend", "body_walking_default", kSeparateHead },
    { A::FullTrampolineBlend, "blend_trampolin", "animation_trampolin_1b" },
    { A::FullSwingBlend, "blend_swing", "animation_swing_front" },
    { A::FullSeesawBlend, "blend_seesaw_up_down", "animation_seesaw_down" },
    { A::FullSeesawJumpBlend, "blend_seesaw_jump", "animation_seesaw_jump_1" },
    { A::FullSledgeWool, "blend_sledge_wool", "animation_sledge_wool_1" },
    { A::FullSledgeNaked, "blend_sledge_naked", "animation_sledge_naked_1" },
    { A::BabyFullTrampoline, "babyblend_trampolin", "babyanimation_trampolin_1b" },
    { A::BabyFullSwing, "babyblend_swing", "babyanimation_swing_back" },
    { A::BabyFullSeesaw, "babyblend_seesaw", "babyanimation_seesaw_down" },
    { A::BabyFullSledge, "babyanimation_sledge_blend", "babyanimation_sledge_01" },
};

// One name serves as both state and clip, and there are no moods: GetName, GetHash and GetDuration
// give the same answer for any mood. The name must therefore match the animator's state as well as
// the element in the loader's files. If the two ever differ, the entry has to move to the blends,
// where each has a column.
static const struct
{
    AnimationData& entry;
    const char* clip;
    // Clips that move the body alone need kSeparateHead here. Unlike the lamb's flag it isn't
    // derived from the name, so a new "body_" row without it would count as moving the head too.
    int flags = 0;
} single[] = {
    { A::HeadPoisonedDefault, "head_poisoned_default" },
    { A::HeadNeedDefault, "head_need_default" },
    { A::HeadHungrySmack, "head_hungry_smack", kNotPoisoned },
    { A::HeadThirstySaliva, "head_thirsty_saliva", kNotPoisoned },
    { A::HeadThirstyTongue, "head_thirsty_tongue", kNotPoisoned },
    { A::HeadTiredDefault, "head_tired_default" },
    { A::HeadTiredBlinking, "head_tired_blinking" },
    { A::HeadFreezingDefault, "head_freezing_default", kNotPoisoned },
    { A::HeadLoveDefault, "head_love_default" },
    { A::HeadInLoveFemale, "head_in_love_female" },
    { A::HeadInLoveBlinkingFemale, "head_in_love_blinking_female" },
    { A::HeadInLoveWatchingFemale, "head_in_love_watching_female" },
    { A::HeadInLoveSnoutFemale, "head_in_love_snout_female" },
    { A::HeadLoveTalkFemale, "head_love_talk_female" },
    { A::HeadFallInLoveFemale, "head_fall_in_love_female" },
    { A::HeadInLoveMale, "head_in_love_male" },
    { A::HeadInLoveBlinkingMale, "head_in_love_blinking_male" },
    { A::HeadInLoveWatchingMale, "head_in_love_watching_male" },
    { A::HeadInLoveSnoutMale, "head_in_love_snout_male" },
    { A::HeadLoveTalkMale, "head_love_talk_male" },
    { A::HeadFallInLoveMale, "head_fall_in_love_male" },
    { A::BodyIdleSeparated, "body_idle_separated", kSeparateHead },
    { A::BodySheepTurn01, "body_sheep_turn_01", kSeparateHead },
    { A::BodySheepTurn02, "body_sheep_turn_02", kSeparateHead },
    { A::BodyCarry, "body_carry", kSeparateHead },
    { A::BodyTumble, "body_tumble", kSeparateHead },
    { A::FullPoisonedBarf, "animation_poisoned_barf" },
    { A::FullPoisonedHiccup, "animation_poisoned_hiccup" },
    { A::FullTiredYawn, "animation_tired_yawn", kNotPoisoned },
    { A::FullTiredDozeoff, "animation_tired_dozeoff" },
    { A::FullFreezingSneeze, "animation_freezing_sneeze", kNotPoisoned },
    { A::FullFreezingShivering, "animation_freezing_shivering", kNotPoisoned },
    { A::FullHappyWhistle, "animation_happy_whistle", kNotPoisoned },
    { A::FullAngryScream, "animation_angry_scream" },
    { A::FullAngrySnort, "animation_angry_snort" },
    { A::FullSelectedTouch, "animation_selected_touch" },
    { A::FullSelectedWatching, "animation_selected_watching" },
    { A::FullSelectedBlinking, "animation_selected_blinking" },
    { A::FullSelectedTouchSmile, "animation_selected_touch_smile" },
    { A::FullSelectedWatchingSmile, "animation_selected_watching_smile" },
    { A::FullSelectedBlinkingSmile, "animation_selected_blinking_smile" },
    { A::FullFalling, "animation_falling" },
    { A::FullLanding, "animation_landing" },
    { A::FullLandingLightning, "animation_landing_lightning" },
    { A::FullRollCharge, "animation_roll_charge" },
    { A::FullRollChargeIdle, "animation_roll_charge_idle" },
    { A::FullRollChargeIdleBlinking, "animation_roll_charge_idle_blinking" },
    { A::FullSheepCrash, "animation_sheep_crash" },
    { A::FullLoveMale, "animation_love_male" },
    { A::FullLoveFemale, "animation_love_female" },
    { A::FullBodySize, "animation_body_size", kNotPoisoned },
    { A::FullHappyStarGain, "animation_happy_star_gain" },
    { A::FullSniff, "animation_sniff" },
    { A::FullSniffShort, "animation_sniff_short" },
    { A::FullInvestigate1, "animation_investigate_1" },
    { A::FullInvestigate2, "animation_investigate_2" },
    { A::FullSheepDie, "animation_sheep_die" },
    { A::FullSheepGrowUp, "animation_sheep_grow_up" },
    { A::FullSheepFountainRejuvenate, "animation_sheep_fountain_rejuvenate" },
    { A::FullSheepFountainGrowUp, "animation_sheep_fountain_grow_up" },
    { A::FullTrampoline_01, "animation_trampolin_1b" },
    { A::FullTrampoline_02, "animation_trampoline_02" },
    { A::FullTrampoline_03, "animation_trampoline_03" },
    { A::FullSeesawJump01, "animation_seesaw_jump_01" },
    { A::FullSeesawJump02, "animation_seesaw_jump_02" },
    { A::FullSeesawJump03, "animation_seesaw_jump_03" },
    { A::FullWaterBucket, "animation_water_bucket" },
    { A::FullInjectionAngry, "animation_injection_angry" },
    { A::FullInjectionSmile, "animation_injection_smile" },
    { A::FullCoffee, "animation_coffee" },
    { A::FullMilkbottle, "animation_milkbottle" },
    { A::FullWaterbottle, "animation_waterbottle" },
    { A::FullHat, "animation_hat" },
    { A::FullColorize, "animation_colorize" },
    { A::FullGotoSleepNaked, "animation_goto_sleep_naked" },
    { A::FullGotoSleepWool, "animation_goto_sleep_wool" },
    { A::FullSleepingWoolIdle, "animation_sleeping_wool_idle" },
    { A::FullSleepingNakedDefault, "animation_sleeping_naked_default" },
    { A::FullSleepingWoolDefault, "animation_sleeping_wool_default" },
    { A::FullWakeUp, "animation_wake_up" },
    { A::FullSleepingNakedIdle1, "animation_sleeping_naked_idle_1" },
    { A::FullSleepingNakedIdle2, "animation_sleeping_naked_idle_2" },
    { A::FullSleepingNakedIdle3, "animation_sleeping_naked_idle_3" },
    { A::FullGotoWarmNaked, "animation_goto_warm_naked" },
    { A::FullGotoWarmWool, "animation_goto_warm_wool" },
    { A::FullWarmNakedDefault, "animation_warm_naked_default" },
    { A::FullWarmWoolDefault, "animation_warm_wool_default" },
    { A::FullWarmStandUp, "animation_warm_stand_up" },
    { A::FullWarmWoolIdleBlinking, "animation_warm_wool_idle_blinking" },
    { A::FullWarmWoolIdleSnout, "animation_warm_wool_idle_snout" },
    { A::FullWarmWoolIdleWatching, "animation_warm_wool_idle_watching" },
    { A::FullWarmNakedIdleBlinking, "animation_warm_naked_idle_blinking" },
    { A::FullWarmNakedIdleSnout, "animation_warm_naked_idle_snout" },
    { A::FullWarmNakedIdleWatching, "animation_warm_naked_idle_watching" },
    { A::FullColorize_Hat, "animation_colorize_hat" },
    { A::FullFreezingSneeze_Hat, "animation_freezing_sneeze_hat" },
    { A::FullLanding_Hat, "animation_landing_lightning_hat" },
    { A::FullLandingLightning_Hat, "animation_landing_lightning_hat" },
    { A::FullMilkbottle_Hat, "animation_milkbottle_hat" },
    { A::FullTiredYawn_Hat, "animation_tired_yawn_hat" },
    { A::FullWaterbottle_Hat, "animation_waterbottle_hat" },
    { A::FullWaterBucket_Hat, "animation_water_bucket_hat" },
    { A::BabyHeadAngrySnort, "babyhead_angry_snort" },
    { A::BabyHeadCry, "babyhead_cry" },
    { A::BabyHeadPoisoned, "babyhead_poisoned" },
    { A::BabyHeadPoisonedSniff, "babyhead_poisoned_sniff" },
    { A::BabyHeadNeedDefault, "babyhead_need_default" },
    { A::BabyHeadNeedBlinking, "babyhead_need_blinking" },
    { A::BabyHeadHungryDefault, "babyhead_hungry_default" },
    { A::BabyHeadHungrySmack, "babyhead_hungry_smack" },
    { A::BabyHeadThirstyDefault, "babyhead_thirsty_default" },
    { A::BabyHeadTiredDefault, "babyhead_tired_default" },
    { A::BabyHeadTiredYawn, "babyhead_tired_yawn" },
    { A::BabyBodyIdle, "babybody_idle", kSeparateHead },
    { A::BabyBodyWalk, "babybody_walk", kSeparateHead },
    { A::BabyBodyCarry, "babybody_carry", kSeparateHead },
    { A::BabyFullSeesawJump, "babyanimation_seesaw_jump" },
    { A::BabyFullDrink, "babyanimation_drink" },
    { A::BabyFullCry, "babyanimation_cry" },
    { A::BabyFullFalling, "babyanimation_falling" },
    { A::BabyFullLanding, "babyanimation_landing" },
    { A::BabyFullHit, "babyanimation_hit" },
    { A::BabyFullHappyGain, "babyanimation_happy_gain" },
    { A::BabyFullGotoSleep, "babyanimation_goto_sleep" },
    { A::BabyFullSniff, "babyanimation_sniff" },
    { A::BabyFullTiredYawn, "babyanimation_tired_yawn" },
    { A::BabyFullSelectedTouch, "babyanimation_selected_touch" },
    { A::BabyFullSelectedIdle, "babyanimation_selected_idle" },
    { A::BabyFullSelectedBlinking, "babyanimation_selected_blinking" },
    { A::BabyFullTurn01, "babyanimation_turn_01" },
    { A::BabyFullTurn02, "babyanimation_turn_02" },
    { A::BabyFullAngrySnort, "babyanimation_angry_snort" },
    { A::BabyFullPoisonedDefault, "babyanimation_poisoned_default" },
    { A::BabyFullPoisonedHiccup, "babyanimation_poisoned_hiccup" },
    { A::BabyFullGrowUp, "babyanimation_grow_up" },
    { A::BabyFullFountainRejuvenate, "babyanimation_fountain_rejuvenate" },
    { A::BabyFullFountainGrowUp, "babyanimation_fountain_grow_up" },
    { A::BabyFullDodgeLightning, "babyanimation_dodge_lightning" },
    { A::BabyFullTrampoline_01, "babyanimation_trampoline_01" },
    { A::BabyFullTrampoline_02, "babyanimation_trampoline_02" },
    { A::BabyFullColorize, "babyanimation_colorize" },
    { A::BabyFullSleepingDefault, "babyanimation_sleeping_default" },
    { A::BabyFullWakeUp, "babyanimation_wake_up" },
    { A::BabyFullSleepingIdle1, "babyanimation_sleeping_idle_1" },
    { A::BabyFullSleepingIdle2, "babyanimation_sleeping_idle_2" },
    { A::BabyFullGotoWarm, "babyanimation_goto_warm" },
    { A::BabyFullWarm, "babyanimation_warm" },
    { A::BabyFullWarmIdleBlinking, "babyanimation_warm_idle_blinking" },
    { A::BabyFullWarmStandUp, "babyanimation_warm_stand_up" },
    { A::BabyFullRollCharge, "babyanimation_roll_charge" },
    { A::BabyFullRollChargeIdle, "babyanimation_roll_charge_idle" },
    { A::BabyFullRollChargeIdleBlinking, "babyanimation_roll_charge_idle_blinking" },
    { A::BabyFullInjectionSmile, "babyanimation_injection_smile" },
    { A::BabyFullInjectionAngry, "babyanimation_injection_angry" },
    { A::BabyFullWaterbucket, "babyanimation_waterbucket" },
    { A::BabyFullMilkbottle, "babyanimation_milkbottle" },
    { A::BabyFullWaterbottle, "babyanimation_waterbottle" },
};

// The prefix of the name decides whether an entry is drawn for the lamb, and the row's own flags
// are kept. "babybody_walk" with kSeparateHead, which is 1, becomes 1 | 2 = 3, while "body_carry"
// stays at 1. The test is for lower case and for the very start of the name, so a lamb's clip
// named in another way would pass for one of the grown sheep.
static int FlagsOf(const std::string& state, int flags) { return state.starts_with("baby") ? flags | AnimationData::kBaby : flags; }

// The first length asked for loads the clip files if that hasn't happened yet, so what the loader
// throws for a broken file comes out of here. A clip that is merely unknown doesn't stop the work:
// it is logged, and its entry gets a tiny duration.
void Animations::Init()
{
    // A second call returns before touching the entries, so callers needn't keep track of who was
    // first.
    if (mIsInitialized)
        return;
    // The normal name alone decides about the lamb's flag, which then holds for the happy and
    // angry versions as well. The three names of a row must agree in their prefix.
    for (const auto& row : withMoods)
        row.entry = AnimationData(AnimHelper(row.normal), AnimHelper(row.happy), AnimHelper(row.angry), FlagsOf(row.normal, row.flags));
    // The constructor takes the clip first and the state second, the reverse of the table's
    // columns. Both are plain text, so the compiler wouldn't notice a swap: the blend would then
    // be played under its clip's name and timed by a state that has no length. The empty happy and
    // angry versions make each mood fall back to the normal one.
    for (const auto& row : blends)
        row.entry = AnimationData(AnimHelper(row.clip, row.state), {}, {}, FlagsOf(row.state, row.flags));
    // The constructor with one argument uses the clip's name for the state too.
    for (const auto& row : single)
        row.entry = AnimationData(AnimHelper(row.clip), {}, {}, FlagsOf(row.clip, row.flags));
    // Set last, so that an exception on the way leaves it false and a later call fills all the
    // tables anew.
    mIsInitialized = true;
}

// Makes one draw and shares it between the two comparisons. The order of the arguments matters,
// since each place has its own weight: first blinking, then snout, then watching. All three have
// the same type, so mixing them up would compile and only shift how often each is seen.
static const AnimationData& Draw(const AnimationData& blinking, const AnimationData& snout, const AnimationData& watching)
{
    const float chance = Random::HalfOpen(0, 1);
    // The limits add up: below 0.6 is blinking, from 0.6 to below 0.9 is snout, the rest is
    // watching. An even draw from 0 to 1 makes that 60, 30 and 10 percent; 0.75, for example,
    // gives snout.
    if (chance < 0.6f)
        return blinking;
    return chance < 0.9f ? snout : watching;
}

// Each call draws anew. Whoever needs both the name and the duration must keep the returned
// reference, as two calls may speak of two different clips.
const AnimationData& Animations::FullWarmWoolIdle()
{
    return Draw(FullWarmWoolIdleBlinking, FullWarmWoolIdleSnout, FullWarmWoolIdleWatching);
}

// Shares its weights with the woolly sheep through Draw, so a change there shows in both.
const AnimationData& Animations::FullWarmNakedIdle()
{
    return Draw(FullWarmNakedIdleBlinking, FullWarmNakedIdleSnout, FullWarmNakedIdleWatching);
}

// Doesn't go through Draw: no idle is preferred here, and the choice is a plain index.
const AnimationData& Animations::FullSleepingNakedIdle()
{
    // Pointers, because an array can't hold references, and copies would die with this call while
    // the caller still held a reference to one.
    const AnimationData* idles[] = { &FullSleepingNakedIdle1, &FullSleepingNakedIdle2, &FullSleepingNakedIdle3 };
    // The index has to stay within 0 to 2. The 3 is the length of the array and must change along
    // with it.
    return *idles[Random::Int(0, 3)];
}

// With only two idles a single even chance is enough. The result refers to the static entry itself
// and stays valid after the call.
const AnimationData& Animations::BabyFullSleepingIdle()
{
    return Random::Chance(0.5f) ? BabyFullSleepingIdle1 : BabyFullSleepingIdle2;
}
