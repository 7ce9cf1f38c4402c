/*
 * Asks each frame for the Pasture scene until the request is accepted, then passes on the progress
 * of loading it.
 */
#include "Scripts/SaveGame/AsyncOperation_LoadLevel.h"

#include "Scripts/General/SceneManager.h"

Routine AsyncOperation_LoadLevel::Update()
{
    std::optional<Operation> load;
    while (!(load = SceneManager::LoadSceneAdditiveAsync("Pasture")))
        co_await NextFrame();                           // another scene is still being loaded
    for (; !load->isDone(); co_await NextFrame())
        progress = load->progress();
    progress = 1;
}
