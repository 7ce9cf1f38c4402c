/*
 * Turns requests for entries of Animations into clips on two animator layers, with the sounds,
 * particles, colours and achievements that go with them. SetAnimation picks the variant, tells the
 * listeners and starts the sound at once, but only notes the clip's hash; AfterUpdate hands it to
 * the animator. mTargetAnim keeps what was asked for and mCurrentAnim what is shown, so a refused
 * or outdated choice can be tried again. SetAnimation, PlayHeadAnimation and SetFloat call Init
 * first, so they work even before Start.
 */
#include "Scripts/Animation/BaseAnimationController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Animation/CustomColor.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Hats.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/SheepSprite.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"
#include "Scripts/World/ColorZones/ColorizableSheep.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>

class ChallengeBlackSheep;

using enum SaveKind;

const int BaseAnimationController::animatorParamterHashForwardMovement = Animator::Hash("ForwardMovement");
const int BaseAnimationController::animatorParameterHashToyBlending = Animator::Hash("ToyBlending");

// The first three are set in the template, the rest is the pose. The setter of the body's clip
// only stores the name for OnLoad, while those of the head's clip and the flip act as soon as they
// are called.
const ComponentClass<BaseAnimationController> BaseAnimationController::registered = ComponentClass<BaseAnimationController>("BaseAnimationController")
    .Field("randomizeOnStart", &BaseAnimationController::mRandomizeOnStart)
    .Field("sharedMaterial", &BaseAnimationController::mSharedMaterial)
    .Field("isBaby", &BaseAnimationController::mIsBaby)
    .Saved("saveEditorAnimationClip", &BaseAnimationController::saveEditorAnimationClip, &BaseAnimationController::setSaveEditorAnimationClip, kDebugSaveGameValue)
    .Saved("saveEditorHeadAnimationClip", &BaseAnimationController::saveEditorHeadAnimationClip, &BaseAnimationController::setSaveEditorHeadAnimationClip, kDebugSaveGameValue)
    .SavedField("saveEditorAnimationTime", &BaseAnimationController::mEditorAnimationTime, kDebugSaveGameValue)
    .SavedField("saveEditorHeadAnimationTime", &BaseAnimationController::mEditorHeadAnimationTime, kDebugSaveGameValue)
    .Saved("flipSheep", &BaseAnimationController::flipSheep, &BaseAnimationController::setFlipSheep, kDebugSaveGameValue)
    .SavedField("saveFreezeSheep", &BaseAnimationController::mFreezeSheep, kDebugSaveGameValue);

void BaseAnimationController::Created() { Animations::Init(); }

void BaseAnimationController::Start() { StartRoutine(PrepareLook()); }

Routine BaseAnimationController::PrepareLook()
{
    Init();
    co_await EndOfFrame();                          // a loaded sheep has its colour by then
    // With false this only tints: mWoolColor stays as it was loaded or picked, and no achievement
    // is checked.
    SetSheepColor(mWoolColor, false);
}

void BaseAnimationController::Init()
{
    if (mInitialized)
        return;
    // FindParts sets mInitialized before anything else, so the Init calls inside SetAnimation
    // below return at once instead of recursing.
    FindParts();
    // When SetAnimation itself brought us here, mTargetAnim is already set. Without this test the
    // idle clip would be started first and replace the request.
    if (!mCurrentAnim && !mTargetAnim)
        SetAnimation(Animations::BodyIdleSeparated, false);
    if (mRandomizeOnStart)
        GetRandomLook();
    else
        SetHatSprite(Hat::kHatNone, HatType::kNone);
}

void BaseAnimationController::FindParts()
{
    mInitialized = true;
    mAnimator = Get<Animator>();
    mStateMachine = Get<SheepStateMachine>();
    mFlockSheep = Get<FlockSheep>();
    mSoundController = Get<SheepSoundController>();
    const SheepPartHead* head = InChildren<SheepPartHead>(Inactive::Include);
    // The pivot is the first child of the head part, not the part itself. Without it mSheepHead
    // stays null, and PlayEffect then shows nothing.
    if (head && head->object()->childCount() > 0)
        mSheepHead = head->object()->Child(0)->transform();
    if (mSharedMaterial)
        for (SheepSprite* sprite : object()->AllInChildren<SheepSprite>(Inactive::Include))
            sprite->spriteRenderer()->setSharedMaterial(mSharedMaterial);
}

// Without a FlockSheep the mood is 0, which is neutral: the sound delays change only below -50 and
// above 50.
float BaseAnimationController::Mood() const { return mFlockSheep ? mFlockSheep->moodModified() : 0; }

