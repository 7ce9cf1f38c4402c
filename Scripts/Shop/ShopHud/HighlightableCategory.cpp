#include "Scripts/Shop/ShopHud/HighlightableCategory.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<HighlightableCategory> HighlightableCategory::registered =
    ComponentClass<HighlightableCategory>("HighlightableCategory").Base<HighlightableShopObject>();

void HighlightableCategory::Update() { HighlightableShopObject::Update(); }

void HighlightableCategory::UpdateUnlockDisplay(int amountOfUnlocks) { mAmount = amountOfUnlocks; }
void HighlightableCategory::RemoveUnlockDisplay() {}
bool HighlightableCategory::IsAllowedToDisplayUnlock() const { return false; }
void HighlightableCategory::CreateUnlockDisplay() {}
