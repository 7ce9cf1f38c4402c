/*
 * Ties named entries of the save file to getters and setters for a lamb's values, needs, plan and
 * look. Most values go straight to the FlockSheep when they are loaded. Wool color and hat are put
 * off to the next frame, and the plan waits in a routine until the whole game is loaded. The hat
 * comes as two separate entries, which are collected in members until ShowHat applies them
 * together.
 */
#include "Scripts/Sheep/BabySheep/SaveLoadBabySheepComponent.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/AI/PlanGuessIntention.h"
#include "Scripts/Sheep/AI/PlanInteraction.h"
#include "Scripts/Sheep/AI/PlanSingleState.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateIdle.h"

namespace
{
using Self = SaveLoadBabySheepComponent;

// Plain fields of the sheep.
template <auto field> auto Plain(const Self& part) { return part.Get<FlockSheep>()->*field; }
// T has to be spelled out in the table, since taking the address of the function gives nothing to
// deduce it from.
template <auto field, class T> void SetPlain(Self& part, T value) { part.Get<FlockSheep>()->*field = value; }

// Its needs: the value goes through the rules of the need, the changes come back as they were.
template <auto need, class Need> void SetNeed(Self& part, const Need& loaded) { loaded.CopyValuesTo(part.Get<FlockSheep>()->*need); }

const std::string& SheepName(const Self& part) { return part.Get<FlockSheep>()->Name(); }
void SetSheepName(Self& part, const std::string& name) { part.Get<FlockSheep>()->SetName(name); }
float LifeTime(const Self& part) { return part.Get<FlockSheep>()->GetLifeTime(); }
void SetLifeTime(Self& part, float seconds) { part.Get<FlockSheep>()->SetLifeTime(seconds); }
FlockSheep::SheepGender Gender(const Self& part) { return part.Get<FlockSheep>()->gender(); }
void SetGender(Self& part, FlockSheep::SheepGender gender) { part.Get<FlockSheep>()->setGender(gender); }
SheepColor WoolColor(const Self& part) { return part.Get<BaseAnimationController>()->GetWoolColorType(); }

// The look needs the whole rig: it changes when everything else was loaded.
void SetWoolColor(Self& part, SheepColor color)
{
    // The setter has returned long before this runs, so the color is captured by value.
    Helper::CallInNextFrame([&part, color] { part.Get<BaseAnimationController>()->SetSheepColor(color, true); }, part);
}
}

// The strings are the keys in the save file: a renamed key no longer matches the games saved
// before. SheepAge and LifeTime are separate values; the first is the statistics field, set as a
// double, the second a float that goes through the sheep's own methods.
const ComponentClass<Self> Self::registered = ComponentClass<Self>("SaveLoadBabySheepComponent")
    .Saved("SheepPosition", &Self::SheepPosition, &Self::SetSheepPosition)
    .Saved("SheepName", &SheepName, &SetSheepName)
    .Saved("SheepAge", &Plain<&FlockSheep::statisticsLifeTime>, &SetPlain<&FlockSheep::statisticsLifeTime, double>)
    .Saved("LifeTime", &LifeTime, &SetLifeTime)
    .Saved("WoolColor", &WoolColor, &SetWoolColor)
    .Saved("Gender", &Gender, &SetGender)
    .Saved("foodValue", &Plain<&FlockSheep::food>, &SetNeed<&FlockSheep::food, CriticalSheepValue>)
    .Saved("waterValue", &Plain<&FlockSheep::water>, &SetNeed<&FlockSheep::water, CriticalSheepValue>)
    .Saved("healthValue", &Plain<&FlockSheep::health>, &SetNeed<&FlockSheep::health, HealthSheepValue>)
    .Saved("loveValue", &Plain<&FlockSheep::love>, &SetNeed<&FlockSheep::love, SheepValue>)
    .Saved("heatValue", &Plain<&FlockSheep::heat>, &SetNeed<&FlockSheep::heat, HeatSheepValue>)
    .Saved("sleepValue", &Plain<&FlockSheep::energy>, &SetNeed<&FlockSheep::energy, EnergySheepValue>)
    .Saved("poisonValue", &Plain<&FlockSheep::poison>, &SetNeed<&FlockSheep::poison, PoisonSheepValue>)
    .Saved("mood", &Plain<&FlockSheep::mood>, &SetPlain<&FlockSheep::mood, float>)
    .Saved("wool", &Plain<&FlockSheep::wool>, &SetPlain<&FlockSheep::wool, float>)
    .Saved("reviveCount", &Plain<&FlockSheep::reviveCount>, &SetPlain<&FlockSheep::reviveCount, int>)
    .Saved("CurrentSheepPlan", &Self::CurrentSheepPlan, &Self::SetCurrentSheepPlan)
    .Saved("CurrentHat", &Self::CurrentHat, &Self::SetCurrentHat)
    .Saved("CurrentHatType", &Self::CurrentHatType, &Self::SetCurrentHatType);

