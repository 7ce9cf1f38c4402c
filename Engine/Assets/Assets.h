// Assets.h
// Where assets come from. Resources come with the program and are found by a path without an ending
// ("Localization/en"). Bundles are loaded by the game, and may be unloaded again.
//
// References in data: "plants/grass_01" for a sprite of the loaded sheets, "prefabs:Cloud" for
// something in a bundle, "resources:Prefabs/Loading/Farm" for a resource.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Core/Operation.h"
#include "Engine/Files/Files.h"

#include <memory>
#include <vector>

class FrameHook;
class SceneObject;
class Sprite;

class Bundle final : public Asset
{
public:
    // By name and kind; T may be SceneObject for a template. None when missing.
    template <class T> T* Load(const std::string& name) { return As<T>(LoadByClass(name, ClassInfo::Of<T>())); }
    template <class T> std::vector<T*> LoadAll()                // in the order of the index
    {
        std::vector<T*> all;
        for (const std::string& name : Names(ClassInfo::Of<T>()))
            if (T* asset = Load<T>(name))
                all.push_back(asset);
        return all;
    }
    EngineObject* LoadByClass(const std::string& name, ClassInfo kind);
    std::vector<std::string> Names(ClassInfo kind) const;
    // Without the objects: what was loaded stays. With them: every Ref to them tests empty from then on. Whoever asked for the
    // bundle unloads it, and it goes with the last of them.
    Operation Unload(bool withObjects);

    struct Content;
    ~Bundle() override;

private:
    friend class Assets;
    friend class AssetFolder;
    Bundle();
    std::unique_ptr<Content> mContent;
};

// What bundles exist, which variants they have and what they need.
class BundleManifest final : public Asset
{
public:
    std::vector<std::string> Variants() const;                              // "particles_variants.sd_winter"
    std::vector<std::string> Dependencies(const std::string& name) const;   // of a bare name or one with a variant

private:
    friend class Assets;
    std::vector<std::string> mVariants;
    std::vector<std::pair<std::string, std::vector<std::string>>> mDependencies;
};

class Assets
{
public:
    template <class T> static T* Resource(const std::string& path) { return As<T>(ResourceByClass(path, ClassInfo::Of<T>())); }
    template <class T> static std::vector<T*> ResourcesIn(const std::string& folder)
    {
        std::vector<T*> all;
        for (const std::string& path : ResourcePaths(folder, ClassInfo::Of<T>()))
            if (T* asset = Resource<T>(path))
                all.push_back(asset);
        return all;
    }
    static EngineObject* ResourceByClass(const std::string& path, ClassInfo kind);
    static std::vector<std::string> ResourcePaths(const std::string& folder, ClassInfo kind);      // with subfolders
    static Operation UnloadUnused();
    static void UnloadPicture(Sprite* picture);                 // of the resources; the next who asks for it gets it anew

    // The result is a Bundle, or for the manifest's address a BundleManifest.
    static Operation RequestBundle(const std::string& address);
    static Bundle* LoadBundle(const std::string& address);      // at once; none when there's no such bundle
    static std::string BundleFolder();                          // "<assets>/AssetBundles/"

    // Problems met in scenes, templates and data since the last call, each with file and path. They're logged too.
    static std::vector<std::string> TakeProblems();

private:
    static void AnswerRequests();                               // of the frame before
    static Bundle* OpenBundle(const std::string& folder, const std::string& name);
    static void ReadManifest(const std::string& file, const Operation& operation);
    static const FrameHook answering;
};
