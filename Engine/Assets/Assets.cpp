/*
 * Keeps the loaded bundles and the folder of resources, and answers requests for them. A request
 * waits in a queue until the frame hook runs AnswerRequests, which opens a bundle folder or reads
 * a manifest file and then finishes or fails the operation; LoadBundle opens a folder at once.
 * Both ways to a bundle end in OpenBundle, which shares one Bundle per name and counts its users,
 * and Unload counts them down again. The assets themselves come from the AssetFolder behind a
 * bundle or the resources.
 */
#include "Engine/Assets/Assets.h"

#include "Engine/Assets/AssetFolder.h"
#include "Engine/Assets/AssetProblems.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteSheets.h"

#include <algorithm>
#include <filesystem>
#include <mutex>

struct Bundle::Content
{
    std::string name;                   // "particles_variants.sd_winter"
    AssetFolder folder;
    int users = 1;                      // who asked for it
};

namespace
{
struct Request
{
    std::string address;
    Operation operation;
};
std::vector<Request> gRequests;
std::vector<Ref<Bundle>> gBundles;      // the loaded ones
std::vector<std::string> gProblems;

std::string gResourcesPath;
std::unique_ptr<AssetFolder> gResources;

// Built at the first use, and again when the assets folder has changed. The former one is
// destroyed then, so a reference or pointer into it must not be kept across such a change.
AssetFolder& Resources()
{
    const std::string path = Files::AssetsFolder() + "Resources/";
    if (!gResources || gResourcesPath != path)
        gResources = std::make_unique<AssetFolder>(path, AssetFolder::Naming::kPath);
    gResourcesPath = path;
    return *gResources;
}

// What bundles and the manifest are called among each other: without the variant.
std::string WithoutVariant(const std::string& name) { return name.substr(0, name.find('.')); }
}

// ---------------------------------------------------------------- Problems

void AssetProblems::Report(const std::string& place, const std::string& problem)
{
    static std::mutex lock;                     // pictures are drawn on another thread
    const std::lock_guard guard(lock);
    // "farm.json" and "no name" become "farm.json: no name". A place that is empty or ends with a
    // space gets no colon.
    const std::string text = place + (place.empty() || place.ends_with(' ') ? "" : ": ") + problem;
    // Compared with what nobody has collected yet: after TakeProblems the same text is logged and
    // kept once more.
    if (std::find(gProblems.begin(), gProblems.end(), text) != gProblems.end())
        return;
    gProblems.push_back(text);
    LogError(text);
}

std::vector<std::string> Assets::TakeProblems() { return std::exchange(gProblems, {}); }

// ---------------------------------------------------------------- Resources

EngineObject* Assets::ResourceByClass(const std::string& path, ClassInfo kind) { return Resources().Load(path, kind); }

std::vector<std::string> Assets::ResourcePaths(const std::string& folder, ClassInfo kind)
{
    std::vector<std::string> paths = Resources().Names(kind);
    // The slash keeps "Local" from matching "Localization/en". An empty folder name lets all paths
    // through.
    std::erase_if(paths, [&](const std::string& path) { return !folder.empty() && !path.starts_with(folder + "/"); });
    return paths;
}

// What the resources hold stays: all of it together is small.
Operation Assets::UnloadUnused() { return Operation::Finished(); }

void Assets::UnloadPicture(Sprite* picture)
{
    // This needs the living sprite, so it comes before the destruction. The picture is
    // dereferenced and must not be null.
    SpriteSheets::EndOwnTexture(*picture);
    DestroyNow(picture);
}

// ---------------------------------------------------------------- Bundles

std::string Assets::BundleFolder() { return Files::AssetsFolder() + "AssetBundles/"; }

Operation Assets::RequestBundle(const std::string& address)
{
    gRequests.push_back({ address, Operation() });
    return gRequests.back().operation;
}

void Assets::AnswerRequests()
{
    std::vector<Request> requests;
    // The queue is emptied before anything is answered. A request made while an operation finishes
    // lands in the new queue and waits for the next run, and the loop isn't disturbed by it.
    requests.swap(gRequests);
    for (const Request& request : requests)
    {
        // A folder is taken for a bundle; what exists at the address but isn't a folder is read as
        // a manifest.
        if (Bundle* bundle = LoadBundle(request.address))
            request.operation.Finish(bundle);
        else if (Files::Exists(request.address))
            ReadManifest(request.address, request.operation);
        else
            request.operation.Fail("There is no bundle at " + request.address);
    }
}

