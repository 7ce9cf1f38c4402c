// What the head of a sheep does while its body stands, walks or hangs: it shows what the sheep lacks, or looks around.
#include "Scripts/Sheep/States/ISheepState.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/States/UrgentNeeds.h"

using Needs = FlockSheep::Needs;

// Counts down the time of the current clip and picks the next one when it has run out. Without an
// animation controller only the countdown goes on.
void ISheepState::UpdateHeadAnimation()
{
    mHeadAnimationTime -= Time::DeltaTime();
    if (mHeadAnimationTime > 0 || !mSheepAnimationController)
        return;
    // Both pickers end in a default that has a clip for every draw, so head.clip is never null
    // below.
    const HeadClip head = mSheepAnimationController->isBaby() ? GetBabyHeadAnimation() : GetHeadAnimation();
    // The next clip is due 0.1 seconds before this one is through: a clip of 2 seconds with a
    // length of 3 gives 5.9.
    mHeadAnimationTime = mSheepAnimationController->GetAnimationDuration(*head.clip) * head.length - 0.1f;
    mSheepAnimationController->PlayHeadAnimation(*head.clip);
}

ISheepState::HeadClip ISheepState::GetHeadAnimation() const
{
    const HeadClip head = GetHeadAnimationByNeed();
    return head ? head : GetHeadAnimationDefault();
}

ISheepState::HeadClip ISheepState::GetBabyHeadAnimation() const
{
    // Need goes before mood and mood before the default; each step is asked only if the one before
    // gave no clip.
    if (const HeadClip head = GetBabyHeadAnimationByNeed())
        return head;
    const HeadClip head = GetBabyHeadAnimationByMood();
    return head ? head : GetBabyHeadAnimationDefault();
}

// ---------------------------------------------------------------- Grown sheep

ISheepState::HeadClip ISheepState::GetHeadAnimationByNeed() const
{
    if (!mFlockSheep)
        return {};
    // Picks by ranges of r: 0.3 is past 0.2 but under 0.35 and gives the watching clip. From 0.5
    // on it's the plain clip, held three times its length.
    const auto inLove = [&](float r) -> HeadClip {
        const bool female = mFlockSheep->gender() == FlockSheep::SheepGender::Female;
        if (r < 0.2f)
            return { female ? &Animations::HeadInLoveBlinkingFemale : &Animations::HeadInLoveBlinkingMale };
        if (r < 0.35f)
            return { female ? &Animations::HeadInLoveWatchingFemale : &Animations::HeadInLoveWatchingMale };
        if (r < 0.5f)
            return { female ? &Animations::HeadInLoveSnoutFemale : &Animations::HeadInLoveSnoutMale };
        return { female ? &Animations::HeadInLoveFemale : &Animations::HeadInLoveMale, 3 };
    };

    const UrgentNeeds needs(*mFlockSheep);
    HeadClip head;
    // Love ignores the chance and gives a clip whenever it's reached; the other needs must first
    // draw r below their chance. Thirst shows saliva while water is above -70 and the tongue from
    // there down. Needs not named here, such as poison, leave head empty and return false.
    needs.Walk([&](Needs need, float r, float chance) {
        if (need == Needs::kLove)
            head = inLove(r);
        else if (r >= chance)
            return false;
        else if (need == Needs::kEat)
            head = { &Animations::HeadHungrySmack };
        else if (need == Needs::kDrink)
            head = { mFlockSheep->water.value() > -70 ? &Animations::HeadThirstySaliva : &Animations::HeadThirstyTongue };
        else if (need == Needs::kHeat)
            head = { &Animations::HeadFreezingDefault, 3 };
        else if (need == Needs::kEnergy)
            head = { &Animations::HeadTiredBlinking };
        return head.clip != nullptr;
    });
    // No urgent need means no clip, and the caller takes the default. Below this line there are
    // urgent needs, but none of them gave a clip.
    if (head || needs.empty())
        return head;
    // These fallbacks go by rank: a sheep both sleepy and poisoned looks tired. Their lengths of
    // 15 and 4 hold the look for that many rounds of the clip.
    if (mFlockSheep->energy.isSleepy())
        return { &Animations::HeadTiredDefault, 15 };
    if (mFlockSheep->poison.isPoisoned())
        return { &Animations::HeadPoisonedDefault, 4 };
    // A sheep that lacks nothing but play shows no need; the empty result leads to the default
    // clips.
    if (needs.IsOnlyPlay())
        return {};
    return { &Animations::HeadNeedDefault, 15 };
}

