// SceneManager.h
// Every scene change goes through here: one at a time.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Operation.h"
#include "Engine/Core/Scenes.h"

#include <optional>

class SceneManager : public Behaviour
{
public:
    static void LoadScene(const std::string& sceneName);
    static void LoadSceneAdditiv(const std::string& sceneName);
    static std::optional<Operation> LoadSceneAsync(const std::string& sceneName);          // none when another load runs
    static std::optional<Operation> LoadSceneAdditiveAsync(const std::string& sceneName);

    // True from a request until the scene stands. Whoever is torn down meanwhile may skip its clean-up.
    static bool isLoadingScene();
    static std::string currentSceneName();

protected:
    void Created() override;
    void Destroyed() override;

private:
    enum class LoadSceneError { kSceneAlreadyLoading, kSceneLoadedWithoutRequest, kWrongSceneLoaded };

    static void CreateInstance();
    static std::optional<Operation> Request(const std::string& sceneName, Scenes::Mode mode);
    static void LogLoadSceneError(const std::string& sceneName, LoadSceneError errorType);
    static void LevelWasLoaded(const std::string& sceneName);
    void OnSceneWasLoaded(const std::string& sceneName, Scenes::Mode mode);
    Routine WatchForFailure(Operation operation);

    static const ComponentClass<SceneManager> registered;
    static Ref<SceneManager> mInstance;
    static bool mIsLoadingScene;
    static std::string currentlyLoadingScene;
};
