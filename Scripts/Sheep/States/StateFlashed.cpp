/*
 * Shows a sheep struck by lightning as a skeleton for a fixed time and then decides whether it
 * lives. The bones are a pooled object that stands in for the sheep's body, which is switched off
 * meanwhile. ShowBones and HideBones belong together: whichever way the state ends, the bones must
 * go and the body must come back. Long presses stay disabled throughout.
 */
#include "Scripts/Sheep/States/StateFlashed.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/LightningController.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateDying.h"
#include "Scripts/Sheep/States/StateLanding.h"
#include "Scripts/World/ColorZones/ColorizableSheep.h"

const ComponentClass<StateFlashed> StateFlashed::registered = StateClass<StateFlashed>("StateFlashed");

void StateFlashed::BeginState(ISheepState*)
{
    mTimeFlashed = LightningController::TIME_FLASHED;
    mLongPress = Get<LongPressable>();
    mLongPress->EnableLongpress(false);
    Get<SheepMover>()->StopMovement();
    mSheepAnimationController->ForcePlayAnimation(Animations::BodyIdleSeparated);
    ShowBones();
    mSheepEventController->Throw("OnSheepFlashed");
    AchievementManager::AddProgress(Achievements::GOD_OF_THUNDER, 1);
}

void StateFlashed::EndState(ISheepState*)
{
    // GoOn has done this already if the time ran out; here it serves a state that was cut short.
    HideBones();
    mLongPress->EnableLongpress(true);
    (mTimeFlashed <= 0 ? OnStateSucceded : OnStateFailed)();
}

void StateFlashed::Destroyed()
{
    // If the sheep itself is destroyed, the bones are destroyed with it instead of going back to
    // the pool.
    ISheepState::Destroyed();
    if (mBones)                                                 // everything ends
        Destroy(mBones);
}

void StateFlashed::ShowBones()
{
    mBones = ObjectPool::GetInstance().GetObject(ObjectPool::ObjectType::kSheepLightning, 0, false, false, transform()->position());
    // Without bones the body stays visible; hiding it first would leave nothing to see.
    if (!mBones)
        return;
    // The bones exist only for this state, so they must not end up in a saved game.
    mBones->Get<SaveGameObjectPool>()->save = false;
    // Takes over the size and, through a negative x, the side the sheep faces.
    mBones->transform()->setLocalScale(transform()->localScale());
    mBones->Get<Animator>()->Play(Random::Chance(0.5f) ? "man_flashed_01" : "man_flashed_02");
    mChild = GetSheepPart<SheepPartBody>();
    if (mChild)
        mChild->setActive(false);
}

void StateFlashed::HideBones()
{
    // The reference is emptied as the bones are handed back, so that Destroyed can't destroy an
    // object that belongs to the pool again.
    ObjectPool::GetInstance().PoolObject(std::exchange(mBones, {}), ObjectPool::ObjectType::kSheepLightning, 0, false);
    if (mChild)
        mChild->setActive(true);
}

void StateFlashed::AfterUpdateState()
{
    mLongPress->EnableLongpress(false);                         // the end of a press allows it again
    mTimeFlashed -= Time::DeltaTime();
    if (mTimeFlashed <= 0)
        GoOn();
}

// Health exactly at the limit is deadly too.
bool StateFlashed::IsDeadly() const { return mFlockSheep->health.value() <= SheepValue::LIMIT_LETHAL; }

void StateFlashed::GoOn()
{
    // The body has to be back before its colour is updated and the next state animates it.
    HideBones();
    if (auto* look = Get<ColorizableSheep>())
        look->UpdateColor(true);
    if (!IsDeadly())
        return mSheepStateMachine->Force<StateLanding>([](StateLanding& landing) { landing.playLightningAnimation = true; });
    // Set before the plan starts, so that it already holds when StateDying reports the death.
    mFlockSheep->wasKilledByFlash = true;
    Get<PlanController>()->StartNewPlanWithState(ClassInfo::Of<StateDying>());
}