ISheepState::HeadClip ISheepState::GetHeadAnimationDefault() const
{
    // One draw is split into ranges: a fifth blinks, 0.15 each look around or down, and half take
    // the calm clip. At 30 times its length, a calm clip of 1 second lasts 29.9 seconds.
    const float r = Random::HalfOpen(0, 1);
    if (r < 0.2f)
        return { &Animations::HeadBlinking };
    if (r < 0.35f)
        return { &Animations::HeadWatchingAround };
    if (r < 0.5f)
        return { &Animations::HeadWatchingDown };
    return { &Animations::HeadDefault, 30 };
}

// ---------------------------------------------------------------- Lambs

ISheepState::HeadClip ISheepState::GetBabyHeadAnimationByNeed() const
{
    if (!mFlockSheep)
        return {};
    const UrgentNeeds needs(*mFlockSheep);
    HeadClip head;
    // Unlike with grown sheep, every need has to pass its chance, love included. Poison has a clip
    // of its own here, while love and heat have none and can only lead to the fallbacks below.
    needs.Walk([&](Needs need, float r, float chance) {
        if (r >= chance)
            return false;
        if (need == Needs::kEat)
            head = { mFlockSheep->food.value() > -70 ? &Animations::BabyHeadHungryDefault : &Animations::BabyHeadHungrySmack };
        else if (need == Needs::kDrink)
            head = { &Animations::BabyHeadThirstyDefault };
        else if (need == Needs::kEnergy)
            head = { &Animations::BabyHeadTiredYawn };
        else if (need == Needs::kPoison)
            head = { &Animations::BabyHeadPoisonedSniff };
        return head.clip != nullptr;
    });
    if (head || needs.empty())
        return head;
    // One draw serves two tests that can't both hold: above 0.9 for crying, below 0.2 for
    // blinking. With 0.95 and a mood of -60 the lamb cries, even if it's sleepy; with a mood of
    // -20 it goes on to the tests below.
    const float r = Random::HalfOpen(0, 1);
    if (r > 0.9f && mFlockSheep->mood < -50)
        return { &Animations::BabyHeadCry };
    if (mFlockSheep->energy.isSleepy())
        return { &Animations::BabyHeadTiredDefault, 15 };
    if (mFlockSheep->poison.isPoisoned())
        return { &Animations::BabyHeadPoisoned, 4 };
    // Leaves the choice to the mood and then to the default, as if nothing were lacking.
    if (needs.IsOnlyPlay())
        return {};
    if (r < 0.2f)
        return { &Animations::BabyHeadNeedBlinking };
    return { &Animations::BabyHeadNeedDefault, 15 };
}

ISheepState::HeadClip ISheepState::GetBabyHeadAnimationByMood() const
{
    // Asked only after the needs gave no clip. A mood of exactly -50 isn't low enough, and even
    // below it the lamb snorts in only about three of ten picks.
    if (mFlockSheep && Random::Chance(0.3f) && mFlockSheep->mood < -50)
        return { &Animations::BabyHeadAngrySnort };
    return {};
}

ISheepState::HeadClip ISheepState::GetBabyHeadAnimationDefault() const
{
    // A tenth of the draws blink and the next 0.075 bleat. The remaining 0.825 hold the default
    // for 100 times its length, so a clip of 1 second keeps the head busy for 99.9 seconds.
    const float r = Random::HalfOpen(0, 1);
    if (r < 0.1f)
        return { &Animations::BabyHeadBlinking };
    if (r < 0.175f)
        return { &Animations::BabyHeadBahShort };
    return { &Animations::BabyHeadDefault, 100 };
}
