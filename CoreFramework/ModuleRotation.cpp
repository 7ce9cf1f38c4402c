#include "CoreFramework/ModuleRotation.h"

#include "CoreFramework/ServiceManager.h"
#include "CoreFramework/Utility.h"
#include "Engine/Core/Random.h"

#include <algorithm>

using namespace kzinternal;
using kzutil::Utility;

static constexpr int kMostAttempts = 2;

ModuleRotation::ModuleRotation(const ServiceManager& manager, const std::string& moduleIdentifier)
{
    const ServiceManager::BackendData& data = manager.GetBackendData(moduleIdentifier);
    for (int i = 0;; ++i)
    {
        const std::string name = Utility::GetStringProperty("backend." + std::to_string(i), data, "");
        if (name.empty())
            break;
        names.push_back(name);
        // One that doesn't exist would never answer.
        if (const std::string type = manager.GetModuleType(name); type.empty() || type == "dummy")
            continue;
        attempts = std::min(attempts + 1, kMostAttempts);
        const int weight = Utility::GetIntegerProperty(name + ".weight", data, Utility::GetIntegerProperty(name, data, 0));
        turns.insert(turns.end(), static_cast<size_t>(std::clamp(weight, 0, 1000)), name);
    }
    Random::Shuffle(turns);
}