const AnimationData* BaseAnimationController::VariantOf(const AnimationData& animation) const
{
    // A lamb's own entry is taken as it is; an adult's is looked up, and null means that a lamb
    // can't do it. Adults never get null: without a hat clip the plain one is used.
    if (mIsBaby)
        return animation.babyAnimation() ? &animation : BabyAnimation(animation);
    const AnimationData* withHat = mHatType == HatType::kHat ? HatAnimation(animation) : nullptr;
    return withHat ? withHat : &animation;
}

void BaseAnimationController::SetAnimation(const AnimationData& animation, bool forced)
{
    const AnimationData* shown = VariantOf(animation);
    if (!shown)
        return;
    // Remembered before Init, which would otherwise choose the idle clip, and before the refusals
    // below, so that RetryTargetAnimation can ask again.
    mTargetAnim = &animation;
    Init();
    // Asking again for what is already shown doesn't restart the clip or its sound, not even when
    // forced. The variants are compared, so two requests that end in the same lamb clip count as
    // one.
    if (mCurrentAnim && *shown == *mCurrentAnim)
        return;
    // A poisoned sheep shows only clips that allow the poison effect. The old clip goes on, and
    // the request waits in mTargetAnim.
    if (!shown->showPoisonEffect() && mFlockSheep && mFlockSheep->poison.isPoisoned())
        return;

    animationChangedCallback(mCurrentAnim, *shown);
    // A lamb's clip may have a sound of its own; if not, the adult's is used. BabyFullSniff has a
    // row in the sound table, BabyFullEat has none and so takes that of FullEating. Adults use the
    // entry asked for, as the hat clips have no rows.
    PlaySoundForAnimation(mIsBaby && SoundOf(*shown) ? *shown : animation, mCurrentAnim);
    mCurrentAnim = shown;
    mNextAnimationHash = GetAnimationHash(*shown);
    mAnimDuration = 0;
    // A copy, because a listener may add or remove observers while it is called, which would break
    // a loop over the member.
    const std::vector<Ref<IAnimationListener>> listeners = mAnimationListeners;
    for (const Ref<IAnimationListener>& listener : listeners)
        if (listener)
            listener->OnAnimationChanged(GetAnimationName(*shown));
    // The head layer counts only while the body's clip leaves the head free; at weight 0 a full
    // clip moves the head as well.
    if (mAnimator)
        mAnimator->SetLayerWeight(HEAD_ANIMATION_LAYER, shown->separateHeadAnimation() ? 1 : 0);
    mDirty = true;
    // A forced change cuts hard, and so does any change while the head is mirrored, with a
    // negative x scale.
    mNextAnimationShouldCrossfade = !forced && (!mSheepHead || mSheepHead->localScale().x >= 0);
    HandleEffects();
}

void BaseAnimationController::PlaySoundForAnimation(const AnimationData& next, const AnimationData* current)
{
    if (!mSoundController)
        return;
    // PlayHeadAnimation passes null here, so a new face never ends the sound of the body's clip.
    const AnimationSound* ending = current ? SoundOf(*current) : nullptr;
    if (ending && ending->stopOnAnimationChange)
        mSoundController->EndClip(ending->soundType);

    const AnimationSound* sound = SoundOf(next);
    if (!sound)
        return;
    // The moods replace the delay only if their own is 0 or more. BabyFullBahShort waits 0.25 s as
    // a rule, 0.83 s at mood 60 and 0.5 s at mood -60.
    float delay = sound->delay;
    if (Mood() < -50 && sound->delayAngry >= 0)
        delay = sound->delayAngry;
    else if (Mood() > 50 && sound->delayHappy >= 0)
        delay = sound->delayHappy;
    if (delay > 0)
        mSoundController->PlaySoundDelayed(sound->soundType, delay, sound->variation);
    else
        mSoundController->PlaySound(sound->soundType, sound->variation);
}

// Faces at rest go on for long. They begin at any of their quarters, so that no two sheep blink together.
static float PlaceToBegin(const AnimationData& animation)
{
    using A = Animations;
    static const AnimationData* const resting[] = {
        &A::HeadDefault, &A::HeadNeedDefault, &A::HeadTiredDefault, &A::HeadPoisonedDefault, &A::HeadFreezingDefault, &A::HeadLoveDefault,
        &A::HeadInLoveFemale, &A::HeadInLoveMale, &A::BabyHeadDefault, &A::BabyHeadNeedDefault, &A::BabyHeadTiredDefault, &A::BabyHeadPoisoned,
    };
    // Found by address, so only these very entries count, not others that play the same. All
    // others begin at 0.
    const bool rests = std::ranges::find(resting, &animation) != std::end(resting);
    return rests ? static_cast<float>(Random::Int(0, 4)) / 4 : 0;
}

