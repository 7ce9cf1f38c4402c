/*
 * Adds the wool size to what the base component saves, reading it from WoolSizeController and
 * handing it back on loading.
 */
#include "Scripts/Sheep/SaveLoadSheepComponent.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/Helper.h"

const ComponentClass<SaveLoadSheepComponent> SaveLoadSheepComponent::registered = ComponentClass<SaveLoadSheepComponent>("SaveLoadSheepComponent")
    .Base<SaveLoadBabySheepComponent>()
    .Saved("WoolSize", &SaveLoadSheepComponent::WoolSize, &SaveLoadSheepComponent::SetWoolSize);

WoolSizeController::WoolSize SaveLoadSheepComponent::WoolSize() const { return Get<WoolSizeController>()->GetWoolSize(); }

void SaveLoadSheepComponent::SetWoolSize(WoolSizeController::WoolSize size)
{
    // Runs a frame later, after the setter has returned, so the size is captured by value.
    Helper::CallInNextFrame([this, size] { Get<WoolSizeController>()->SetWoolSize(size, false); }, *this);
}
