/*
 * Gives shop modules their resource, a price box and a way to the gem shop. The resource isn't
 * stored here but asked of the parent layout each time. AddPriceBox first creates number and icon
 * and then places them, because the number's width is known only once it is drawn. ShowGemShop
 * packs the way back into an action, hands it to the gem offer and closes the parent.
 */
#include "Scripts/Shop/ResourceShop/ResourceShopModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

const ComponentClass<ResourceShopModule> ResourceShopModule::registered = ComponentClass<ResourceShopModule>("ResourceShopModule")
    .Base<FlexGridModule>()
    .Field("size", &ResourceShopModule::size)
    .Field("heightOffset", &ResourceShopModule::heightOffset)
    .Field("margin", &ResourceShopModule::margin)
    .Field("buttonSize", &ResourceShopModule::buttonSize)
    .Field("buttonHeightOffset", &ResourceShopModule::buttonHeightOffset)
    .Field("buttonRotation", &ResourceShopModule::buttonRotation);

Resource ResourceShopModule::GetResourceType() const { return mParent->GetResourceType(); }

// Number and picture in a row, with equal gaps. All boxes have the gems' colour: a star or a petal is lost on its own.
void ResourceShopModule::AddPriceBox(SceneObject& root, Vector2 place, Resource currency, int price) const
{
    const ResourceDisplay& display = *GlobalGameObjects::ResourceDisplay();
    const ResourceDisplay::ResourceGraphics& look = display.GetGraphicsForResource(currency);
    SceneObject* box = SceneObject::Create("PriceBox", &root);
    box->setLayer(root.layer());
    box->transform()->setLocalPosition({ place, -0.25f });
    AddBox(*box, buttonSize, 0.3f, { 0, 0, -0.1f }, display.GetGraphicsForResource(Resource::Gem).buttonColor);

    const float edge = 0.1f * buttonSize.y + 0.05f;
    const float iconWidth = 0.75f * buttonSize.y;
    SpriteRenderer* icon = AddPicture(*box, "PriceIcon", look.simpleIcon, iconWidth, {});
    // The size is the most room the number may take: with a button of 0.7 by 0.25, edge is 0.075
    // and the icon 0.1875, which leaves 0.2875. The position is provisional.
    TextBox* text = AddText(*box, "Price", std::to_string(price), look.priceMaterial, { buttonSize.x - iconWidth - 3 * edge, 0.5f * buttonSize.y }, {});
    // The mesh is measured before scaling, so the local scale is needed to get the width in the
    // box's units.
    const float textWidth = text->meshBounds().size().x * text->transform()->localScale().x;
    // The three gaps lie before the number, between it and the icon, and after the icon. With the
    // sizes above and a number 0.2 wide, each is (0.7 - 0.15 - 0.2 - 0.1875) / 3, about 0.054.
    const float gap = (buttonSize.x - 2 * edge - textWidth - iconWidth) / 3;
    const float left = -buttonSize.x / 2 + edge + gap;
    text->transform()->setLocalPosition({ left + textWidth / 2, 0, -0.25f });
    icon->transform()->setLocalPosition({ left + textWidth + gap + iconWidth / 2, 0, -0.25f });
    box->transform()->setLocalEulerAngles({ 0, 0, buttonRotation });
}

void ResourceShopModule::ShowGemShop() const
{
    using enum PopupQueue::Visibility;
    PopupQueue::Action comeBack;                        // this module is gone by then
    if (PopupQueue::IsOpenWith<PopupQueue::PopupResourceShopParameters>())
    {
        auto again = std::make_shared<PopupQueue::PopupResourceShopParameters>();
        again->Resource = GetResourceType();
        again->AddBackgroundPlane = true;
        again->ShopVisibility = kHide;
        again->ResourceDisplayVisibility = kOpen;
        again->cursorPosX = mGridPosX;
        again->cursorPosY = mGridPosY;
        // Captures the parameters and not this, as the action may run after the module has been
        // destroyed. If neither popup is open, comeBack stays empty.
        comeBack = [again] { PopupQueue::CreatePopup<PopupResourceShop>(again); };
    }
    else if (PopupQueue::IsOpenWith<PopupQueue::PopupStorageIncreaseParameters>())
        comeBack = [again = PopupQueue::currentlyOpenPopupParameters()] { PopupQueue::CreatePopup<PopupStorageIncrease>(again); };
    PopupGems::Offer(comeBack, comeBack, kHide);
    mParent->ClosePopup();
}
