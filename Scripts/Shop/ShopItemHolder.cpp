#include "Scripts/Shop/ShopItemHolder.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/AssetBundleManager.h"

const ComponentClass<ShopItemHolder> ShopItemHolder::registered = ComponentClass<ShopItemHolder>("ShopItemHolder");

Ref<ShopItemHolder> ShopItemHolder::instance;

ShopItemHolder* ShopItemHolder::GetInstance()
{
    if (instance)
        return instance;
    if (SceneObject* prefab = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "prefabShopItemHolder"))
        instance = Copy(prefab, Vector3::zero(), Quaternion::identity())->Get<ShopItemHolder>();
    return instance;
}
