// EnvironmentsManager.h
// Knows where the flock lives now.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/World/Environments/Environments.h"

class EnvironmentsManager : public Behaviour, public ISavegameSerializeable
{
public:
    Environments CurrentEnvironment() const { return mCurrentEnvironment; }
    void SetCurrentEnvironment(Environments environment) { mCurrentEnvironment = environment; }

    static std::string GetAssetBundleTypeForEnvironment(Environments environment);      // "winter" or "default"
    static Environments GetHighlightedEnvironment();                                    // of the season; kUndefined outside winter

    Event<bool> OnEnvironmentChanged;           // whether it changes because a game is loaded

    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<EnvironmentsManager> registered;

    Environments mCurrentEnvironment = Environments::kFarm;
};
