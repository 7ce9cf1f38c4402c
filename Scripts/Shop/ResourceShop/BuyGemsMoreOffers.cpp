#include "Scripts/Shop/ResourceShop/BuyGemsMoreOffers.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"

const ComponentClass<BuyGemsMoreOffers> BuyGemsMoreOffers::registered = ComponentClass<BuyGemsMoreOffers>("BuyGemsMoreOffers")
    .Base<FlexGridModule>()
    .Field("buttonSize", &BuyGemsMoreOffers::buttonSize)
    .Field("buttonText", &BuyGemsMoreOffers::buttonText)
    .Field("buttonColor", &BuyGemsMoreOffers::buttonColor)
    .Field("buttonMaterial", &BuyGemsMoreOffers::buttonMaterial);

void BuyGemsMoreOffers::InitModule()
{
    SceneObject& root = *CreateRoot();
    AddButtonComponents(root, buttonSize, {}, [this] { OnClicked(); });
    AddBox(root, buttonSize, 0.3f, {}, buttonColor);
    AddText(root, "Label", kzutil::Language::Get(buttonText), buttonMaterial, { buttonSize.x - 0.3f, 0.5f * buttonSize.y }, { 0, 0, -0.2f });
}

void BuyGemsMoreOffers::OnClicked()
{
    if (!CanProcessInputs())
        return;
    auto shop = std::make_shared<PopupQueue::PopupResourceShopParameters>();
    shop->AddBackgroundPlane = true;
    shop->ShopVisibility = PopupQueue::Visibility::kHide;
    shop->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    PopupQueue::CreatePopup<PopupResourceShop>(shop);
    mParent->ClosePopup();
}
