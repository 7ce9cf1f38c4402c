// TestModule.h
// Gives a service a module of the test's own.
#pragma once

#include "CoreFramework/PluginRegistry.h"

#include <string>

// The manager's Init builds it.
template <class Connector, class Manager> void ConfigureModule(const std::string& identifier)
{
    static int count = 0;
    const std::string type = "test" + std::to_string(++count);
    kzutil::PluginRegistry::RegisterModuleType(
        { type, [](const std::string& name, const std::string& itsType) { return std::make_unique<Connector>(name, itsType, "class of " + name); } }, ClassInfo::Of<Manager>());
    Manager::Instance()->CreateModule(identifier, type);
}
