/*
 * Gives a resource's page its title: customTitle if it isn't empty, otherwise the popup title from
 * the resource's graphics; both are text keys and go through the same language lookup.
 */
#include "Scripts/Shop/ResourceShop/ResourceShopLayout.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

const ComponentClass<ResourceShopLayout> ResourceShopLayout::registered =
    ComponentClass<ResourceShopLayout>("ResourceShopLayout").Base<FlexGridLayout>().Field("customTitle", &ResourceShopLayout::customTitle);

std::string ResourceShopLayout::GetTitle() const
{
    const ResourceDisplay& display = *GlobalGameObjects::ResourceDisplay();
    return kzutil::Language::Get(customTitle.empty() ? display.GetGraphicsForResource(GetResourceType()).popupTitle : customTitle);
}
