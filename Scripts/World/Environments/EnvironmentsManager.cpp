#include "Scripts/World/Environments/EnvironmentsManager.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<EnvironmentsManager> EnvironmentsManager::registered = ComponentClass<EnvironmentsManager>("EnvironmentsManager")
    .Interface<ISavegameSerializeable>()
    .Field("environments", &EnvironmentsManager::environments)
    .Saved("CurrentEnvironment", &EnvironmentsManager::CurrentEnvironment, &EnvironmentsManager::SetCurrentEnvironment);

// One that designers forgot is plain white.
EnvironmentData& EnvironmentsManager::GetEnvironmentData(Environments environment)
{
    for (EnvironmentData& data : environments)
        if (data.environmentType == environment)
            return data;
    environments.emplace_back().environmentType = environment;
    return environments.back();
}

std::string EnvironmentsManager::GetAssetBundleTypeForEnvironment(Environments environment)
{
    return environment == Environments::kWinter ? "winter" : "default";
}

Environments EnvironmentsManager::GetHighlightedEnvironment()
{
    const int month = Date::Now().month();
    return month == 12 || month == 1 ? Environments::kWinter : Environments::kUndefined;
}