void BaseAnimationController::PlayHeadAnimation(const AnimationData& animation)
{
    // The face skips VariantOf and mTargetAnim: the caller must pick the lamb's entry itself, and
    // a face is never retried.
    Init();
    if (mAnimator)
        mAnimator->Play(GetAnimationHash(animation), HEAD_ANIMATION_LAYER, PlaceToBegin(animation));
    PlaySoundForAnimation(animation, nullptr);
    HandleEffects();
}

void BaseAnimationController::AfterUpdate()
{
    if (mFreezeSheep || !mAnimator)
        return;
    constexpr float kFadeSeconds = 0.08f;
    // The exchange comes first so that the mark is cleared even when no fade is wanted. The branch
    // below then plays the clip directly, and in later frames it also brings the layer back if it
    // has left the wanted state.
    if (std::exchange(mDirty, false) && mNextAnimationShouldCrossfade)
        mAnimator->CrossFadeSeconds(mNextAnimationHash, kFadeSeconds, BASE_ANIMATION_LAYER);
    else if (!mAnimator->Current(BASE_ANIMATION_LAYER).Is(mNextAnimationHash))
        mAnimator->Play(mNextAnimationHash, BASE_ANIMATION_LAYER);

    // Counts from the last real change. After 0.2 s the target is asked for again in each frame,
    // which mostly ends early in SetAnimation because that clip is already shown.
    mAnimDuration += Time::DeltaTime();
    if (mAnimDuration > 0.2f)
        RetryTargetAnimation();
}

// What a poisoned sheep refused may be possible now, and a sheep may have got a hat meanwhile.
void BaseAnimationController::RetryTargetAnimation()
{
    // A turn must not be cut short by the older request still held in mTargetAnim. Compared by
    // address, so both tables must lead to these very entries.
    const bool isTurning = mCurrentAnim == &Animations::BabyFullTurn01 || mCurrentAnim == &Animations::BodySheepTurn01;
    if (!mTargetAnim || isTurning || (mCurrentAnim && *mCurrentAnim == *mTargetAnim))
        return;
    SetAnimation(*mTargetAnim, false);
}

float BaseAnimationController::GetAnimationDuration(const AnimationData& animation) const
{
    // The length is that of the variant, so a lamb or hat wearer gets the time its own clip takes.
    const AnimationData* shown = VariantOf(animation);
    return shown ? shown->GetDuration(mFlockSheep ? mFlockSheep->mood : 0) : 0;
}

int BaseAnimationController::GetAnimationHash(const AnimationData& animation) const { return animation.GetHash(Mood()); }

const std::string& BaseAnimationController::GetAnimationName(const AnimationData& animation) const { return animation.GetName(Mood()); }

void BaseAnimationController::SetFloat(int parameter, float value)
{
    Init();
    if (mAnimator)
        mAnimator->SetFloat(parameter, value);
}

float BaseAnimationController::GetFloat(int parameter) const { return mAnimator ? mAnimator->GetFloat(parameter) : 0; }

void BaseAnimationController::AddObserver(IAnimationListener& listener)
{
    const Ref<IAnimationListener> added(&listener);
    // A listener added twice would hear of each change twice.
    if (std::find(mAnimationListeners.begin(), mAnimationListeners.end(), added) == mAnimationListeners.end())
        mAnimationListeners.push_back(added);
}

void BaseAnimationController::RemoveObserver(IAnimationListener& listener)
{
    std::erase(mAnimationListeners, Ref<IAnimationListener>(&listener));
}

// ---- what it feels, seen at the head

void BaseAnimationController::HandleEffects()
{
    if (!mFlockSheep)
        return;
    // Poison goes before love, as there is room for one effect. Hearts need a love value below
    // -50: -51 shows them, -50 doesn't. Called on each change of clip or face, so the effect
    // follows the feelings from one change to the next.
    if (mFlockSheep->poison.isPoisoned())
        PlayEffect(SheepEffects::kPoision);
    else if (mFlockSheep->love.value() < -50)
        PlayEffect(SheepEffects::kLove);
    else
        StopEffect();
}

void BaseAnimationController::PlayEffect(SheepEffects effect)
{
    // An effect that is already running goes on instead of starting anew with every clip.
    if (effect == mCurrentEffect)
        return;
    StopEffect();
    const bool isLove = effect == SheepEffects::kLove;
    SceneObject* effectTemplate =
        AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("particles", isLove ? "heartParticle" : "poisonBubbleParticle");
    // StopEffect has set mCurrentEffect to kNone by now, so after a failure here the next call
    // tries again.
    if (!effectTemplate || !mSheepHead)
        return;
    mCurrentEffect = effect;
    mAttachedEffect = Copy(effectTemplate, transform()->position(), Quaternion());
    // The parent comes first: the local position below is meant from the head's pivot, which the
    // effect then follows.
    mAttachedEffect->SetParent(mSheepHead->object());
    const Vector3 atPoison = mIsBaby ? Vector3(-0.25f, -0.2f, -0.1f) : Vector3(-0.25f, -0.75f, -0.075f);
    mAttachedEffect->transform()->setLocalPosition(isLove ? Vector3(-0.125f, 0.35f, -0.1f) : atPoison);
}

