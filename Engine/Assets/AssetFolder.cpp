/*
 * Finds the assets of one folder by name and kind, and makes each one when it is first loaded. The
 * constructor only lists: pictures and texts become entries at once, while data files wait unread
 * until a search needs them. Reading such a file adds an entry for each usable record, with a
 * pointer to the data it will be made from. Load finds the entry and calls its make function,
 * which puts the result into made. Entries point to their files, mByName points to entries and
 * records point into parsed data, so none of these may move once added.
 */
#include "Engine/Assets/AssetFolder.h"

#include "Engine/Assets/AssetProblems.h"
#include "Engine/Assets/MaterialReader.h"
#include "Engine/Assets/ObjectPlan.h"
#include "Engine/Assets/TemplateBuilder.h"
#include "Engine/Assets/TemplateFamily.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Graphics/Texture.h"

#include <algorithm>

using AssetProblems::Report;

namespace
{
// Keeps the slash: "a/b/c.svg" gives "a/b/". Without a slash, npos + 1 wraps to 0 and the result
// is empty.
std::string FolderOf(const std::string& path) { return path.substr(0, path.rfind('/') + 1); }
std::string WithoutEnding(const std::string& path) { return path.substr(0, path.rfind('.')); }
bool IsPicture(const std::string& path) { return path.ends_with(".svg") || path.ends_with(".png"); }
bool IsText(const std::string& path) { return path.ends_with(".txt") || path.ends_with(".xml"); }
bool IsData(const std::string& path) { return path.ends_with(".json") || path.ends_with(".font"); }

// Sprites and texts are all known after the constructor, so a search for one needn't read any data
// file. Textures do count as being in records, because a data asset can stand in for one.
bool IsInRecords(ClassInfo kind) { return kind != ClassInfo::Of<Sprite>() && kind != ClassInfo::Of<TextAsset>(); }

// Only there for other templates to start from.
bool IsBase(const std::string& name) { return name.compare(name.rfind('/') + 1, 5, "base_") == 0; }
}

AssetFolder::AssetFolder(const std::string& folder, Naming naming) : mFolder(folder), mNaming(naming)
{
    const std::vector<std::string> paths = Files::List(folder, "", true);
    for (const std::string& path : paths)
        if (IsPicture(path))
            AddPicture(path);
    // How pictures go together is noted beside them for whoever writes templates: text for us.
    const bool onlySheets = folder.ends_with("/spritesheets/");
    for (const std::string& path : paths)
    {
        if (IsText(path) || (IsData(path) && onlySheets))
            Add(mFiles.emplace_back(File{ .path = path, .name = NameOf(path) }), { .kind = ClassInfo::Of<TextAsset>(), .name = NameOf(path), .make = &MakeText });
        else if (IsData(path))
            mFiles.push_back({ .path = path, .name = NameOf(path), .unread = true });
    }
}

std::string AssetFolder::NameOf(const std::string& path) const
{
    // For "assets/ui/menu.json" in the folder "assets/", kPath gives "ui/menu" and the other
    // naming just "menu".
    return WithoutEnding(path).substr(mNaming == Naming::kPath ? mFolder.size() : path.rfind('/') + 1);
}

// All pictures of one folder share a File whose path is that folder. The first picture makes it,
// together with a texture entry for the sheet as a whole.
void AssetFolder::AddPicture(const std::string& path)
{
    const std::string folder = FolderOf(path);
    auto sheet = std::find_if(mFiles.begin(), mFiles.end(), [&](const File& file) { return file.path == folder; });
    if (sheet == mFiles.end())
    {
        // Cuts off the slash at the end: "assets/hero/" in "assets/" gives "hero". Pictures
        // directly in the folder belong to a sheet with an empty name.
        const std::string name = folder.size() > mFolder.size() ? folder.substr(mFolder.size(), folder.size() - mFolder.size() - 1) : "";
        sheet = mFiles.insert(sheet, File{ .path = folder, .name = name });
        Add(*sheet, { .kind = ClassInfo::Of<Texture>(), .name = name, .make = &MakeSheetTexture });
    }
    const std::string name = WithoutEnding(path).substr(mFolder.size());
    // The same name twice, as a sprite and as a texture; the kind tells them apart. Pictures are
    // named by their path, whatever the naming is.
    Add(*sheet, { .kind = ClassInfo::Of<Sprite>(), .name = name, .make = &MakeSprites, .picture = path });
    Add(*sheet, { .kind = ClassInfo::Of<Texture>(), .name = name, .make = &MakeTexture, .picture = path });
}

void AssetFolder::Add(File& file, Entry entry)
{
    // The first entry of a name and kind stays, and a later one is reported and dropped.
    if (FindKnown(entry.name, entry.kind))
        return Report(file.path, "there are two " + entry.kind.name() + " '" + entry.name + "'");
    entry.file = &file;
    Entry& added = file.entries.emplace_back(std::move(entry));
    // The address must be taken from the entry inside the file, not from the parameter, which ends
    // with this call.
    mByName.emplace(added.name, &added);
}

