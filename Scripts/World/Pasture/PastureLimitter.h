// PastureLimitter.h
// The fence at both sides of the pasture. The player buys it farther out, step by step, and each step makes room for
// more sheep. Every environment has a pasture of its own.
//
// A sign at each side offers the next step.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/SavedText.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Shop/CurrencyPrices.h"
#include "Scripts/World/Environments/Environments.h"
#include "Scripts/World/Pasture/AnimatedLimitterObject.h"

#include <map>
#include <optional>

class FlockManager;
class WorldConstraints;

class PastureLimitter : public Behaviour, public ISavegameSerializeable
{
public:
    static constexpr const char* PASTURE_LIMITS_ROOT_NAME = "PastureLimitterRoot";      // holds the posts

    enum class PastureSide
    {
        kSideLeft = 0,
        kSideRight = 1,
    };
    using Prices = std::vector<CurrencyPrices>;
    // One step.
    struct PastureLimit
    {
        float pastureIncrease = 0;                      // how far the fence moves out
        int flockIncrease = 0;                          // so many more sheep may live here
        Prices price;
    };
    // The last step bought on each side; -1: none.
    struct ActiveLimit
    {
        int left = -1;
        int right = -1;
    };
    using Limits = std::map<Environments, ActiveLimit>;

    // ---- what is there to buy
    bool CanIncreasePasture() const;
    bool CanIncreasePasture(PastureSide side) const { return GetNextLimit(side) != nullptr; }
    Prices GetPriceForUpgrade(PastureSide side) const;                  // empty: nothing
    int GetFlockIncreaseOfNextUpgrade(PastureSide side) const;
    int GetNumberOfMaxSheepForMaxPasture() const;                       // with all steps
    bool HasEnoughResourcesToIncreasePasture(PastureSide side) const;

    // ---- buying it
    void OpenPastureIncreasePopup(PastureSide side, SceneObject* follow = nullptr);     // beside that thing, while the game goes on
    void TryToIncreasePasture(PastureSide side);                        // where something is missing, gems help out
    void IncreasePastureSize(PastureSide side);                         // pays with what the player has
    void IncreasePasture(PastureSide side, bool animated);              // for free

    // ---- as it is now
    int GetCurrentLimitLeft() const { return mCurrentLimitLeft; }
    int GetCurrentLimitRight() const { return mCurrentLimitRight; }
    bool PastureGetsUpdated() const { return mIsUpdatingPasture; }      // until then nothing can be bought
    Event<> OnLimitsChanged;
    int mCurrentLimitLeft = -1;
    int mCurrentLimitRight = -1;

    // ---- the signs, once the player knows what they are for
    void SpawnSigns();
    bool signsVisible() const { return mIncreaseSignLeft || mIncreaseSignRight; }
    std::optional<Vector3> GetRightSignWorldPosition() const;

    const Limits& CurrentLimitsPerEnvironment() const { return mCurrentLimitsPerEnvironment; }
    void SetCurrentLimitsPerEnvironment(const Limits& limits) { mCurrentLimitsPerEnvironment = limits; }
    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Start() override;

private:
    static const ComponentClass<PastureLimitter> registered;

    void UpdatePastureLimits();                         // to the steps of this environment
    const std::vector<PastureLimit>& LimitsOf(PastureSide side) const { return side == PastureSide::kSideLeft ? limitsLeft : limitsRight; }
    const PastureLimit* GetNextLimit(PastureSide side) const;
    void StepTo(PastureSide side, int limit);
    void MoveLimit(PastureSide side, const PastureLimit& limit, int direction);
    int RoomWith(int stepsLeft, int stepsRight) const;  // for so many sheep
    void MakeRoomForFlock() const;
    void ShowUnlockedItems() const;

    // ---- PastureLimitterFence.cpp
    void LimitPasture(const WorldConstraints& constraints);
    void RemovePastureLimits();
    void RenewFence();
    Ref<SceneObject>& SignOf(PastureSide side) { return side == PastureSide::kSideLeft ? mIncreaseSignLeft : mIncreaseSignRight; }
    Vector3 PlaceOfSign(PastureSide side) const;
    void RemoveSign(PastureSide side);
    Routine GrowSign(Ref<SceneObject> sign);
    Routine IncreasePastureAnimated(PastureSide side, float offset);
    void AnimateSign(PastureSide side, bool postsMove);
    void ScrollToFence(PastureSide side, float offset) const;
    void StopAnimation();

    int maxFlockSizeOnStart = 0;                        // set in the scene, as the steps
    std::vector<PastureLimit> limitsLeft;
    std::vector<PastureLimit> limitsRight;

    Limits mCurrentLimitsPerEnvironment;
    Ref<SceneObject> mIncreaseSignLeft;
    Ref<SceneObject> mIncreaseSignRight;
    bool mIsUpdatingPasture = false;
    RoutineHandle mIncreasePastureAnimation;
    std::vector<AnimatedLimitterObject> mAnimated;      // posts that move just now
    std::optional<AnimatedLimitterObject> mAnimatedSign;
};

// "2||-1"
SAVED_TEXT(PastureLimitter::ActiveLimit);
