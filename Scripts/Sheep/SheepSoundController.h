// SheepSoundController.h
// A sheep's voice and noises. It has a voice of its own, bleats as it feels, and neither talks over
// itself nor repeats at once what another of the flock just said.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"

class BaseAnimationController;
class FlockSheep;

class SheepSoundController : public Behaviour, public IPoolable
{
public:
    enum class SheepSoundType : int;                            // SheepSoundType.h
    enum class SheepSoundCategory
    {
        kVocal = 0,
        kInputReaction = 1,
        kIdleSounds = 2,
        kOthers = 3,
    };
    static constexpr float MIN_DELAY_BETWEEN_VOCALS = 1;        // seconds, for the whole flock
    static constexpr float MIN_DELAY_BETWEEN_VOCALS_SELECT = 5;
    static constexpr float MIN_DELAY_BETWEEN_LESS_IMPORTANT_VOCALS = 5;
    static constexpr float MIN_DELAY_BETWEEN_SOUNDS = 0;

    // Not while the sheep still makes a noise of the same category, or too soon after another sheep did the
    // same. No variation: one by chance.
    void PlaySound(SheepSoundType type, const std::string& variation = "");
    void PlaySoundDelayed(SheepSoundType type, float delay, const std::string& variation = "");    // replaces the one that waits
    void StopSound();
    void StopSound(SheepSoundType type);
    void EndClip(SheepSoundType type);                          // that had this sound; what the sheep says by now goes on
    bool IsPlayingSound() const;

    void SelectVoice();                                         // by age and gender, one of several

    static SheepSoundCategory GetCategoryForSoundType(SheepSoundType type);
    static float GetSoundIntervalForSoundType(SheepSoundType type);
    std::string GetNameForType(SheepSoundType type) const;      // of the sound group

    void OnActivated() override;
    void OnDeactivated() override;
    void OnCreated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Destroyed() override;

private:
    void PlayAtAnchor(const std::string& group, const std::string& variation);
    Routine PlayLater(SheepSoundType type, float delay, std::string variation);
    Routine MoveAnchor();
    static const ComponentClass<SheepSoundController> registered;

    Ref<FlockSheep> mFlockSheep;
    Ref<BaseAnimationController> mAnimController;
    std::string mPrefix;                                        // of the voice: "FemaleVocals_"
    std::string mSuffix;                                        // "_02"
    Ref<SceneObject> mStoppableSound;                           // where its sounds hang; follows the sheep while it's heard
    RoutineHandle mSoundDelayed;
    RoutineHandle mTransformUpdateAction;
    float mSoundStop = 0;                                       // when it falls silent, in the scene's time
    float mTransformUpdateTime = 0;                             // how long the anchor follows
    SheepSoundType mLastPlayed{};
    SheepSoundType mDelayed{};
};