// ---------------------------------------------------------------- Records

// Where a file stands, for messages.
std::string AssetFolder::PlaceOf(const File& file)
{
    const std::string& assets = Files::AssetsFolder();
    return file.path.starts_with(assets) ? file.path.substr(assets.size()) : file.path;
}

bool AssetFolder::ReadData(File& file)
{
    std::string text;
    try
    {
        if (!Files::ReadText(file.path, text))
        {
            Report(PlaceOf(file), "the file can't be read");
            return false;
        }
        file.data = Data::Parse(text, PlaceOf(file));
    }
    catch (const DataError& error)
    {
        Report("", error.what());
        return false;
    }
    // A font file is read like any data asset whose record names the class "Font". Set here, so
    // that it also holds when MakeData reads the file again.
    if (file.path.ends_with(".font"))
        file.data.Set("class", "Font");
    return true;
}

void AssetFolder::ReadRecords(File& file)
{
    // Cleared before reading, so a file that fails is reported once and not again at every search.
    file.unread = false;
    if (!ReadData(file))
        return;
    const std::string place = PlaceOf(file);
    const PlacedData root{ &file.data, place + ": " };
    // A "class" makes the whole file one data asset and a "shader" makes it one material.
    // Otherwise it holds lists, and if there are none, the whole file is one template.
    if (file.data.Find("class"))
        return AddData(file, file.name, root);
    if (file.data.Find("shader"))
        return AddMaterial(file, file.name, root);

    const size_t lists = AddLists(file, root);
    if (lists == 0)
        AddTemplate(file, file.name, root);
    else if (lists != file.data.members().size())
        Report(root.place, "beside its lists the file has something else");
}

size_t AssetFolder::AddLists(File& file, const PlacedData& root)
{
    static constexpr std::pair<const char*, AddRecord> kLists[] = {
        { "templates", &AssetFolder::AddTemplate }, { "materials", &AssetFolder::AddMaterial }, { "data", &AssetFolder::AddData } };
    size_t found = 0;
    for (const auto& [name, add] : kLists)
        if (const PlacedData list = root.Member(name))
        {
            AddList(file, list, add);
            ++found;
        }
    if (const PlacedData family = root.Member("family"))
    {
        AddFamily(file, family);
        ++found;
    }
    return found;
}

void AssetFolder::AddList(File& file, const PlacedData& list, AddRecord add)
{
    const std::string folder = mNaming == Naming::kPath ? FolderOf(file.name) : "";
    // With path names a record gets the folder of its file, not the file's name: "button" in
    // "ui/menu" becomes "ui/button".
    for (const auto& [name, record] : list->members())
        (this->*add)(file, folder + name, list.At(&record, name));
}

void AssetFolder::AddTemplate(File& file, const std::string& name, const PlacedData& record)
{
    Add(file, { .kind = ClassInfo::Of<SceneObject>(), .name = name, .make = &MakeTemplate, .source = { name.substr(name.rfind('/') + 1), record } });
}

void AssetFolder::AddMaterial(File& file, const std::string& name, const PlacedData& record)
{
    Add(file, { .kind = ClassInfo::Of<Material>(), .name = name, .make = &MakeMaterial, .source = { name.substr(name.rfind('/') + 1), record } });
}

void AssetFolder::AddData(File& file, const std::string& name, const PlacedData& record)
{
    const std::string& className = (*record.data)["class"].text();
    const ClassInfo kind = ClassInfo::Find<DataAsset>(className);
    // A class that is known but has no function to make an object is refused as well, since
    // MakeData calls that function unchecked.
    if (!kind || !kind.data()->makeEngineObject)
        return Report(record.place, "there is no class '" + className + "' for data");
    Add(file, { .kind = kind, .name = name, .make = &MakeData, .source = { name.substr(name.rfind('/') + 1), record } });
}

void AssetFolder::AddFamily(File& file, const PlacedData& family)
{
    const PlacedData rows = family.Member("rows");
    if (!rows || !rows->isRecord())
        return Report(family.place, "a family has \"rows\"");
    const std::string folder = mNaming == Naming::kPath ? FolderOf(file.name) : "";
    for (const auto& [name, row] : rows->members())
    {
        const PlacedData stated = rows.At(&row, name);
        // The record is put together from the family and the row, so it stands nowhere in the
        // file's own data. file.rows keeps it alive for the template, while messages still name
        // the row as written.
        file.rows.push_back(TemplateFamily::ToRecord(family, stated));
        AddTemplate(file, folder + name, { &file.rows.back(), stated.place });
    }
}

void AssetFolder::ReadAllRecords()
{
    for (File& file : mFiles)
        if (file.unread)
            ReadRecords(file);
}

// ---------------------------------------------------------------- Finding

