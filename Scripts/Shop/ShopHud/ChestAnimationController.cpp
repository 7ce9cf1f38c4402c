#include "Scripts/Shop/ShopHud/ChestAnimationController.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ChestAnimationController> ChestAnimationController::registered = ComponentClass<ChestAnimationController>("ChestAnimationController");

void ChestAnimationController::PlayAnimation(const std::string&) {}
void ChestAnimationController::SetNewItemAvailable() {}
void ChestAnimationController::ResetNewItem() {}