// A link to a bundle is another name for the same one.
Bundle* Assets::LoadBundle(const std::string& address)
{
    if (!Files::FolderExists(address))
        return nullptr;
    std::filesystem::path folder = address;
    // The target of a link is relative to the folder the link is in: "AssetBundles/b" pointing to
    // "a.sd" becomes "AssetBundles/a.sd". The name is taken from the target, so OpenBundle finds
    // the same bundle by either address.
    if (std::error_code problem; std::filesystem::is_symlink(folder, problem))
        folder = (folder.parent_path() / std::filesystem::read_symlink(folder)).lexically_normal();
    return OpenBundle(folder.string() + "/", folder.filename().string());
}

Bundle* Assets::OpenBundle(const std::string& folder, const std::string& name)
{
    // The name alone decides, not the folder. A bundle found here has one more user and needs one
    // more Unload.
    for (const Ref<Bundle>& bundle : gBundles)
        if (bundle && bundle->mContent->name == name)
        {
            ++bundle->mContent->users;
            return bundle;
        }
    auto* bundle = new Bundle;
    bundle->setName(name);
    // An AssetFolder can't be copied, so it is constructed in place from the braces. The count of
    // users starts at 1, for this caller.
    bundle->mContent.reset(new Bundle::Content{ .name = name, .folder = { folder, AssetFolder::Naming::kFile } });
    gBundles.emplace_back(bundle);
    return bundle;
}

void Assets::ReadManifest(const std::string& file, const Operation& operation)
{
    std::string text;
    Data data;
    try
    {
        if (!Files::ReadText(file, text))
            return operation.Fail(file + " can't be read");
        data = Data::Parse(text, file);
    }
    catch (const DataError& error)
    {
        // A text that can't be parsed fails the operation; the exception doesn't reach the frame
        // loop.
        return operation.Fail(error.what());
    }
    auto* manifest = new BundleManifest;
    manifest->setName("AssetBundleManifest");
    for (const Data& variant : data["variants"].items())
        manifest->mVariants.push_back(variant.text());
    for (const auto& [bundle, needed] : data["dependencies"].members())
    {
        std::vector<std::string> names;
        for (const Data& name : needed.items())
            names.push_back(name.text());
        manifest->mDependencies.emplace_back(bundle, std::move(names));
    }
    operation.Finish(manifest);
}

// Both are defined here because the unique_ptr needs the complete Content, which the header only
// declares.
Bundle::Bundle() = default;
Bundle::~Bundle() = default;

EngineObject* Bundle::LoadByClass(const std::string& name, ClassInfo kind) { return mContent->folder.Load(name, kind); }
std::vector<std::string> Bundle::Names(ClassInfo kind) const { return mContent->folder.Names(kind); }

Operation Bundle::Unload(bool withObjects)
{
    // After two loads the count is 2: the first Unload leaves 1 and changes nothing else, the
    // second reaches 0 and ends the bundle. So it is the last caller's withObjects that counts.
    if (--mContent->users > 0)
        return Operation::Finished();
    // Taken off the list first, so that the next request for this name opens a new bundle. Refs
    // that have become empty go along.
    std::erase_if(gBundles, [&](const Ref<Bundle>& bundle) { return !bundle || bundle == this; });
    if (withObjects)
        mContent->folder.EndAssets();
    Destroy(this);
    return Operation::Finished();
}

std::vector<std::string> BundleManifest::Variants() const { return mVariants; }

std::vector<std::string> BundleManifest::Dependencies(const std::string& name) const
{
    // "particles_variants.sd_winter" also fits an entry for "particles_variants". The first entry
    // that fits is taken; an unknown name needs nothing.
    for (const auto& [bundle, needed] : mDependencies)
        if (bundle == name || bundle == WithoutVariant(name))
            return needed;
    return {};
}

AssetFolder* AssetFolder::Loaded(const std::string& title)
{
    if (title == "resources")
        return &Resources();
    // The title "particles_variants" finds the loaded "particles_variants.sd_winter". With two
    // variants loaded, the one opened first is taken.
    for (const Ref<Bundle>& bundle : gBundles)
        if (bundle && WithoutVariant(bundle->mContent->name) == title)
            return &bundle->mContent->folder;
    return nullptr;
}

// ---------------------------------------------------------------- The engine's side

const FrameHook Assets::answering(Engine::Part::kDevices, 0, &Assets::AnswerRequests);
// Lets go of everything when the engine stops, instead of leaving it to the destruction of the
// statics at the end of the program.
static const FrameHook stop(Engine::Part::kStop, 0, [] {
    gRequests.clear();
    gBundles.clear();
    gResources.reset();
});
