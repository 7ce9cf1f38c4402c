/*
 * Gives materials the lookup texture of their sheet and answers where a picture lies on it.
 * GetInstance finds the manager in the scene and fills it with the lookup assets of a bundle; both
 * InitializeMaterial and GetUv search that list by sheet name. Each material is remembered with
 * its sheet, so that it can be set up again later.
 */
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LookupTextureManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Texture.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LookupTextureData.h"

const ComponentClass<LookupTextureManager> LookupTextureManager::registered = ComponentClass<LookupTextureManager>("LookupTextureManager");
Ref<LookupTextureManager> LookupTextureManager::mInstance;
static const ResetHook resetting(ResetHook::Order::kLookupTextureManager, &LookupTextureManager::Reset);

LookupTextureManager* LookupTextureManager::GetInstance()
{
    // While the reference holds, neither the scene nor the bundle is searched again. Without a
    // manager in the scene the result is null, and callers have to check for it.
    if (mInstance)
        return mInstance;
    mInstance = Scenes::First<LookupTextureManager>();
    if (mInstance)
        for (LookupTextureData* data : AssetBundleManager::instance()->GetAllAssetsFromBundle<LookupTextureData>("lookuptexturedata"))
            mInstance->mLookupTextureData.emplace_back(data);
    return mInstance;
}

void LookupTextureManager::Reset() { mInstance = nullptr; }

void LookupTextureManager::InitializeMaterial(Material* material, const std::string& objectName)
{
    // The emplace succeeds only for a material that isn't listed yet. A second call costs little,
    // but it can't move a material to another sheet either.
    if (mInitializedMaterials.emplace(material, objectName).second)
        Setup(*material, objectName);
}

// A name that no asset has leaves the material as it was, without a warning.
void LookupTextureManager::Setup(Material& material, const std::string& objectName) const
{
    for (const Ref<LookupTextureData>& data : mLookupTextureData)
        if (data && data->IsName(objectName))
        {
            material.Set(ShaderID::LookupTex, data->texture);
            material.Set(ShaderID::PixelSizeX, data->pixelSize.x);
        }
}

// The graphics card may have lost what it was given.
void LookupTextureManager::AppFocus(bool focused)
{
    if (!focused)
        return;
    // Materials may have been destroyed since they were listed, so each is checked before use.
    for (const auto& [material, name] : mInitializedMaterials)
        if (material)
            Setup(*material, name);
}

Vector2 LookupTextureManager::GetUv(const std::string& objectName, const std::string& spriteName) const
{
    // An unknown sheet is reported here, an unknown picture by the asset itself.
    for (const Ref<LookupTextureData>& data : mLookupTextureData)
        if (data && data->IsName(objectName))
            return data->GetUvForSprite(spriteName);
    LogWarning("Could't find uv for object: " + objectName + "!");
    return {};
}
