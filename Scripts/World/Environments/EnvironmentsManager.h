// EnvironmentsManager.h
// Knows the environments, where the flock lives now, and how it moves to another one: the sheep rise into the sky, the
// screen turns white, everything that belongs to the old place is replaced, and the sheep drop onto the new one.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Event.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/SaveGame/ISaveGameAuthorizer.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/World/Environments/EnvironmentData.h"

class EnvironmentsManager : public Behaviour, public ISavegameSerializeable, public ISaveGameAuthorizer
{
public:
    // ---- where the flock lives
    Environments CurrentEnvironment() const { return mCurrentEnvironment; }
    EnvironmentData& GetCurrentEnvironmentData() { return GetEnvironmentData(mCurrentEnvironment); }
    EnvironmentData& GetEnvironmentData(Environments environment);
    std::vector<EnvironmentData>& GetEnvironments() { return environments; }    // in the order in which they are shown
    // Whose things are on the pasture. On a move that's the old one until they are put away.
    Environments StandingEnvironment() const { return mStandingEnvironment; }

    // It moves there, unless it is moving already. Forced, it is there at once: a game is loaded.
    void SetEnvironment(Environments environment, bool forced = false);
    bool IsChanging() const { return mEnvironmentChangeAction.IsRunning(); }
    Event<bool> OnEnvironmentChanged;                   // whether because a game is loaded
    // During a move; who listens is forgotten when it is over.
    Event<> FadeInFinished;                             // the screen is white
    Event<> FadeOutFinished;                            // the pasture is seen again

    // ---- which ones the player has
    std::vector<IIconSupplier*> CheckUnlocks();         // those that are news
    Event<> OnEnvironmentUnlocked;
    int GetAmountOfNewUnlockedEnvironments() const;
    int GetAmountOfUnlockedEnvironments() const;
    void ShowEnvironmentSelectionPopup(std::function<void()> callback);

    static std::string GetAssetBundleTypeForEnvironment(Environments environment);      // "winter" or "default"
    static Environments GetHighlightedEnvironment();                                    // of the season; kUndefined outside winter

    // ---- saved
    void SetCurrentEnvironment(Environments environment);           // doesn't move there
    std::string EnvironmentStates() const;
    void SetEnvironmentStates(const std::string& text);
    std::string EnvironmentUnseenUnlocks() const;
    void SetEnvironmentUnseenUnlocks(const std::string& text);
    int MinutesInEnvironment() const;
    void SetMinutesInEnvironment(int minutes) { mMinutesInEnvironment = minutes; }
    int TimesEnvironmentWasChanged() const { return mTimesEnvironmentWasChanged; }
    void SetTimesEnvironmentWasChanged(int times) { mTimesEnvironmentWasChanged = times; }

    void OnLoad(const AttributeKinds& kinds) override;
    bool AllowSaveGame() override { return allowSaveGame; }

protected:
    void Created() override;
    void Start() override;
    void Destroyed() override;
    void AppPaused(bool paused) override;

private:
    static const ComponentClass<EnvironmentsManager> registered;

    // ---- EnvironmentsManagerChange.cpp: the move
    void ChangeWhileLoading(Environments environment);
    Routine ChangeByPlayer(Environments environment);
    void Leave(Environments environment);
    Routine AnimateSheepOnEnvironmentChange();
    void PutAwayOldEnvironment();
    Routine ReplaceObjects();
    void ClearOldEnvironment(Environments previous);
    void SetUpNewEnvironment(bool isGameStart);
    void SpawnBackground();
    void FinishChange();
    Routine ShowFirstChangePopup();

    std::vector<EnvironmentData> environments;          // set in the scene
    Environments mCurrentEnvironment = Environments::kFarm;
    Environments mStandingEnvironment = Environments::kFarm;
    int mMinutesInEnvironment = 0;                      // before this run of the game
    int mTimesEnvironmentWasChanged = 0;
    Date mEnvironmentStartTime;
    RoutineHandle mEnvironmentChangeAction;
    Ref<SceneObject> mBackground;
    bool allowSaveGame = true;
};
