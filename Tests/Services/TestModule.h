// TestModule.h
// Gives a service a module of the test's own.
#pragma once

#include "CoreFramework/PluginRegistry.h"

#include <string>

inline int gTestModules = 0;

// The manager's Init builds it.
template <class Connector, class Manager> void ConfigureModule(const std::string& identifier)
{
    const std::string type = "test" + std::to_string(++gTestModules);
    kzutil::PluginRegistry::RegisterModuleType(
        { type, [](const std::string& name, const std::string& itsType) { return std::make_unique<Connector>(name, itsType, "class of " + name); } }, ClassInfo::Of<Manager>());
    Manager::Instance()->CreateModule(identifier, type);
}
