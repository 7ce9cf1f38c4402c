/*
 * Builds the tile that sells a fixed amount of a resource, and carries out the sale. InitModule
 * takes the looks of the resource from ResourceDisplay and puts box, decorations, price, amount
 * and icon under one root, whose button calls OnClicked. There the room in the storage is checked
 * before the price is taken, so a full storage costs the player nothing.
 */
#include "Scripts/Shop/ResourceShop/BuyResourceModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Maths/Maths.h"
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
    .Field("iconHeightOffset", &BuyResourceModule::iconHeightOffset)
    .Field("decoPositions", &BuyResourceModule::decoPositions);

void BuyResourceModule::InitModule()
{
    const ResourceDisplay::ResourceGraphics& look = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(GetResourceType());
    SceneObject& root = *CreateRoot();
    AddButtonComponents(root, { size.x, 1.1f * size.y }, { 0, -0.025f * size.y }, [this] { OnClicked(); });
    AddBox(root, size, 0.5f, { 0, heightOffset, 0 }, look.backgroundColor);
    for (const Vector2 place : decoPositions)
        if (look.decoIcon)
            AddDecoration(root, place, *look.decoIcon, look.decoColor);
    AddPriceBox(root, { 0, heightOffset - size.y / 2 + buttonHeightOffset }, PriceType, Price);

    // Side by side.
    const float half = (size.x - 3 * margin) / 2;
    // Three margins are taken off the width: left, right and between the halves. With a width of 2
    // and a margin of 0.1 each half is 0.85 wide and its centre 0.475 from the middle, so it
    // reaches from 0.05 to 0.9.
    AddTextShadow(*AddText(root, "Amount", std::to_string(Amount), look.amountMaterial, { 0.85f * half, 0.3f * size.y },
        { -(half + margin) / 2, heightOffset + labelHeightOffset, -0.25f }));
    AddPicture(root, "ResourceIcon", look.IconWithshadow, half * iconScaleFactor, { (half + margin) / 2, heightOffset + iconHeightOffset, -0.2f });
}

// Makes its own mesh, so that a decoration near the edge is cut off at the frame and doesn't stick
// out of the box.
void BuyResourceModule::AddDecoration(SceneObject& root, Vector2 place, Sprite& sprite, Color color) const
{
    constexpr float kHeight = 0.225f;
    constexpr float kFrame = 0.065f;
    // The height is fixed and the width follows the shape of the sprite: one twice as wide as high
    // becomes 0.45 by 0.225.
    const Vector2 half = Vector2(kHeight * sprite.size().x / sprite.size().y, kHeight) / 2;
    const Vector2 inside = size / 2 - Vector2(kFrame, kFrame);
    const Rect rect = sprite.rect();
    const Vector2 texture = sprite.textureSize();

    SceneObject* decoration = SceneObject::Create("DecoObject", &root);
    decoration->transform()->setLocalPosition({ 0, heightOffset, -0.1f });
    Mesh* mesh = decoration->Add<MeshFilter>()->mesh();
    for (const Vector2 corner : { Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1) })
    {
        const Vector2 at = { Clamp(place.x + corner.x * half.x, -inside.x, inside.x), Clamp(place.y + corner.y * half.y, -inside.y, inside.y) };
        mesh->vertices.emplace_back(at);
        // Taken from the clamped corner, so the picture is cropped, not squeezed. With a half
        // width of 0.225 and its centre at 0.8, a right edge of 1.025 is cut to 0.935 in a box 2
        // wide, and the texture ends at 0.8 of its width.
        mesh->uv.emplace_back((rect.x + rect.width * (0.5f + (at.x - place.x) / half.x / 2)) / texture.x,
            (rect.y + rect.height * (0.5f + (at.y - place.y) / half.y / 2)) / texture.y);
        mesh->colors.push_back(color);
    }
    // Two triangles that share the diagonal from the first corner to the third.
    mesh->triangles = { 0, 1, 2, 0, 2, 3 };
    mesh->RecalculateBounds();
    mesh->Changed();
    auto* renderer = decoration->Add<MeshRenderer>();
    renderer->setSharedMaterial(defaultMaterial);
    renderer->setTexture(sprite.texture());
}

void BuyResourceModule::OnClicked()
{
    if (!CanProcessInputs())
        return;
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    const Resource resource = GetResourceType();
    // The whole amount has to fit. With 90 of at most 100, an Amount of 10 is sold, but 20 is
    // refused, and the storage upgrade shakes if the shop has one.
    if (purse.ResourceAmounts().at(resource) > purse.ResourceMax().at(resource) - Amount)
    {
        if (auto* storage = mParent->object()->InChildren<UpgradeResourceStorageModule>())
            storage->Shake();
        return;
    }
    // The resource is added only if UseResource reports success. If gems were lacking, the gem
    // shop opens; for any other resource the tile just shakes.
    if (purse.UseResource(PriceType, Price, true))
        purse.AddResource(resource, Amount, true);
    else
        PriceType == Resource::Gem ? ShowGemShop() : Shake();
}
