// EnvironmentsManager.h
// Knows the environments, where the flock lives now, and which of them the player has.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/World/Environments/EnvironmentData.h"

class EnvironmentsManager : public Behaviour, public ISavegameSerializeable
{
public:
    Environments CurrentEnvironment() const { return mCurrentEnvironment; }
    void SetCurrentEnvironment(Environments environment) { mCurrentEnvironment = environment; }
    EnvironmentData& GetCurrentEnvironmentData() { return GetEnvironmentData(mCurrentEnvironment); }
    EnvironmentData& GetEnvironmentData(Environments environment);

    Event<bool> OnEnvironmentChanged;           // whether it changes because a game is loaded

    static std::string GetAssetBundleTypeForEnvironment(Environments environment);      // "winter" or "default"
    static Environments GetHighlightedEnvironment();                                    // of the season; kUndefined outside winter

    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<EnvironmentsManager> registered;

    std::vector<EnvironmentData> environments;          // set in the scene
    Environments mCurrentEnvironment = Environments::kFarm;
};
