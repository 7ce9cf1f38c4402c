// ResourceUtil.h
// Content by its path among the resources, whatever package and bundle it lies in:
//     ResourceUtil::LoadResourcePrefab("prefTreeBag")
// What needn't be there at once waits in a queue, which takes a few milliseconds of each frame.
#pragma once

#include "Engine/Core/Scenes.h"
#include "KZ.ContentManagement/AssetBundleManager.h"

namespace KZ::ContentManagement::AssetBundles
{
class ResourceUtil
{
public:
    inline static float AsyncLoadTimeLimit = 5;         // milliseconds of a frame

    template <class T> static T* LoadResource(const std::string& resourcePath, const std::optional<std::string>& extension = {}, std::optional<int> dlc = {})
    {
        return AssetBundleManager::LoadResource<T>(resourcePath, extension, dlc);
    }
    static SceneObject* LoadResourcePrefab(const std::string& resourcePath, std::optional<int> dlc = {}) { return LoadResource<SceneObject>(resourcePath, ".prefab", dlc); }
    template <class T> static T* LoadResourceAsset(const std::string& resourcePath, std::optional<int> dlc = {}) { return LoadResource<T>(resourcePath, ".asset", dlc); }
    static Material* LoadResourceMaterial(const std::string& resourcePath, std::optional<int> dlc = {}) { return LoadResource<Material>(resourcePath, ".mat", dlc); }
    template <class T> static std::vector<T*> LoadAllResources(const std::string& resourcePath, std::optional<int> dlc = {})
    {
        return AssetBundleManager::LoadAllResources<T>(resourcePath, dlc);
    }

    // Throws before the framework has begun. Without an ending it finds templates and data.
    template <class T> static std::shared_ptr<AsyncOp<T*>> LoadResourceAsync(const std::string& resourcePath, const std::optional<std::string>& extension = {})
    {
        auto op = std::make_shared<AsyncOp<T*>>();
        Enqueue({ op, [op](EngineObject* found) { op->Finish(found); }, resourcePath, extension });
        return op;
    }

    static void LoadScene(const std::string& name, Scenes::Mode mode) { Scenes::Load(name, mode); }
    static Operation LoadSceneAsync(const std::string& name, Scenes::Mode mode) { return Scenes::LoadAsync(name, mode); }

private:
    class AsyncLoadManager;
    struct Request
    {
        std::shared_ptr<AsyncOpBase> AsyncOperation;
        std::function<void(EngineObject*)> Finish;
        std::string ResourcePath;
        std::optional<std::string> Extension;
    };
    static void Enqueue(Request request);
};
}
