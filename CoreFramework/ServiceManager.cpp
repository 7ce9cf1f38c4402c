/*
 * Collects the names and settings of modules and turns them into running modules at Init.
 * CreateModule and SetBackendData fill two lists; Init builds a module for each configured name
 * from the PluginRegistry's templates and starts it. One that can't be built, or whose Create
 * fails, gives way to a dummy under the same identifier, so FindModule still has something to
 * return. EndModules takes it all down again.
 */
#include "CoreFramework/ServiceManager.h"

#include "CoreFramework/NativeMessageHandler.h"
#include "CoreFramework/PluginRegistry.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"

#include <algorithm>
#include <stdexcept>

using namespace kzinternal;

static bool IsForThisPlatform(kzutil::Platform platform) { return platform == kzutil::Platform::ALL || platform == kzutil::Framework::GetPlatform(); }

// An identifier stands in the list once: naming it again keeps its place and changes only the
// type. Init builds from the list a single time, so a later call starts no module.
void ServiceManager::CreateModule(const std::string& moduleIdentifier, const std::string& moduleType, kzutil::Platform platform)
{
    if (!IsForThisPlatform(platform))
        return;
    const auto found = std::find_if(mConfiguredModules.begin(), mConfiguredModules.end(), [&](const auto& module) { return module.first == moduleIdentifier; });
    if (found == mConfiguredModules.end())
        mConfiguredModules.emplace_back(moduleIdentifier, moduleType);
    else
        found->second = moduleType;
}

void ServiceManager::SetBackendData(const std::string& moduleIdentifier, const std::string& key, const std::string& value, kzutil::Platform platform)
{
    // The flag is set only at the end of Init, so a module's Create can still write settings here,
    // as DialogDecorator::Set does.
    if (!mIsInitialized && IsForThisPlatform(platform))
        mBackendData[moduleIdentifier][key] = value;
}

const ServiceManager::BackendData& ServiceManager::GetBackendData(const std::string& moduleIdentifier) const
{
    // Unknown modules share this one empty map, so asking for settings adds no entry.
    static const BackendData none;
    const auto found = mBackendData.find(moduleIdentifier);
    return found == mBackendData.end() ? none : found->second;
}

void ServiceManager::Init()
{
    if (mIsInitialized)
        return;
    mReceiverIdentifier = NativeMessageHandler::RegisterMessageReceiver(this);
    LogInfo(Format("AbstractManager({0} ({1}))::Init() mReceiverIdentifier: {2}, Count: {3}", name(), classInfo().name(), mReceiverIdentifier, mConfiguredModules.size()));

    // Those that choose among other modules come last, when the others are there.
    std::vector<Module> modules;
    for (const auto& [identifier, type] : mConfiguredModules)
    {
        Module module = BuildModule(identifier, type);
        const bool choosesAmongOthers = module->ModuleType == "metaconfig";
        // Plain modules go in at the front and so end up reversed: a, b and a metaconfig m, named
        // in that order, become b, a, m.
        modules.insert(choosesAmongOthers ? modules.end() : modules.begin(), std::move(module));
    }
    if (modules.empty())
    {
        modules.push_back(CreateDummyConnector("DummyModule"));
        LogInfo("DummyModuler");
    }

    for (Module& module : modules)
        StartModule(std::move(module));
    // A second pass, so that in its Init a module can count on all the others having been through
    // Create.
    for (const Module& module : mActiveModules)
        module->Init();
    mIsInitialized = true;
}

ServiceManager::Module ServiceManager::BuildModule(const std::string& moduleIdentifier, const std::string& moduleType)
{
    LogInfo(Format("mConfiguredModules | moduleIdentifier: {0}, moduleType: {1}", moduleIdentifier, moduleType));
    const auto* templates = kzutil::PluginRegistry::GetModuleTemplates(classInfo());
    // Without templates this iterator belongs to no map. It must not be compared then, which is
    // why the next line tests the pointer first.
    const auto found = templates ? templates->find(moduleType) : decltype(templates->end()){};
    Module module = templates && found != templates->end() ? found->second.FactoryFunc(moduleIdentifier, moduleType) : nullptr;
    // A factory may return nothing or a module of another service; either is dropped for a dummy.
    if (module && IsOfThisService(*module))
        return module;
    LogInfo("ConnectorType::CreateDummyConnector");
    return CreateDummyConnector(moduleIdentifier);
}

// While Create runs, the module isn't in mActiveModules yet, but those started before it are. A
// metaconfig can therefore find the others and not itself.
void ServiceManager::StartModule(Module module)
{
    const bool works = module->Create();
    // The module is moved only when it works. After a failure it is still held here, and is
    // disposed of below once the dummy has its place.
    mActiveModules.push_back(works ? std::move(module) : CreateDummyConnector(module->ModuleIdentifier));
    if (works)
        return;
    mActiveModules.back()->Create();
    module->Dispose();
}

void ServiceManager::Dispose()
{
    EndModules();
    object()->setName("");
    Destroy(object());
}

// Runs from Dispose and also when the object is destroyed. The settings go with the modules, so a
// further Init would find nothing configured and start a single dummy.
void ServiceManager::EndModules()
{
    // It is 0 until Init has registered the manager, and then there is nothing to unregister.
    if (mReceiverIdentifier > 0)
        NativeMessageHandler::UnregisterMessageReceiver(mReceiverIdentifier);
    for (const Module& module : mActiveModules)
        module->Dispose();
    mActiveModules.clear();
    mConfiguredModules.clear();
    mBackendData.clear();
    mIsInitialized = false;
}

// An empty identifier needs exactly one module: with 0, as before Init, or with 2 it throws, while
// an unknown name gives null. The manager keeps ownership, so the pointer must not be used after
// EndModules.
AbstractBackendConnector* ServiceManager::FindModule(const std::string& moduleIdentifier) const
{
    if (moduleIdentifier.empty())
    {
        if (mActiveModules.size() != 1)
            throw std::invalid_argument(Format("There are {0} modules registered, but no module identifier has been provided", mActiveModules.size()));
        return mActiveModules.front().get();
    }
    for (const Module& module : mActiveModules)
        if (module->ModuleIdentifier == moduleIdentifier)
            return module.get();
    return nullptr;
}

std::string ServiceManager::GetModuleType(const std::string& moduleIdentifier) const
{
    const AbstractBackendConnector* module = FindModule(moduleIdentifier);
    return module ? module->ModuleType : "";
}

std::vector<std::string> ServiceManager::GetModules() const
{
    std::vector<std::string> identifiers;
    for (const Module& module : mActiveModules)
        identifiers.push_back(module->ModuleIdentifier);
    return identifiers;
}
