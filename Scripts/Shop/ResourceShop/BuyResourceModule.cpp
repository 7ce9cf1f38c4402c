#include "Scripts/Shop/ResourceShop/BuyResourceModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/Shop/ResourceShop/UpgradeResourceStorageModule.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

const ComponentClass<BuyResourceModule> BuyResourceModule::registered = ComponentClass<BuyResourceModule>("BuyResourceModule")
    .Base<ResourceShopModule>()
    .Field("Amount", &BuyResourceModule::Amount)
    .Field("PriceType", &BuyResourceModule::PriceType)
    .Field("Price", &BuyResourceModule::Price)
    .Field("labelHeightOffset", &BuyResourceModule::labelHeightOffset)
    .Field("iconScaleFactor", &BuyResourceModule::iconScaleFactor)
    .Field("iconHeightOffset", &BuyResourceModule::iconHeightOffset);

void BuyResourceModule::InitModule()
{
    const ResourceDisplay::ResourceGraphics& look = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(GetResourceType());
    SceneObject& root = *CreateRoot();
    AddButtonComponents(root, { size.x, 1.1f * size.y }, { 0, -0.025f * size.y }, [this] { OnClicked(); });
    AddBox(root, size, 0.5f, { 0, heightOffset, 0 }, look.backgroundColor);
    AddPriceBox(root, { 0, heightOffset - size.y / 2 + buttonHeightOffset }, PriceType, Price);

    // Side by side.
    const float half = (size.x - 3 * margin) / 2;
    AddTextShadow(*AddText(root, "Amount", std::to_string(Amount), look.amountMaterial, { 0.85f * half, 0.3f * size.y },
        { -(half + margin) / 2, heightOffset + labelHeightOffset, -0.25f }));
    AddPicture(root, "ResourceIcon", look.IconWithshadow, half * iconScaleFactor, { (half + margin) / 2, heightOffset + iconHeightOffset, -0.2f });
}

void BuyResourceModule::OnClicked()
{
    if (!CanProcessInputs())
        return;
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    const Resource resource = GetResourceType();
    if (purse.ResourceAmounts().at(resource) > purse.ResourceMax().at(resource) - Amount)
    {
        if (auto* storage = mParent->object()->InChildren<UpgradeResourceStorageModule>())
            storage->Shake();
        return;
    }
    if (purse.UseResource(PriceType, Price, true))
        purse.AddResource(resource, Amount, true);
    else if (PriceType == Resource::Gem)
        ShowGemShop();
}
