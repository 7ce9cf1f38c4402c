// FlockSheep.h
// A sheep: what it needs, how it feels, how its wool grows, its name, sex and age. Frame by frame the needs
// turn into mood, wool and health, and the most urgent one shows above its head.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/NamedEnum.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/Sheep/Needs/CriticalSheepValue.h"
#include "Scripts/Sheep/Needs/EnergySheepValue.h"
#include "Scripts/Sheep/Needs/HealthSheepValue.h"
#include "Scripts/Sheep/Needs/HeatSheepValue.h"
#include "Scripts/Sheep/Needs/PlaySheepValue.h"
#include "Scripts/Sheep/Needs/PoisonSheepValue.h"
#include "Scripts/Sheep/WoolSizeController.h"

#include <array>
#include <string>
#include <vector>

class BaseAnimationController;
class FlockManager;
class ModularInputHandler;
class SheepEventController;
class SheepNameDisplay;
class SheepStateMachine;
class ThoughtBubble;

class FlockSheep : public Behaviour, public IPoolable, public IResetable
{
public:
    using Needs = SheepNeeds;
    NAMED_ENUM(SheepGender,
        Male = 0,
        Female = 1,
    );

    static constexpr float WOOL_MIN = -15;
    static constexpr float WOOL_MAX = 15;                       // enough to grow by one size
    static constexpr float BABY_TIME_UNTIL_GROW_UP = 300;       // seconds of its life
    static constexpr float MOOD_BONUS_FALLING = 10;
    static constexpr float MOOD_BONUS_ROLLING = 10;
    static constexpr float MOOD_BONUS_NEEDRESOLVED = 25;
    static constexpr float HEALTH_BONUS_NEEDRESOLVED = 15;

    // ---- who it is
    const std::string& Name() const;                            // its key in the texts: "T_NAME_FEMALE_07"
    void SetName(const std::string& name);
    SheepGender gender() const { return _gender; }
    void setGender(SheepGender gender);
    bool isGenderSet() const { return mIsGenderSet; }
    Event<> OnGenderChanged;
    bool IsBaby() const;
    float GetLifeTime() const { return mLifeTime; }             // seconds of this life; a lamb grows up by it
    void SetLifeTime(float seconds) { mLifeTime = seconds; }
    void GrowUp();                                              // a lamb, now
    bool IsAboutToDie() const { return mSheepIsAboutToDie; }
    void OnSheepDied();                                         // it leaves the flock for good
    int GetCauseOfDeath() const;                                // for its tombstone

    // ---- what it needs
    CriticalSheepValue food;
    CriticalSheepValue water;
    HeatSheepValue heat;
    PoisonSheepValue poison;
    HealthSheepValue health;
    SheepValue love;
    EnergySheepValue energy;
    PlaySheepValue playValue;
    const std::array<SheepValue*, 8>& GetSheepValues() const { return mSheepValues; }
    bool HasNeeds() const;
    bool IsSheepTroubled() const;                               // hungry or thirsty
    std::vector<Needs> GetNeedsByImportance(float limit) const; // those below the limit, the most urgent first

    void InitSheepValues();                                     // what they are now is what Reset brings back
    void ConstrainValues();                                     // which of them tutorials hold up
    void StopDecreasingValues() { mDecreaseValues = false; }    // while it sleeps
    void StartDecreasingValues() { mDecreaseValues = true; }

    // ---- how it feels and looks
    float mood = 0;                                             // -100..100
    float moodModified();                                       // as it shows: a sick sheep isn't happy
    bool CanSpawnHappyStar() const;
    float wool = 0;                                             // how far the next size has grown
    WoolSizeController::WoolSize GetWoolSize() const;
    bool IsLookingIntoCamera() const;
    ModularInputHandler* GetInputHandler() const;

    // ---- the one need that it shows in a thought bubble; few sheep of a flock may show one at a time
    SheepValue* attentionValue = nullptr;                       // one of its own values
    void RequestAttentionSlot(SheepValue& value);
    void ReleaseAttentionSlot(SheepValue* value);
    void SetThoughtBubbleVisibilty(bool visible);               // the present state allows it
    void SetThoughtBubbleForbidden(bool isForbidden);           // something else shows above the sheep
    SceneObject* thought() const;                               // the bubble above it, with a need or a wish

    int reviveCount = 0;                                        // how often it came back from its tombstone
    double statisticsLifeTime = 0;                              // seconds; its age in the records. Days of play add up in it
    float energyFactor = 1;                                     // how fast it tires in its present state
    float animationConsumeFactor = 1;                           // how much it eats at a time; set in the template
    bool wasKilledByFlash = false;

    // ---- the pool
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 2; }          // before the other components of a sheep
    void Reset() override;

protected:
    void Created() override;
    void Start() override;
    void AfterUpdate() override;
    void Disabled() override;
    void Destroyed() override;

private:
    struct Effects;                                             // of all needs together
    static const ComponentClass<FlockSheep> registered;

    Effects StepValues(float seconds, float lossFactor);
    void StepMood(const Effects& effects, float seconds);
    void StepWool(const Effects& effects, float seconds);
    void StepHealth(const Effects& effects, float seconds);
    void StepHeat(float seconds, float lossFactor);
    void StepEnergy(float seconds);
    void StepLove(float seconds);
    void StepAttention(SheepValue& worst);
    void StepAge(float seconds);

    void EnjoyFalling();
    void EnjoyRolling();
    void Enjoy(float& bonus, float reduction);

    void CreateThoughtBubble(SheepValue& value);
    void DestroyThoughtBubble();
    Routine ShowThoughtBubble();
    Routine KillSheep();

    std::array<SheepValue*, 8> mSheepValues{ &food, &water, &heat, &health, &love, &energy, &poison, &playValue };
    SheepGender _gender = SheepGender::Male;
    bool mIsGenderSet = false;
    bool mDecreaseValues = true;
    float mLifeTime = 0;
    bool mSheepIsAboutToDie = false;

    // How much fun it is to fall and to roll: mood per second. It wears off and comes back.
    float moodBonusFalling = MOOD_BONUS_FALLING;
    float moodBonusRolling = MOOD_BONUS_ROLLING;
    float moodBonusReductionFalling = 1;
    float moodBonusReductionRolling = 1;
    float moodBonusRecoveryFalling = 0.1f;
    float moodBonusRecoveryRolling = 0.1f;

    // Per second; set in the template.
    float heatDecreaseAtNightPerSecond = 1.5f;
    float energyDecreaseAtNightPerSecond = 0.5f;
    float energyDecreaseAtDayPerSecond = 0.1f;

    Ref<ThoughtBubble> mThoughtBubble;
    float mThoughtBubbleTimer = 0;                              // until it next shows or hides
    bool mThoughtBubbleAllowed = true;
    bool mThoughtBubbleProhibited = false;

    Ref<FlockManager> mFlockManager;                            // none before the first start
    Ref<SceneObject> mSheepPartHead;
    Ref<SheepNameDisplay> mSheepNameDisplay;
    Ref<WoolSizeController> mWoolSizeController;
    Ref<ModularInputHandler> mInputHandler;
    Ref<SheepStateMachine> mStateMachine;
    Ref<BaseAnimationController> mAnimationController;
};
