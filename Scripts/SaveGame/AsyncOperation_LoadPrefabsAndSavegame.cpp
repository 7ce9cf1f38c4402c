/*
 * Restores a game in stages, with frames in between so that the loading screen can move. Local
 * data and managers come first, since they tell the environment; then the pool makes its objects,
 * and only then can the flock be loaded. A new game skips the files and takes the defaults after
 * the pool is ready. At the end the objects specific to the environment are reloaded.
 */
#include "Scripts/SaveGame/AsyncOperation_LoadPrefabsAndSavegame.h"

#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

static std::string PathOf(const std::string& group) { return SaveGameFiles::GetFilePath(group, false); }

// Without its file the flock begins anew; so does one without a sheep that nobody has ever played with.
static void LoadFlock(SaveGameDeserializer& deserializer, bool hasPlayer)
{
    const bool isWhole = deserializer.LoadGame(PathOf(SaveGameFiles::FILENAME_GLOBAL_OBJECTS));
    const ObjectPool& pool = ObjectPool::GetInstance();
    // Counted in the pool after loading, so this shows what the file really brought, lambs
    // included.
    const int sheep = pool.GetObjectCount(ObjectPool::ObjectType::kSheepAdult) + pool.GetObjectCount(ObjectPool::ObjectType::kSheepBaby);
    // An empty flock counts as lost if its file failed to load or the save held no player. With a
    // whole file and a known player, having no sheep is accepted as the state of the game.
    if (SheepSpawner* spawner = GlobalGameObjects::SheepSpawner(); spawner && sheep == 0)
        spawner->isFlockLost = !isWhole || !hasPlayer;
}

Routine AsyncOperation_LoadPrefabsAndSavegame::Update()
{
    SaveGameDeserializer deserializer;
    bool hasPlayer = false;
    if (mLoadedFromSavegame)
    {
        deserializer.LoadGame(PathOf(SaveGameFiles::FILENAME_LOCAL_DATA));
        co_await NextFrame();
        progress = 0.1f;
        // Has to precede the pool's reload, because the current environment is saved in this file.
        deserializer.LoadGame(PathOf(SaveGameFiles::FILENAME_MANAGER));
        // Asked before LoadDefaults, so the answer speaks of the files alone.
        hasPlayer = deserializer.Reached(GlobalGameObjects::PlayerStats());
        deserializer.LoadDefaults();                    // for what was never saved
        co_await NextFrame();
        progress = 0.2f;
    }
    // The file names the variants of an earlier run; this one may have chosen others, as it does after a crash.
    Config::SetCurrentAssetBundleDefinition(AssetBundleManager::instance()->GetDefinition());
    co_await ReloadObjectPool();
    if (mLoadedFromSavegame)
        LoadFlock(deserializer, hasPlayer);
    else
        deserializer.LoadDefaults();
    co_await NextFrame();
    progress = 0.9f;
    // Comes after the flock or the defaults, when the current environment is settled.
    if (const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
        GlobalGameObjects::SaveGameManager()->ReloadSpecificObjectsForEnvironment(environments->CurrentEnvironment());
    co_await NextFrame();
    progress = 1;
}

Routine AsyncOperation_LoadPrefabsAndSavegame::ReloadObjectPool()
{
    const std::shared_ptr<AsyncLoadOperation> reload = ObjectPool::GetInstance().ReloadObjectPool();
    // Fills the stretch from the present progress to 0.8. Starting at 0.2, a half finished reload
    // gives 0.2 + 0.6 * 0.5 = 0.5.
    const float start = progress;
    for (; !reload->isDone(); co_await NextFrame())
        progress = start + (0.8f - start) * reload->progress;
}
