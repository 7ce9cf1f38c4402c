/*
 * Answers a click by asking PopupQueue for the large resource shop, with its parameters filled in
 * beforehand, and then closes the popup that holds this module. Nothing is bought or paid for
 * here.
 */
#include "Scripts/Shop/ResourceShop/BuyGemsMoreOffers.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"

const ComponentClass<BuyGemsMoreOffers> BuyGemsMoreOffers::registered = ComponentClass<BuyGemsMoreOffers>("BuyGemsMoreOffers").Base<GemsModul>();

void BuyGemsMoreOffers::OnClicked()
{
    auto shop = std::make_shared<PopupQueue::PopupResourceShopParameters>();
    shop->AddBackgroundPlane = true;
    shop->ShopVisibility = PopupQueue::Visibility::kHide;
    shop->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    PopupQueue::CreatePopup<PopupResourceShop>(shop);
    mParent->ClosePopup();
}
