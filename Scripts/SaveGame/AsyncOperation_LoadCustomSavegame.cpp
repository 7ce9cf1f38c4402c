/*
 * Loads a whole game from a single file in a fixed order: first the environment, then the pool's
 * objects for it, and last the saved state.
 */
#include "Scripts/SaveGame/AsyncOperation_LoadCustomSavegame.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

Routine AsyncOperation_LoadCustomSavegame::Update()
{
    // Without the types of its environment the pool would hand out nothing.
    if (EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
        environments->SetCurrentEnvironment(SaveGameDeserializer::TryGetValue(mCustomSavegamePath, "CurrentEnvironment", Environments::kFarm));
    // The reload takes several frames and must be finished before the save is read, as loading
    // relies on the pool's objects.
    const std::shared_ptr<AsyncLoadOperation> reload = ObjectPool::GetInstance().ReloadObjectPool();
    while (!reload->isDone())
        co_await NextFrame();
    SaveGameDeserializer().LoadGame(mCustomSavegamePath);
    co_await NextFrame();
    progress = 1;
}
