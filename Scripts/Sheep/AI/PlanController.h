// PlanController.h
// A sheep's mind. Whenever the sheep has nothing to do it waits a little and then decides: a lamb grows up,
// wool grows, a happy sheep gives a star, the most urgent need is served, or it passes the time somehow.
// What it decided on is a Plan, one at a time.
//
// Others make the sheep do something else through this class too: each start ends the present plan.
#pragma once

#include "Scripts/Items/IItemUser.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/Sheep/AI/Plan.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"

class InputHandler;
class InteractionConnector;
class PlanInteraction;
class SheepMover;

class PlanController : public Behaviour, public IPoolable, public IItemUser
{
public:
    using Target = std::optional<TargetedItem<Item>>;
    using Condition = std::function<bool(const PlanController&)>;

    static constexpr float MIN_SEARCH_RADIUS = 3;
    static constexpr float MAX_SEARCH_RADIUS = 6;
    static constexpr float SEARCH_RADIUS_INCREASE_INTERVAL = 0.5f;
    static constexpr float DEFAULT_HAPPYSTAR_INTERVAL = 5;                  // seconds
    static constexpr float SHORT_HAPPYSTAR_INTERVAL = 1;
    static constexpr float LONG_HAPPYSTAR_INTERVAL_MIN_SHEEP = 30;          // with one sheep
    static constexpr float LONG_HAPPYSTAR_INTERVAL_MAX_SHEEP = 120;         // from so many on:
    static constexpr int MAX_SHEEP_FOR_HAPPY_STAR_INTERVAL = 15;

    // ---- what it has in mind
    Plan* GetCurrentPlan() const { return mCurrentPlan; }
    Plan* StartNewPlan(ClassInfo planType, bool fromGuessIntention, const Target& target);
    template <class T> T* StartNewPlan(bool fromGuessIntention = false, const Target& target = {})
    {
        return static_cast<T*>(StartNewPlan(ClassInfo::Of<T>(), fromGuessIntention, target));
    }
    void StartNewPlanWithState(ClassInfo stateType, const Target& target = {});        // that state alone
    void StopCurrentPlan();
    // With the given sheep, or one nearby. False when there is none.
    template <class T, class Connector> bool StartNewInteractionPlan(PlanController* other, bool fromGuessIntention)
    {
        return StartNewInteractionPlan(ClassInfo::Of<T>(), std::make_shared<Connector>(), other, fromGuessIntention);
    }

    // ---- decisions
    void DecideNewPlan();
    bool CheckTutorial();
    void StartGuessIntention(const Target& planTarget = {});                // what the player wants who dropped it here
    void InterruptPlan(const Target& newTarget);                            // something attractive came near
    void InterruptPlan(ClassInfo newState);
    void WaitSomeTime();                                                    // until the next decision
    void SetMinimumDelayUntilNextPlan(float delay);
    void ResetTimeToNextPlan() { mTimeToNextPlan = 0; }
    void ResetHappystarSpawnTimer() { mHappyStarSpawnTimer = SHORT_HAPPYSTAR_INTERVAL; }
    void forceHappyStar();

    // ---- other sheep
    bool IsAvailable() const;                                               // may be asked to do something
    // The nearest first.
    std::vector<PlanController*> FindAvailableController(float radius, Vector3 startingPoint, const Condition& condition = {}) const;
    static bool CheckLoveValue(const PlanController& other);
    static bool CheckGender(const PlanController& other, FlockSheep::SheepGender gender);

    // ---- to the items that it looks for
    Vector3 GetPosition() const override;
    Vector3 GetOffset(const Item& item) const override;
    Vector3 GetSize() const override;
    float searchRadius = MIN_SEARCH_RADIUS;                                 // wider with each need that isn't served
    FlockSheep* GetSheep() const { return mSheep; }

    void OnDeactivated() override { StopCurrentPlan(); }
    int GetPoolPriority() const override { return 1; }

protected:
    void Created() override;
    void Update() override;

private:
    static const ComponentClass<PlanController> registered;

    bool StartNewInteractionPlan(ClassInfo planType, std::shared_ptr<InteractionConnector> connector,
        PlanController* other, bool fromGuessIntention);
    void OnCurrentPlanSucceded();
    void OnCurrentPlanFailed();
    void EndCurrentPlan();

    bool CheckGrowUp();
    bool CheckHappyStar();
    bool CheckWoolGrowth();
    bool CheckNeeds();
    bool IsReadyToGrowWool() const;
    bool IsHealthFalling() const;
    void WanderInNeed();
    bool StartPlanForNeed(FlockSheep::Needs need);
    template <class T> bool StartPlanWithTarget(const Target& target) { return target && StartNewPlan<T>(false, target); }
    bool IsInLoveWith(const PlanController& other) const;
    bool FindLove();
    void StartRandomPlan();
    void SayItIsTooYoung();
    void Idle();

    Ref<SheepStateMachine> mSheepStateMachine;
    Ref<SheepMover> mSheepMover;
    Ref<FlockSheep> mSheep;
    Ref<InputHandler> mInputHandler;
    Ref<Plan> mCurrentPlan;
    float mTimeToNextPlan = 0;                                              // seconds
    float mHappyStarSpawnTimer = 0;
};
