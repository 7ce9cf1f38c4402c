/*
 * Adds a price tag between the no and yes buttons of a question. GetButtons takes the row of the
 * base class, notes whether gems are among the prices and hangs the tag into the row.
 * AddPopupInputhandler passes that note on, so GetButtons has to run before it. CreatePriceTag is
 * static and also serves dialogs that place their tag themselves.
 */
#include "Scripts/Menu/Popups/PopupYesNoPrice.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/Menu/PopupInputhandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>

const ComponentClass<PopupYesNoPrice> PopupYesNoPrice::registered = ComponentClass<PopupYesNoPrice>("PopupYesNoPrice").Base<PopupYesNo>();
static const PopupClass<PopupYesNoPrice> dialog(&PopupYesNoPrice::Create);

Popup* PopupYesNoPrice::Create(const PopupQueue::PopupYesNoPriceParameters& parameters)
{
    auto* popup = NewDialog<PopupYesNoPrice>();
    popup->Arrange(DEFAULT_SIZE.x, { GetHeadline(parameters.Title), popup->GetButtons(DEFAULT_SIZE.x, parameters) });
    return popup;
}

PopupOK::Row PopupYesNoPrice::GetButtons(float width, const PopupQueue::PopupYesNoPriceParameters& parameters)
{
    Row row = PopupYesNo::GetButtons(width, parameters);
    // One gem price among two is enough; with no prices this is false.
    mCostsGems = std::ranges::any_of(parameters.Prices, [](const CurrencyPrices& price) { return price.resource == Resource::Gem; });
    // A wrong number of prices is logged and the tag left out, but the row with its buttons is
    // still returned. The check also guards CreatePriceTag, which reads the prices by index.
    if (parameters.Prices.empty())
        LogError("No prices submitted to popup: " + object()->name());
    else if (parameters.Prices.size() > 2)
        LogError(Format("{0} prices can't be displayed in popup: {1}. The amount of different prices has to be 1 or 2.", parameters.Prices.size(), object()->name()));
    else
    {
        float height = 0;
        SceneObject* tag = CreatePriceTag(parameters.Prices, height);
        tag->SetParent(row.object, Keep::Local);
        tag->transform()->setLocalPosition({ 0, 0, -1 });
        // The row must hold the taller of buttons and tag, or a double tag of 0.35 could reach
        // into the row next to it.
        row.height = std::max(row.height, height);
    }
    return row;
}

PopupInputhandler* PopupYesNoPrice::AddPopupInputhandler()
{
    PopupInputhandler* pad = PopupYesNo::AddPopupInputhandler();
    pad->spendsGems = mCostsGems;
    return pad;
}

// Needs one or two prices: anything but one is treated as two, and an empty list would be read
// past its end. The height is written for the caller before the tag is made.
SceneObject* PopupYesNoPrice::CreatePriceTag(const std::vector<CurrencyPrices>& prices, float& height)
{
    const bool single = prices.size() == 1;
    height = single ? 0.2f : 0.35f;
    const ShopHud& shop = *GlobalGameObjects::ShopHud();
    const Sprite& background = single ? *shop.priceTagBackgroundBoxSmall : *shop.priceTagBackgroundBoxBig;
    // Scales the background to the chosen height: a small box 0.4 high gets 0.2 / 0.4 = 0.5.
    const Vector3 scale = Vector3::one() * (height / background.size().y);
    const Quaternion tilt = Quaternion::Euler({ 0, 0, 5 });
    Material* spriteMaterial = GlobalGameObjects::PopupProvider()->materialStretchbox;
    // Each price takes the text material of its own resource, so a double tag can show two
    // different ones.
    const auto textMaterial = [&](size_t price) -> Material* {
        return GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(prices[price].resource).priceMaterial;
    };
    if (single)
        return ShopHudItem::CreatePriceTagSingle(prices[0], scale, tilt, nullptr, spriteMaterial, textMaterial(0));
    return ShopHudItem::CreatePriceTagDouble(prices, scale, tilt, nullptr, spriteMaterial, textMaterial(0), textMaterial(1));
}
