#include "Scripts/Shop/ResourceShop/GiftModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/Social/RequestManager.h"

const ComponentClass<GiftModule> GiftModule::registered = ComponentClass<GiftModule>("GiftModule").Base<GemsModul>();

void GiftModule::OnClicked()
{
    auto wish = std::make_shared<PopupQueue::PopupSocialRequestParameters>();
    wish->ResourceDisplayVisibility = PopupQueue::Visibility::kShow;
    wish->AddBackgroundPlane = true;
    RequestManager::ShowResourcePopup(wish);
    mParent->ClosePopup();
}