void BaseAnimationController::StopEffect()
{
    if (mAttachedEffect)
        Destroy(mAttachedEffect);
    mAttachedEffect = nullptr;
    mCurrentEffect = SheepEffects::kNone;
}

int BaseAnimationController::GetHighlightMask() const
{
    const ISheepState* state = mStateMachine ? mStateMachine->GetCurrentState() : nullptr;
    // No highlight while the sheep uses a toy or is in a state that a shop item may not abort.
    // Without a state machine or state it counts as free.
    if (state && (mStateMachine->Is<StateUseToy>() || !state->CanBeAborted(ISheepState::AbortType::kAbortByShopItem)))
        return 0;
    if (mIsBaby)
        return HighlightProperties::HIGHLIGHT_SHEEP_BABY;
    const WoolSizeController* wool = Get<WoolSizeController>();
    const bool isShorn = wool && wool->GetWoolSize() == WoolSizeController::WoolSize::kSizeNone;
    // The masks are bits that add up. Only a sheep known to be shorn loses the hair bit; one
    // without a WoolSizeController keeps it.
    return HighlightProperties::HIGHLIGHT_SHEEP_ADULT | (isShorn ? 0 : HighlightProperties::HIGHLIGHT_SHEEP_WITH_HAIR);
}

// ---- how it looks

void BaseAnimationController::SetSheepColor(SheepColor color, bool saveAsDefault)
{
    TintWool(CustomColor::GetColor(color));
    if (!saveAsDefault)
        return;
    mWoolColor = color;
    CheckForAchievements();
}

void BaseAnimationController::FadeSheepColor(SheepColor startColor, SheepColor targetColor, float percentage, bool saveTargetAsDefault)
{
    TintWool(Lerp(CustomColor::GetColor(startColor), CustomColor::GetColor(targetColor), percentage));
    // This may be set before the fade is over: GetWoolColor then gives the target while the wool
    // still shows the mixture.
    if (saveTargetAsDefault)
        mWoolColor = targetColor;
}

void BaseAnimationController::TintWool(Color color)
{
    if (ColorizableSheep* wool = Get<ColorizableSheep>())
        wool->WoolColorChanged(color);
}

Color BaseAnimationController::GetWoolColor() const { return CustomColor::GetColor(mWoolColor); }

SheepColor BaseAnimationController::RandomColor()
{
    using enum SheepColor;
    // Repeats are weights: white stands here 5 times in 11, so an even pick gives it in about 45%
    // of cases and each other colour in about 9%.
    static constexpr SheepColor colors[] = { kWhite, kDarkBrown, kBlack, kBrightGrey, kWhite, kWhite, kWhite, kBeige, kWhite, kGrey, kBrightOrange };
    return Random::Pick(colors);
}

void BaseAnimationController::GetRandomLook()
{
    const SheepColor color = RandomColor();
    // Saved as the default, so that PrepareLook tints with the same colour at the end of the
    // frame.
    SetSheepColor(color, true);
    if (color == SheepColor::kBlack)
        ChallengeController::OnChallengeProgress<ChallengeBlackSheep>(transform()->position() + Checkmark::OFFSET_SHEEP);
}

void BaseAnimationController::CheckForAchievements()
{
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    // Before Init mFlockSheep isn't known, so an early call from OnActivated ends here. Only males
    // can earn these looks.
    if (!mInitialized || !environments || !mFlockSheep || mFlockSheep->gender() != FlockSheep::SheepGender::Male)
        return;
    static constexpr struct
    {
        Environments environment;
        Hat hat;
        SheepColor color;
        const char* achievement;
    } looks[] = {
        { Environments::kWildWest, Hat::kHatCowboy, SheepColor::kWhite, Achievements::BILLY_THE_SHEEP },
        { Environments::kPirate, Hat::kHatPirate, SheepColor::kBlack, Achievements::CAPTAIN_BLACKBAA },
    };
    // Place, hat and colour must all fit: a white male with kHatCowboy earns the first in
    // kWildWest, but not in kPirate.
    for (const auto& look : looks)
        if (environments->CurrentEnvironment() == look.environment && mCurrentHat == look.hat && mWoolColor == look.color)
            AchievementManager::AddProgress(look.achievement, 1);
}
