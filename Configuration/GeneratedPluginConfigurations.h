// GeneratedPluginConfigurations.h
// The modules of each service and their settings, as this game wants them.
#pragma once

#include <string>

namespace kzinternal
{
class ServiceManager;

class GeneratedPluginConfigurations
{
public:
    static void Read(const std::string& managerName, ServiceManager& manager);          // "CloudStorageManager"
};
}
