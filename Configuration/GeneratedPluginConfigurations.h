// GeneratedPluginConfigurations.h
// The modules of each service and their settings, as this game wants them.
#pragma once

#include <map>
#include <string>

namespace KZ
{
struct AchievementConfiguration;
}

namespace kzinternal
{
class ServiceManager;

class GeneratedPluginConfigurations
{
public:
    static void Read(const std::string& managerName, ServiceManager& manager);          // "CloudStorageManager"
    static std::map<std::string, KZ::AchievementConfiguration> Achievements();          // for the newer framework's players
};
}
