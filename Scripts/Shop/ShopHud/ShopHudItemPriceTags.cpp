// What an item costs, on its tile in the shop and in dialogs.
#include "Scripts/Shop/ShopHud/ShopHudItem.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>

static constexpr float NEARER = -0.001f;

// Leaves scale, colour and layer to the caller, who gets the renderer for that.
SpriteRenderer* ShopHudItem::CreatePicture(const std::string& name, Sprite* sprite, Material* material, SceneObject* parent, Vector3 position)
{
    SceneObject* picture = SceneObject::Create(name, parent);
    picture->transform()->setLocalPosition(position);
    auto* renderer = picture->Add<SpriteRenderer>();
    renderer->setSprite(sprite);
    renderer->setSharedMaterial(material);
    return renderer;
}

static SceneObject* CreateTag(SceneObject* root, Sprite* background, Material* spriteMaterial)
{
    SceneObject* container = SceneObject::Create("priceTagContainer", root);
    ShopHudItem::CreatePicture("ItemPriceBackground", background, spriteMaterial, container, {});
    return container;
}

// Comes last: the layer has to reach what CreatePrice added, and one scale for the whole tag lets
// CreatePrice reckon in the background sprite's own size.
static void Finish(SceneObject& container, Vector3 scale, Quaternion rotation)
{
    container.transform()->setLocalScale(scale);
    container.transform()->setLocalRotation(rotation);
    container.SetLayer(LayerID::UI, true);
}

// The amount and its picture beside it, both of one height, as large as fits into that space.
static void CreatePrice(const CurrencyPrices& price, SceneObject& container, Vector3 place, Vector2 space, Sprite* foreground, Material* spriteMaterial,
    Material* textMaterial)
{
    const std::string name = "_" + NameOf(price.resource);
    // Pale, so that the picture of the same colour stands out.
    const Color color = Lerp(GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(price.resource).popupColor, Color::white(), 0.55f);
    // Sits in the container's middle for either price of a double tag; only the amount and its
    // picture go to the given place.
    ShopHudItem::CreatePicture("ItemPriceBackgroundSmall", foreground, spriteMaterial, &container, { 0, 0, NEARER })->setColor(color);

    SceneObject* carrier = SceneObject::Create("priceCarrier", &container);
    Sprite* picture = GlobalGameObjects::ResourceManager()->GetShopResourceIcon(price.resource);
    const Vector2 icon = picture->size();
    TextBox* label = Helper::CreateText(*SceneObject::Create(name + "_label", carrier), textMaterial, std::to_string(price.amount));
    label->setSharedMaterial(textMaterial);
    const Vector2 text = label->meshBounds().size();
    // Brings the digits to the picture's height: a picture of 1 by 1 and a text of 2 by 0.5 give a
    // scale of 2 and a width of 4.
    const float textScale = icon.y / text.y;
    const float textWidth = text.x * textScale;
    label->transform()->setLocalScale(Vector3::one() * textScale);
    // Text and picture are each shifted by half the other's width, so the pair is centred: with
    // those numbers the text reaches from -2.5 to 1.5 and the picture from 1.5 to 2.5.
    label->transform()->setLocalPosition({ -icon.x / 2, 0, NEARER });
    ShopHudItem::CreatePicture(name + "_icon", picture, spriteMaterial, carrier, { textWidth / 2, 0, NEARER });

    // The tighter side decides. That pair is 5 wide and 1 high, so a space of 2.5 by 0.6 gives
    // min(0.6, 0.5) = 0.5.
    carrier->transform()->setLocalScale(Vector3::one() * std::min(space.y / icon.y, space.x / (icon.x + textWidth)));
    carrier->transform()->setLocalPosition(place + Vector3(0, 0, 2 * NEARER));
}

SceneObject* ShopHudItem::CreatePriceTagSingle(const CurrencyPrices& price, Vector3 scale, Quaternion rotation, SceneObject* root,
    Material* spriteMaterial, Material* textMaterial)
{
    // The sprites come from the ShopHud, so it must exist even when the tag is meant for another
    // root, such as a dialog.
    const ShopHud& shop = *GlobalGameObjects::ShopHud();
    const Vector2 size = shop.priceTagBackgroundBoxSmall->size();
    SceneObject* container = CreateTag(root, shop.priceTagBackgroundBoxSmall, spriteMaterial);
    CreatePrice(price, *container, {}, { 0.8f * size.x, 0.6f * size.y }, shop.priceTagBackgroundBoxSmallForeground, spriteMaterial, textMaterial);
    Finish(*container, scale, rotation);
    return container;
}

// Reads costs[0] and costs[1] without a test, so the caller must pass at least two, as
// CreatePriceTag does.
SceneObject* ShopHudItem::CreatePriceTagDouble(const std::vector<CurrencyPrices>& costs, Vector3 scale, Quaternion rotation,
    SceneObject* root, Material* spriteMaterial, Material* upperTextMaterial, Material* lowerTextMaterial)
{
    const ShopHud& shop = *GlobalGameObjects::ShopHud();
    const Vector2 size = shop.priceTagBackgroundBoxBig->size();
    const Vector2 space = { 0.75f * size.x, 0.35f * size.y };
    SceneObject* container = CreateTag(root, shop.priceTagBackgroundBoxBig, spriteMaterial);
    // In a background 1 high the upper price has the space from 0.035 to 0.385 and the lower from
    // -0.345 to 0.005, so the two rows don't touch.
    CreatePrice(costs[0], *container, { 0, 0.21f * size.y }, space, shop.priceTagBackgroundBoxBigForegroundUpper, spriteMaterial, upperTextMaterial);
    CreatePrice(costs[1], *container, { 0, -0.17f * size.y }, space, shop.priceTagBackgroundBoxBigForegroundLower, spriteMaterial, lowerTextMaterial);
    Finish(*container, scale, rotation);
    return container;
}
