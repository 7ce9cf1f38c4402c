// PluginRegistry.h
// Starts the service framework, and knows which plugins it is made of and which kinds of modules each
// service can build.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"
#include "Engine/Core/ClassInfo.h"

#include <functional>
#include <map>
#include <memory>

namespace kzutil
{
struct PluginDescriptor
{
    std::string Name;
    std::string Version;
    std::string DisclaimerMacro;                // key of a text that has to stand among the credits; empty: none
};
}

namespace kzinternal
{
struct ModuleDescriptor
{
    using factoryFunc = std::function<std::unique_ptr<AbstractBackendConnector>(const std::string& moduleIdentifier, const std::string& moduleType)>;

    std::string ModuleName;                     // the type of module that it builds
    factoryFunc FactoryFunc;
};

// Marks a plugin. At the framework's start they register themselves, lower places first.
//     static const PluginAttribute plugin(10, &AdManager::RegisterPlugin);
class PluginAttribute
{
public:
    PluginAttribute(int place, void (*registerPlugin)());
};
}

namespace kzutil
{
class PluginRegistry
{
public:
    static void Startup();                      // again is harmless
    static void DumpRegistry();                 // one line of the log for all plugins

    static void RegisterPlugin(const PluginDescriptor& descriptor);
    static const std::vector<PluginDescriptor>& GetRegisteredPlugins();
    // Throws when the manager has a module of that type already.
    static void RegisterModuleType(const kzinternal::ModuleDescriptor& moduleDescriptor, ClassInfo managerType);
    // By module type; none when the manager can build no module at all.
    static const std::map<std::string, kzinternal::ModuleDescriptor>* GetModuleTemplates(ClassInfo managerType);
};
}
