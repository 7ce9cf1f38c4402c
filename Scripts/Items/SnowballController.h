// SnowballController.h
// A ball of snow with a sheep inside. It grows while it rolls, wobbles when its time runs out, and bursts: the sheep
// is back. A tap, lightning or a hard bump free it at once.
//
// Two of them make a snowman. The clock of the lower one counts for both.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/Highlightable.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Sheep/SheepSaveData.h"

#include <optional>

class ActivateParticlesByValue;
class BounceOnTap;
class ColorizableObject;
class ModularInputHandler;
class PhysicObject;
class ShadowMeshGenerator;

// What makes a snowman of two balls. All snowballs have the same ones.
struct SnowmanVariation
{
    std::string name;
    std::vector<Ref<SceneObject>> partsTop;             // shown on the ball that is the head
    std::vector<Ref<SceneObject>> partsBottom;
};

class SnowballController : public Behaviour, public Highlightable, public ISavegameSerializeable, public IPoolable
{
public:
    NAMED_ENUM(FlipState,
        kStateUnhandled = 0,
        kStateFlippedLeft = 1,
        kStateFlippedRight = 2,
    );
    NAMED_ENUM(StackState,
        kStateNotStacked = 0,
        kStateStackedTop = 1,
        kStateStackedBottom = 2,
    );
    static constexpr float SECONDS_TO_WOBBLE = 4;       // before it bursts
    static constexpr float WOBBLE_INTENSITY = 10;       // degrees, at the end
    static constexpr float MIN_VELOCITY_TO_POPOUT_ON_COLLISION = 2.5f;

    void InitWithSheep(SceneObject* sheep);             // keeps what makes up that sheep
    const SheepSaveData* sheepData() const { return mSheepData ? &*mSheepData : nullptr; }
    SceneObject* SpawnSheep(Vector3 position);          // the sheep as it went in, but older; none when the pool has none
    void PopOut(bool addHorizontalForce);
    void HitByThunder();

    // ---- in the player's hand
    bool IsBaby() const { return mSheepData && mSheepData->isBaby; }    // a lamb's ball: the smaller one
    void ClampTimer();                                  // the sheep doesn't come out right now
    void SetNewRandomWobbleTime();
    void OnTapped() { Burst(); }
    void SetChild(SnowballController* other);           // becomes the top of the snowman that they make
    void UnStack();                                     // the snowman falls apart
    StackState stackState() const { return mStackState; }

    Ref<ActivateParticlesByValue> mRollParticle;        // the trail behind it
    float farRollTimer = 0;                             // seconds until it counts as a far roll; 0: it did, or doesn't roll

    static void Reset();                                // the scene is loaded anew: no snowman stands

    int GetHighlightMask() const override;
    void OnLoad(const AttributeKinds&) override;
    void OnActivated() override;
    void OnDeactivated() override;
    void OnCreated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Update() override;
    void ContactBegan(Collider& other) override;

private:
    static const ComponentClass<SnowballController> registered;
    bool IsHeld() const;
    float TimeToPopOut() const;
    float WobbleAngle();
    void Tilt(float angle);
    void UpdateScale(float interpolation);
    void CountFarRoll(float seconds);
    void PassRamp();
    void JumpOffRamp();
    void MakeNoise(bool held);
    void ShowTrail() const;
    bool RollsOutOfWorld() const;
    bool LiesOutside() const;
    void Burst();                                       // with its partner
    void OnStateChanged(StateHandler::State previous, StateHandler::State current);
    void WasHit(const SceneObject& other);
    void GiveEverythingTo(SceneObject& sheep) const;

    int ChooseVariation() const;
    void SetupStacking(SnowballController& partner, StackState state, int variation);
    void SetSnowmanParts(bool active);
    void FlipToState(FlipState state);
    void RestoreSnowman(int64_t top);
    void RefreshColors();

    // Set in the template.
    float timeToPopOutUnstacked = 10;                   // seconds on the ground
    float timeToPopOutStacked = 10;
    Ref<SceneObject> stackAnchor;                       // where the head of a snowman sits
    float heatModifier = 0;                             // how much colder the sheep comes out,
    float minHeatValue = 0;                             // but not below this,
    float durationForMaxHeatUpdate = 1;                 // after so many seconds inside
    std::vector<SnowmanVariation> snowmanVariations;
    Vector3 targetScale = Vector3::one();               // fully grown

    // Saved.
    std::optional<SheepSaveData> mSheepData;
    float popoutTime = 0;                               // seconds on its clock
    float lifetime = 0;                                 // since the sheep went in
    int64_t stackedSnowballId = -1;                     // of the ball on top of it
    int currentVariationIndex = -1;
    FlipState flipState = FlipState::kStateUnhandled;
    StackState mStackState = StackState::kStateNotStacked;

    static std::vector<int> mUsedVariations;            // how many snowmen show each variation

    Ref<SnowballController> mStackedSnowball;           // the other half of the snowman
    Ref<PhysicObject> mPhysicObject;
    Ref<ModularInputHandler> mInputHandler;
    Ref<BounceOnTap> mBounce;
    Ref<ShadowMeshGenerator> mShadow;
    Ref<ColorizableObject> mColorizable;
    Vector3 mDefaultScale = Vector3::one();
    float mScaleInterpolation = 0;                      // 1: fully grown
    float mNextRandomWobbleTime = 0;                    // on its clock
    bool mIsInFlock = false;                            // its sheep counts
    bool mHadUserInput = false;
    bool mCollided = false;                             // hard enough to burst
    bool mHasJumped = false;                            // off a ramp; until it's back on the ground
    bool mCollidedWithRamp = false;                     // its sheep has been over one
    SoundHandle mRollSound;
};
