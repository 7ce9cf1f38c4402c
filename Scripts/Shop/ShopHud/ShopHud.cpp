#include "Scripts/Shop/ShopHud/ShopHud.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"

const ComponentClass<ShopHud> ShopHud::registered = ComponentClass<ShopHud>("ShopHud")
    .Field("priceTagBackgroundBoxSmall", &ShopHud::priceTagBackgroundBoxSmall)
    .Field("priceTagBackgroundBoxSmallForeground", &ShopHud::priceTagBackgroundBoxSmallForeground)
    .Field("priceTagBackgroundBoxBig", &ShopHud::priceTagBackgroundBoxBig)
    .Field("priceTagBackgroundBoxBigForegroundUpper", &ShopHud::priceTagBackgroundBoxBigForegroundUpper)
    .Field("priceTagBackgroundBoxBigForegroundLower", &ShopHud::priceTagBackgroundBoxBigForegroundLower);

void ShopHud::SetSelectedShopItem(ShopHudItem* tile) { mSelectedShopHudItem = tile; }
