#include "Scripts/Shop/ShopItem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"

const ComponentClass<ShopItem> ShopItem::registered = ComponentClass<ShopItem>("ShopItem")
    .Interface<IIconSupplier>()
    .Field("icon", &ShopItem::icon);

SceneObject* ShopItem::SupplyIcon(int layer) const
{
    SceneObject* object = SceneObject::Create("icon");
    object->Add<SpriteRenderer>()->setSprite(icon);
    object->SetLayer(layer, true);
    return object;
}
