// Until the sheep itself, its mover and its states have their sources: delete what yours defines, and the file with the last.
#include "Engine/Core/ComponentClass.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"

// The same for plans, events, and what sheep eat and push.
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/SheepTargetProp.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/AI/PlanMoveRandomly.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/World/PhysicObject.h"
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
uint32_t Item::DefaultLayers() { return 0; }
std::vector<Collider*> Item::CollidersAround(Vector3, float, uint32_t) { return {}; }
Item* Item::BehindCollider(const Collider&) { return nullptr; }
std::vector<TargetedItem<Consumable>> Consumable::FindFood(float, Vector3, const IItemUser*) { return {}; }
std::vector<TargetedItem<Consumable>> Consumable::FindWater(float, Vector3, const IItemUser*) { return {}; }
