// StoveDecayHandler.h
// The stove: its fire burns down by stages until somebody puts more wood on. Each fire costs the stove a little; at
// last it breaks like any other prop.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Items/DecayHandler.h"

class LightMeshGenerator;
class LightZone;
class SphereCollider;

class StoveDecayHandler : public DecayHandler
{
public:
    NAMED_ENUM(Stage,
        BIG = 0,
        SMALL = 1,
        EMBER = 2,
        OFF = 3,
        BROKEN = 4,
        NONE = 5,
    );
    struct StageParams
    {
        Stage mStage = Stage::NONE;
        bool mIsTimed = false;                          // it ends by itself,
        float mStageMinTime = 0;                        // after so many seconds
        float mStageMaxTime = 0;
        std::string mStageExitTrigger;                  // of the animator
        Stage mExitStage = Stage::NONE;                 // what follows
        float mLightMeshSize = 0;                       // width of the pool of light
    };
    static constexpr int WOOD_FOR_FIRE = 5;

    Stage currentStage() const { return mCurrentStage; }
    bool IsBurning() const { return mCurrentStage == Stage::BIG || mCurrentStage == Stage::SMALL; }

    void OnActivated() override;
    void OnDeactivated() override;
    void OnLoad(const AttributeKinds& kinds) override;
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;

protected:
    void Enabled() override;
    void Disabled() override;
    void OnDecayed() override {}
    void OnBuildDone() override;

private:
    static const ComponentClass<StoveDecayHandler> registered;

    void EnableStove();
    void DisableStove();
    const StageParams* Find(Stage stage) const;
    void ForceStage(const StageParams& row);            // at once: after loading, or when it was moved
    void Begin(const StageParams& row);
    void Light();                                       // a new fire
    Routine Burn(const StageParams* row, bool setCurrentStage);
    void FadeLight(const StageParams& row);
    Routine ChangeLightMeshSize(float newSize);
    void SetLightSize(Vector2 size) const;
    void SetHeat(bool burns);
    void ToggleFireSound(bool enable);
    void PlaySound(const std::string& variation) const;
    void OnStateChanged(StateHandler::State previous, StateHandler::State current);

    void OfferWood();
    void Rebuild_Accept();
    void Rebuild(int gems);                             // puts wood on; gems stand in for what is missing

    // Set in the template.
    std::vector<StageParams> mStages;
    float mLightMeshTransitionTime = 0;                 // seconds
    int mRebuildTimes = 0;                              // so many fires before the last one

    Stage mCurrentStage = Stage::NONE;                  // saved, as the next one
    float mCurrentStageTimeLeft = -1;                   // seconds; below 0: none is counted
    bool mEnableAfterLoad = false;
    bool mPlayFireLoopOnStateChange = false;            // the fire is heard again when the game goes on

    Ref<LightMeshGenerator> mLightMeshGenerator;
    Ref<LightZone> mLightZone;
    Ref<SphereCollider> mCollider;
    RoutineHandle mStageRoutine;
    RoutineHandle mLightRoutine;
};
