#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/SaveGame/SaveFileSet.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SaveGameObjectOther.h"
#include "Scripts/SaveGame/SaveGameSerializer.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace
{
// With as many values as a sheep or a prop has.
template <int kValues> class Keeper : public Behaviour, public ISavegameSerializeable
{
public:
    Vector3 place{ 1.5f, 0, -3.25f };
    std::string sheepName = "Ännchen & Tom";
    float value = 0.1234f;

    void OnLoad(const AttributeKinds&) override {}

    static ComponentClass<Keeper> Register(const char* name)
    {
        auto builder = ComponentClass<Keeper>(name).SavedField("place", &Keeper::place).SavedField("sheepName", &Keeper::sheepName);
        for (int i = 2; i < kValues; ++i)
            builder.SavedField(("value" + std::to_string(i)).c_str(), &Keeper::value);
        return builder;
    }
};
using SheepKeeper = Keeper<25>;
using PropKeeper = Keeper<6>;
const ComponentClass<SheepKeeper> sheep = SheepKeeper::Register("SheepKeeper");
const ComponentClass<PropKeeper> props = PropKeeper::Register("PropKeeper");

template <class Kind> void Fill(const char* name, int count)
{
    for (int i = 0; i < count; ++i)
    {
        SceneObject* object = SceneObject::Create(name + std::to_string(i));
        object->Add<Kind>();
        object->Add<SaveGameObjectOther>();
    }
}

// A full pasture: 55 sheep and 500 props.
class Pasture
{
public:
    Pasture() : mFolder((std::filesystem::temp_directory_path() / "save-benchmark").string())
    {
        Files::SetDataFolder(mFolder);
        Engine::Start({ .window = false, .sound = false });
        Fill<SheepKeeper>("sheep ", 55);
        Fill<PropKeeper>("prop ", 500);
    }
    ~Pasture()
    {
        Engine::Stop();
        std::filesystem::remove_all(mFolder);
    }

    static void Save()
    {
        const SaveGameSerializer serializer;
        const std::string text = serializer.SaveGame({ ClassInfo::Of<SaveGameObjectOther>() }, { SaveKind::kSaveGameValue });
        SaveFileSet set;
        set.Add(SaveGameFiles::GetFilePath("Manager", true), SaveGameFiles::GetEncryptionKey()(ToBytes(text)));
        for (const char* group : { "GlobalObjects", "SpecificObjects_kFarm", "Local" })
            set.Add(SaveGameFiles::GetFilePath(group, true), ToBytes("small"));
        set.Replace();
    }

private:
    std::string mFolder;
};
}

// All of it happens in one frame: it may take 50 ms.
static void SavingAFullPasture(benchmark::State& state)
{
    const Pasture pasture;
    for ([[maybe_unused]] auto _ : state)
        Pasture::Save();
}
BENCHMARK(SavingAFullPasture)->Unit(benchmark::kMillisecond);

static void LoadingAFullPasture(benchmark::State& state)
{
    const Pasture pasture;
    Pasture::Save();
    for ([[maybe_unused]] auto _ : state)
        SaveGameDeserializer().LoadGame(SaveGameFiles::GetFilePath("Manager", true));
}
BENCHMARK(LoadingAFullPasture)->Unit(benchmark::kMillisecond);
