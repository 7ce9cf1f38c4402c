// AssetFolder.h
// The assets below one folder: those of a bundle, or the resources. At first only the files are
// listed; they are read when somebody asks for what is in them. Everybody gets the same asset.
#pragma once

#include "Engine/Assets/PlacedData.h"
#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Ref.h"

#include <deque>
#include <unordered_map>

// A scene object as data, under the name of its asset.
struct TemplateData
{
    std::string name;
    PlacedData record;
};

class AssetFolder
{
public:
    enum class Naming
    {
        kPath,          // "Prefabs/Loading/Farm"
        kFile,          // "Farm", whatever folder it is in; pictures keep the name of their sheet
    };
    AssetFolder(const std::string& folder, Naming naming);
    AssetFolder(const AssetFolder&) = delete;

    // The resources, or a loaded bundle without its variant; none when it isn't loaded.
    static AssetFolder* Loaded(const std::string& title);

    // None when there is nothing of that name and kind.
    EngineObject* Load(const std::string& name, ClassInfo kind);
    std::vector<std::string> Names(ClassInfo kind);         // by file, then as written; not what is only there to start from
    const TemplateData* FindTemplate(const std::string& name);
    void EndAssets();                                       // every Ref to them tests empty from now on

private:
    struct File;
    struct Entry
    {
        ClassInfo kind;
        std::string name;
        void (*make)(Entry& entry) = nullptr;               // sets 'made'
        File* file = nullptr;
        TemplateData source;                                // of what is written as data
        std::string picture;                                // the path of a sheet's picture
        Ref<EngineObject> made;
    };
    struct File
    {
        std::string path;                                   // a sheet is the folder
        std::string name;
        bool unread = false;                                // records that nobody has needed yet
        Data data;
        std::deque<Data> rows;                              // records made of a table
        std::deque<Entry> entries;
    };
    using AddRecord = void (AssetFolder::*)(File& file, const std::string& name, const PlacedData& record);

    std::string NameOf(const std::string& path) const;
    void AddPicture(const std::string& path);
    void Add(File& file, Entry entry);

    static std::string PlaceOf(const File& file);
    static bool ReadData(File& file);
    void ReadRecords(File& file);
    void ReadAllRecords();
    size_t AddLists(File& file, const PlacedData& root);    // how many there were
    void AddList(File& file, const PlacedData& list, AddRecord add);
    void AddTemplate(File& file, const std::string& name, const PlacedData& record);
    void AddMaterial(File& file, const std::string& name, const PlacedData& record);
    void AddData(File& file, const std::string& name, const PlacedData& record);
    void AddFamily(File& file, const PlacedData& family);

    Entry* Find(const std::string& name, ClassInfo kind);
    Entry* FindKnown(const std::string& name, ClassInfo kind) const;

    static void MakeTemplate(Entry& entry);
    static void MakeMaterial(Entry& entry);
    static void MakeData(Entry& entry);
    static void MakeText(Entry& entry);
    static void MakeSprites(Entry& entry);                  // of its whole sheet
    static void MakeSheetTexture(Entry& entry);
    static void MakeTexture(Entry& entry);                  // one picture on its own

    std::string mFolder;
    Naming mNaming;
    std::deque<File> mFiles;
    std::unordered_multimap<std::string, Entry*> mByName;
};