Vector3 Self::SheepPosition() const { return transform()->position(); }

void Self::SetSheepPosition(Vector3 position)
{
    transform()->setPosition(position);
}

// Two sheep don't find together again.
ClassInfo Self::CurrentSheepPlan() const
{
    const Plan* plan = Component::Get<PlanController>()->GetCurrentPlan();
    // A sheep without a plan, or in the middle of something with a partner, is saved with
    // PlanGuessIntention, so after loading it turns to an item close by.
    return plan && !As<PlanInteraction>(const_cast<Plan*>(plan)) ? plan->classInfo() : ClassInfo::Of<PlanGuessIntention>();
}

void Self::SetCurrentSheepPlan(ClassInfo plan)
{
    // An unknown plan is only logged and the sheep starts none. PlanSingleState is skipped because
    // its stateType isn't among the saved entries, and without that it has nothing to run.
    if (!plan.Is<Plan>())
        LogWarning("The saved game has an unknown plan for " + name());
    else if (plan != ClassInfo::Of<PlanSingleState>())
        StartRoutine(StartPlanWhenLoaded(plan));
}

Routine Self::StartPlanWhenLoaded(ClassInfo plan)
{
    // Checks once per frame, and doesn't wait at all when there is no save game manager.
    while (GlobalGameObjects::SaveGameManager() && !GlobalGameObjects::SaveGameManager()->FinishedLoading())
        co_await NextFrame();
    const auto* states = Component::Get<SheepStateMachine>();
    auto* mind = Component::Get<PlanController>();
    // The sheep may have found something to do while the game was loading. A running plan, or a
    // state other than idle, takes precedence over the saved plan.
    const bool hasNothingToDo = !mind->GetCurrentPlan() && (!states->GetCurrentState() || states->Is<StateIdle>());
    if (hasNothingToDo)
        mind->StartNewPlan(plan, false, {});
}

HatSpriteProvider::Hat Self::CurrentHat() const { return Component::Get<BaseAnimationController>()->GetHatSprite(); }

void Self::SetCurrentHat(HatSpriteProvider::Hat hat)
{
    // Hat and type are loaded one after the other. Each setter stores its half and puts ShowHat
    // off, so when both come in the same frame the order doesn't matter.
    mCurrentHat = hat;
    Helper::CallInNextFrame([this] { ShowHat(); }, *this);
}

AnimatedSprite::HatType Self::CurrentHatType() const { return Component::Get<BaseAnimationController>()->GetHatType(); }

void Self::SetCurrentHatType(AnimatedSprite::HatType type)
{
    // The other half of the pair; ShowHat is scheduled here as well, in case this entry comes
    // last.
    mCurrentHatType = type;
    Helper::CallInNextFrame([this] { ShowHat(); }, *this);
}

void Self::ShowHat()
{
    // Reads both members when it runs, not when it was scheduled, so a second call just applies
    // the same pair again. If one entry was absent, its default value is used.
    Component::Get<BaseAnimationController>()->SetHatSprite(mCurrentHat, mCurrentHatType);
}
