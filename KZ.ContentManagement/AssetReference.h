// AssetReference.h
// An asset that is named by its GUID, so that data can point to what lies in a bundle which isn't loaded yet. A field for
// one reads the GUID alone, or {"guid": "...", "autoLoad": true}.
#pragma once

#include "Engine/Core/FieldTypes.h"
#include "KZ.ContentManagement/BundleContent.h"
#include "KZ.ContentManagement/ResourceUtil.h"

namespace KZ::ContentManagement::AssetBundles
{
// Where the asset of a GUID lies. Throws when the catalogue doesn't know it.
struct AssetPlace
{
    explicit AssetPlace(const std::string& guid);
    std::string path;
    std::string bundle;
};

template <class T> class AssetReferenceBase
{
public:
    explicit AssetReferenceBase(std::string guid = "", bool autoLoad = false) : guid(std::move(guid)), autoLoad(autoLoad) {}

    T* Value()                                          // none when it isn't loaded
    {
        if (autoLoad)
            Load();
        return value;
    }
    operator T*() { return Value(); }
    bool AutoLoad() const { return autoLoad; }
    void setAutoLoad(bool load) { autoLoad = load; }
    bool IsLoaded() const { return static_cast<bool>(value); }

    void Load()
    {
        if (IsLoaded())
            return;
        const AssetPlace place(guid);
        value = AssetBundleManager::LoadAsset<T>(place.bundle, place.path);
    }
    Routine LoadAsync()                                 // the reference must last until it ends
    {
        if (IsLoaded())
            co_return;
        const AssetPlace place(guid);
        const auto loading = AssetBundleManager::LoadAssetAsync<T>(place.bundle, place.path);
        co_await loading->Wait();
        value = loading->Result();
    }
    void Release() { value = nullptr; }                 // the asset itself goes with its bundle

private:
    std::string guid;
    bool autoLoad;
    Ref<T> value;
};

template <class T> class AssetReference final : public AssetReferenceBase<T>
{
public:
    using AssetReferenceBase<T>::AssetReferenceBase;
};
using PrefabAssetReference = AssetReference<SceneObject>;
using ObjectAssetReference = AssetReference<EngineObject>;

class SceneReference final
{
public:
    explicit SceneReference(std::string guid = "") : guid(std::move(guid)) {}
    void LoadScene(Scenes::Mode mode) const;
    Routine LoadSceneAsync(Scenes::Mode mode) const;

private:
    std::string guid;
};
}

namespace FieldTypes
{
inline const std::string& ReadGuid(const Data& data, FieldReader& reader)
{
    const Data& guid = data.isRecord() ? data["guid"] : data;
    if (!guid.isText())
        reader.Fail("an asset's GUID is expected");
    return guid.text();
}

template <class T> struct Value<KZ::ContentManagement::AssetBundles::AssetReference<T>>
{
    using Reference = KZ::ContentManagement::AssetBundles::AssetReference<T>;
    static void Read(Reference& value, const Data& data, FieldReader& reader) { value = Reference(ReadGuid(data, reader), data["autoLoad"].flag()); }
    static void Copy(const Reference& from, Reference& to, const CopyMap&) { to = from; }
};

template <> struct Value<KZ::ContentManagement::AssetBundles::SceneReference>
{
    using Reference = KZ::ContentManagement::AssetBundles::SceneReference;
    static void Read(Reference& value, const Data& data, FieldReader& reader) { value = Reference(ReadGuid(data, reader)); }
    static void Copy(const Reference& from, Reference& to, const CopyMap&) { to = from; }
};
}
