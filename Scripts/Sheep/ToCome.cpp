// Until the sheep itself, its mover and its states have their sources: delete what yours defines, and the file with the last.
#include "Engine/Core/ComponentClass.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
void FlockSheep::OnCreated() {}
void FlockSheep::OnActivated() {}
void FlockSheep::OnDeactivated() {}
void FlockSheep::Reset() {}
void FlockSheep::Start() {}
void FlockSheep::AfterUpdate() {}
void FlockSheep::Disabled() {}
void FlockSheep::Destroyed() {}
float FlockSheep::moodModified() { return mood; }
bool FlockSheep::HasNeeds() const { return food.value() < -50; }
void FlockSheep::setGender(SheepGender g) { _gender = g; OnGenderChanged(); }
const ComponentClass<FlockSheep> FlockSheep::registered = ComponentClass<FlockSheep>("FlockSheep");

// The same for plans, events, and what sheep eat and push.
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/SheepTargetProp.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/AI/PlanMoveRandomly.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/World/PhysicObject.h"
bool FlockSheep::IsBaby() const { return false; }
std::vector<FlockSheep::Needs> FlockSheep::GetNeedsByImportance(float) const { return {}; }
void FlockSheep::SetThoughtBubbleVisibilty(bool) {}
void SheepEventController::Throw(std::string_view) {}
void SheepEventController::Throw(std::string_view, const Contacts&) {}
void Plan::Created() {}
void Plan::DestroyPlan() {}
void PlanMoveRandomly::ExecutePlan() {}
Vector3 PlanController::GetPosition() const { return {}; }
Vector3 PlanController::GetOffset(const Item&) const { return {}; }
Vector3 PlanController::GetSize() const { return {}; }
void PlanController::OnCreated() {}
void PlanController::Update() {}
void PlanController::StopCurrentPlan() {}
Plan* PlanController::StartNewPlan(ClassInfo, bool, const Target&) { return nullptr; }
std::vector<PlanController*> PlanController::FindAvailableController(float, Vector3, const Condition&) const { return {}; }
void PlanController::InterruptPlan(ClassInfo) {}
void PlanController::StartGuessIntention(const Target&) {}
void PlanController::SetMinimumDelayUntilNextPlan(float) {}
ClassInfo PlanTarget::GetDefaultAction(bool) const { return {}; }
Vector2 PlanTarget::GetOffset(bool) const { return {}; }
bool Item::GetTargetPosition(const IItemUser*, Vector3&) const { return false; }
bool SheepTargetProp::CanBeUsed(Vector3) const { return false; }
void SheepTargetProp::Start() {}
void Consumable::Consume(FlockSheep*, float) {}
void Consumable::DeleteIfBelowMinimumValue() {}
void Consumable::OnDeactivated() {}
Vector2 Consumable::GetOffset(bool) const { return {}; }
void PhysicObject::AddForce(Vector3) {}
void PhysicObject::Reset() {}
void PhysicObject::Start() {}
void PhysicObject::Update() {}
void PhysicObject::ContactBegan(Collider&) {}
void PhysicObject::ContactEnded(Collider&) {}
void Consumable::CheckDie() {}
