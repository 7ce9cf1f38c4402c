// Until the sheep itself, its mover and its states have their sources: delete what yours defines, and the file with the last.
#include "Engine/Core/ComponentClass.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/TargetState.h"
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
void SheepMover::TurnAround(bool, bool, const AnimationData*) {}
void SheepMover::OnAnimationChanged(const std::string&) {}
void SheepMover::Reset() {}
void SheepMover::Init() {}
void SheepMover::Update() {}
void SheepMover::AfterUpdate() {}
void SheepMover::Destroyed() {}
void SheepMover::ContactBegan(Collider&) {}
void SheepMover::ContactEnded(Collider&) {}
void SheepStateMachine::Reset() {}
void SheepStateMachine::Created() {}
void ISheepState::InitializeState() {}
void ISheepState::BeginState(ISheepState*) {}
void ISheepState::EndState(ISheepState*) {}
void ISheepState::SetEnergyFactor() {}
void ISheepState::Update() {}
void ISheepState::AfterUpdate() {}
const ComponentClass<FlockSheep> FlockSheep::registered = ComponentClass<FlockSheep>("FlockSheep");