AssetFolder::Entry* AssetFolder::FindKnown(const std::string& name, ClassInfo kind) const
{
    const auto [first, last] = mByName.equal_range(name);
    // Asking for a base kind finds derived ones too, so a search for DataAsset finds a data asset
    // of whatever class.
    for (auto found = first; found != last; ++found)
        if (found->second->kind.Is(kind))
            return found->second;
    return nullptr;
}

// Goes from cheap to costly: what is known, then unread files of that very name, then all the
// rest. After one full miss no file is unread, so later misses cost little.
AssetFolder::Entry* AssetFolder::Find(const std::string& name, ClassInfo kind)
{
    if (Entry* known = FindKnown(name, kind))
        return known;
    if (!IsInRecords(kind))
        return nullptr;
    for (File& file : mFiles)
        if (file.unread && file.name == name)
            ReadRecords(file);
    if (Entry* known = FindKnown(name, kind))
        return known;
    // It may be one of many in a file of another name.
    ReadAllRecords();
    return FindKnown(name, kind);
}

EngineObject* AssetFolder::Load(const std::string& name, ClassInfo kind)
{
    Entry* entry = Find(name, kind);
    if (!entry && kind == ClassInfo::Of<Texture>())
    {
        // A font, for one, is also the picture of its letters.
        auto* asset = As<DataAsset>(Load(name, ClassInfo::Of<DataAsset>()));
        return asset ? asset->picture() : nullptr;
    }
    if (!entry)
        return nullptr;
    // Also the case when an earlier one has ended: it is made anew. If making fails, made stays
    // empty, the caller gets null and the next Load tries again.
    if (!entry->made)
        entry->make(*entry);
    return entry->made;
}

std::vector<std::string> AssetFolder::Names(ClassInfo kind)
{
    // A full list needs every data file read. Templates that start with "base_" are left out of it
    // but can still be loaded by name.
    if (IsInRecords(kind))
        ReadAllRecords();
    std::vector<std::string> names;
    for (const File& file : mFiles)
        for (const Entry& entry : file.entries)
            if (entry.kind.Is(kind) && !IsBase(entry.name))
                names.push_back(entry.name);
    return names;
}

// Gives the data without making the template.
const TemplateData* AssetFolder::FindTemplate(const std::string& name)
{
    const Entry* entry = Find(name, ClassInfo::Of<SceneObject>());
    return entry ? &entry->source : nullptr;
}

void AssetFolder::EndAssets()
{
    for (File& file : mFiles)
        for (Entry& entry : file.entries)
        {
            // Before the sprite is destroyed, because its texture is found through it.
            if (const Sprite* sprite = As<Sprite>(entry.made.get()))
                SpriteSheets::EndOwnTexture(*sprite);
            DestroyNow(entry.made);
        }
}

// ---------------------------------------------------------------- Making

void AssetFolder::MakeTemplate(Entry& entry)
{
    std::vector<std::unique_ptr<ObjectPlan>> plans;
    plans.push_back(ObjectPlanner::PlanTemplate(entry.source));
    TemplateBuilder builder(std::move(plans), TemplateBuilder::Use::kTemplate);
    // Known before its fields are read: templates may refer to each other in a circle.
    entry.made = builder.MakeObjects().front();
    builder.ReadFields();
}

void AssetFolder::MakeMaterial(Entry& entry)
{
    auto* material = new Material;
    material->setName(entry.source.name);
    entry.made = material;
    MaterialReader(*material).Read(entry.source.record);
}

// A file that is one asset is read once more if that asset has ended: until then nobody keeps what stands in it.
void AssetFolder::MakeData(Entry& entry)
{
    File& file = *entry.file;
    // A record from a list points somewhere inside file.data, and only an asset that is the whole
    // file points at file.data itself.
    const bool isWholeFile = entry.source.record.data == &file.data;
    // ReadData fills the same file.data again, so the pointer in the entry's record is good once
    // more.
    if (isWholeFile && file.data.isNone() && !ReadData(file))
        return;
    auto* asset = static_cast<DataAsset*>(entry.kind.data()->makeEngineObject());
    asset->setName(entry.source.name);
    // Known before its fields are read, so a field that leads back to this asset finds it instead
    // of making a second one.
    entry.made = asset;
    DataReader reader;
    for (const auto& [name, value] : entry.source.record->members())
        if (name != "class")
            reader.ReadField(*asset, name, entry.source.record.At(&value, name));
    // Only for a whole file: the other entries of a file with lists still point into its data.
    if (isWholeFile)
        file.data = {};
    // Last, when all fields have their values, so the asset can work out what depends on several
    // of them.
    asset->FieldsSet();
}

void AssetFolder::MakeText(Entry& entry)
{
    std::string text;
    if (!Files::ReadText(entry.file->path, text))
        return Report(entry.file->path, "the file can't be read");
    auto* asset = new TextAsset(std::move(text));
    asset->setName(entry.name.substr(entry.name.rfind('/') + 1));
    entry.made = asset;
}
