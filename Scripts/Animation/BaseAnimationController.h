// BaseAnimationController.h
// Shows what a sheep does and how it looks. States, the mover and items ask for entries of Animations;
// lambs, hat wearers and moods get their own variant. The change is seen when all updates of the frame
// have run, so the last one who asks wins.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Maths/Color.h"
#include "Scripts/Animation/AnimatedSprite.h"
#include "Scripts/Animation/Animations.h"
#include "Scripts/Animation/IAnimationListener.h"
#include "Scripts/Animation/SheepColor.h"
#include "Scripts/Interact/Highlightable.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Sheep/HatSpriteProvider.h"
#include "Scripts/Sheep/SheepSoundController.h"

class Animator;
class FlockSheep;
class Material;
class SheepStateMachine;

class BaseAnimationController : public Behaviour, public Highlightable, public ISavegameSerializeable, public IPoolable
{
public:
    using Hat = HatSpriteProvider::Hat;
    using HatType = AnimatedSprite::HatType;
    using HatOrientation = HatSpriteAnimationData::HatOrientation;

    static constexpr int BASE_ANIMATION_LAYER = 0;
    static constexpr int HEAD_ANIMATION_LAYER = 1;
    static const int animatorParamterHashForwardMovement;       // 0 forwards, 1 backwards; set by the mover
    static const int animatorParameterHashToyBlending;          // set by the toys' states

    struct AnimationSound
    {
        SheepSoundController::SheepSoundType soundType;
        float delay = 0;                                        // seconds
        float delayHappy = -1;                                  // -1: like 'delay'
        float delayAngry = -1;
        bool stopOnAnimationChange = false;
        std::string variation;                                  // "": by chance
    };
    enum class SheepEffects
    {
        kNone = 0,
        kPoision = 1,
        kLove = 2,
    };

    // ---- what it does
    void PlayAnimation(const AnimationData& animation) { SetAnimation(animation, false); }
    void ForcePlayAnimation(const AnimationData& animation) { SetAnimation(animation, true); }      // without a fade
    void SetAnimation(const AnimationData& animation, bool forced);
    void PlayHeadAnimation(const AnimationData& animation);     // at once; seen while the body's clip leaves the head free

    // As this sheep shows it: seconds. 0 when a lamb has nothing like it.
    float GetAnimationDuration(const AnimationData& animation) const;
    int GetAnimationHash(const AnimationData& animation) const;
    const std::string& GetAnimationName(const AnimationData& animation) const;

    const AnimationData* currentAnim() const { return mCurrentAnim; }       // what is shown: a lamb's or hat wearer's own
    Event<const AnimationData*, const AnimationData&> animationChangedCallback;        // old and new, before the change

    void SetFloat(int parameter, float value);
    float GetFloat(int parameter) const;
    void AddObserver(IAnimationListener& listener);             // once
    void RemoveObserver(IAnimationListener& listener);

    // Bubbles or hearts at the head, as the sheep feels.
    void HandleEffects();
    void PlayEffect(SheepEffects effect);
    void StopEffect();

    void FreezeSheep(bool freeze);                              // nothing of it moves any more
    int GetHighlightMask() const override;

    // ---- how it looks
    void SetSheepColor(SheepColor color, bool saveAsDefault);
    void FadeSheepColor(SheepColor startColor, SheepColor targetColor, float percentage, bool saveTargetAsDefault);
    SheepColor GetWoolColorType() const { return mWoolColor; }
    Color GetWoolColor() const;
    Hat GetHatSprite() const { return mCurrentHat; }
    HatType GetHatType() const { return mHatType; }
    virtual void SetHatSprite(Hat hat, HatType type) = 0;
    virtual bool IsLookingIntoCamera() const = 0;
    virtual void GetRandomLook();
    virtual void CheckForAchievements();                        // some looks are worth one

    bool isBaby() const { return mIsBaby; }
    Material* sharedMaterial() const { return mSharedMaterial; }       // of all its pictures

    // ---- a pose that a debug save keeps
    std::string saveEditorAnimationClip() const;                // "": none is known
    void setSaveEditorAnimationClip(const std::string& clip) { mClipName = clip; }
    std::string saveEditorHeadAnimationClip() const;
    void setSaveEditorHeadAnimationClip(const std::string& clip);
    bool flipSheep() const;                                     // it looks to the right
    void setFlipSheep(bool flip);
    void OnLoad(const AttributeKinds& kinds) override;

    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Created() override;
    void Start() override;
    void AfterUpdate() override;

    virtual void Init();                                        // once; whatever needs the rig calls it first
    virtual Routine PrepareLook();
    void FindParts();
    void TintWool(Color color);
    static SheepColor RandomColor();                            // mostly white

    bool mRandomizeOnStart = false;                             // set in the template, as the next two
    Ref<Material> mSharedMaterial;                              // see sharedMaterial
    bool mIsBaby = false;

    Ref<Animator> mAnimator;
    Ref<SheepStateMachine> mStateMachine;
    Ref<FlockSheep> mFlockSheep;
    Ref<SheepSoundController> mSoundController;
    Ref<Transform> mSheepHead;                                  // the head's pivot
    bool mInitialized = false;

    SheepColor mWoolColor = SheepColor::kWhite;
    Hat mCurrentHat{};
    HatType mHatType = HatType::kNone;

private:
    static const AnimationData* BabyAnimation(const AnimationData& animation);     // none: lambs do nothing like it
    static const AnimationData* HatAnimation(const AnimationData& animation);      // none: it's the same with a hat
    static const AnimationSound* SoundOf(const AnimationData& animation);
    const AnimationData* VariantOf(const AnimationData& animation) const;
    void PlaySoundForAnimation(const AnimationData& next, const AnimationData* current);
    void RetryTargetAnimation();
    float Mood() const;
    static const ComponentClass<BaseAnimationController> registered;

    const AnimationData* mCurrentAnim = nullptr;
    const AnimationData* mTargetAnim = nullptr;                 // as asked for
    float mAnimDuration = 0;                                    // seconds since the change
    int mNextAnimationHash = 0;
    bool mDirty = false;                                        // the change isn't seen yet
    bool mNextAnimationShouldCrossfade = false;
    std::vector<Ref<IAnimationListener>> mAnimationListeners;

    Ref<SceneObject> mAttachedEffect;
    SheepEffects mCurrentEffect = SheepEffects::kNone;

    std::string mClipName;
    mutable std::string mEditorHeadAnimationClip;               // the last that was seen
    float mEditorAnimationTime = 0;                             // in lengths of the clip
    float mEditorHeadAnimationTime = 0;
    bool mFreezeSheep = false;
};
