#include "Scripts/World/Environments/EnvironmentsManager.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<EnvironmentsManager> EnvironmentsManager::registered = ComponentClass<EnvironmentsManager>("EnvironmentsManager")
    .Saved("CurrentEnvironment", &EnvironmentsManager::CurrentEnvironment, &EnvironmentsManager::SetCurrentEnvironment);

std::string EnvironmentsManager::GetAssetBundleTypeForEnvironment(Environments environment)
{
    return environment == Environments::kWinter ? "winter" : "default";
}

Environments EnvironmentsManager::GetHighlightedEnvironment()
{
    const int month = Date::Now().month();
    return month == 12 || month == 1 ? Environments::kWinter : Environments::kUndefined;
}
