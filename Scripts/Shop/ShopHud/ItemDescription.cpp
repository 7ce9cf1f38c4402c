#include "Scripts/Shop/ShopHud/ItemDescription.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ItemDescription> ItemDescription::registered = ComponentClass<ItemDescription>("ItemDescription");

void ItemDescription::OnLongPress() {}
void ItemDescription::OnLongPressEnded() {}
void ItemDescription::CreateItemDescription() {}
void ItemDescription::Remove() { mDescriptionMinTimer = 0; }
