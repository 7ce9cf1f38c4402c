/*
 * Allows one scene load at a time and compares what the engine reports as loaded with what was
 * requested. The public load methods all go through Request, which notes the name, sets
 * mIsLoadingScene and starts the load. That flag blocks further requests until LevelWasLoaded or,
 * after an error, WatchForFailure clears it.
 */
#include "Scripts/General/SceneManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"

const ComponentClass<SceneManager> SceneManager::registered = ComponentClass<SceneManager>("SceneManager");

Ref<SceneManager> SceneManager::mInstance;
bool SceneManager::mIsLoadingScene = false;
std::string SceneManager::currentlyLoadingScene;

void SceneManager::LoadScene(const std::string& sceneName) { Request(sceneName, Scenes::Mode::Replace); }
void SceneManager::LoadSceneAdditiv(const std::string& sceneName) { Request(sceneName, Scenes::Mode::Add); }
// Returns nullopt if another load is still running, so the caller must check before waiting for
// the operation. LoadScene drops this answer, and a refusal then shows only in the log.
std::optional<Operation> SceneManager::LoadSceneAsync(const std::string& sceneName) { return Request(sceneName, Scenes::Mode::Replace); }
std::optional<Operation> SceneManager::LoadSceneAdditiveAsync(const std::string& sceneName) { return Request(sceneName, Scenes::Mode::Add); }

bool SceneManager::isLoadingScene() { return mIsLoadingScene; }
std::string SceneManager::currentSceneName() { return Scenes::Active(); }

void SceneManager::CreateInstance()
{
    if (mInstance)
        return;
    // A run that ended in the middle of a load leaves nothing behind for the next one.
    mIsLoadingScene = false;
    currentlyLoadingScene.clear();
    SceneObject* object = SceneObject::Create("SceneManager");
    // The instance has to outlive the change of scenes, since it listens for the loaded scene and
    // runs WatchForFailure.
    object->KeepAcrossScenes();
    mInstance = object->Add<SceneManager>();
}

std::optional<Operation> SceneManager::Request(const std::string& sceneName, Scenes::Mode mode)
{
    CreateInstance();
    if (mIsLoadingScene)
    {
        LogLoadSceneError(sceneName, LoadSceneError::kSceneAlreadyLoading);
        return std::nullopt;
    }
    // Name and flag are set before the load starts, so that LevelWasLoaded finds them however
    // early the report comes.
    currentlyLoadingScene = sceneName;
    mIsLoadingScene = true;
    const Operation operation = Scenes::LoadAsync(sceneName, mode);
    mInstance->StartRoutine(mInstance->WatchForFailure(operation));
    return operation;
}

// A scene that can't be loaded is never reported as loaded.
Routine SceneManager::WatchForFailure(Operation operation)
{
    co_await operation;
    // Success is left to LevelWasLoaded, which still needs the name and flag for its checks. After
    // an error they are cleared here, or every later request would be refused.
    if (operation.error().empty())
        co_return;
    mIsLoadingScene = false;
    currentlyLoadingScene.clear();
}

void SceneManager::Created() { Scenes::OnLoaded().Add(this, &SceneManager::OnSceneWasLoaded); }
void SceneManager::Destroyed() { Scenes::OnLoaded().Remove(this, &SceneManager::OnSceneWasLoaded); }
void SceneManager::OnSceneWasLoaded(const std::string& sceneName, Scenes::Mode) { LevelWasLoaded(sceneName); }

void SceneManager::LevelWasLoaded(const std::string& sceneName)
{
    // A mismatch only causes a warning, and the state is cleared in any case so that the next
    // request can go through. Clearing comes last because the message quotes
    // currentlyLoadingScene.
    if (!mIsLoadingScene)
        LogLoadSceneError(sceneName, LoadSceneError::kSceneLoadedWithoutRequest);
    else if (sceneName != currentlyLoadingScene)
        LogLoadSceneError(sceneName, LoadSceneError::kWrongSceneLoaded);
    mIsLoadingScene = false;
    currentlyLoadingScene.clear();
}

void SceneManager::LogLoadSceneError(const std::string& sceneName, LoadSceneError errorType)
{
    const std::string scene = "Scene \"" + sceneName + "\"";
    const std::string advice = ".\nPlease use the load methods of our custom SceneManager to load new Scenes.";
    // A refused request is an error, as its scene won't appear; in the other two cases the scene
    // is already there, so a warning is enough.
    switch (errorType)
    {
    case LoadSceneError::kSceneAlreadyLoading:
        return LogError(scene + " can't be loaded. The scene \"" + currentlyLoadingScene + "\" is currently loading.");
    case LoadSceneError::kSceneLoadedWithoutRequest:
        return LogWarning(scene + " loaded, but loading wasn't started in the SceneManager" + advice);
    case LoadSceneError::kWrongSceneLoaded:
        return LogWarning(scene + " loaded, but the load scene doesn't match the last requested scene: \"" + currentlyLoadingScene + "\"" + advice);
    }
}
