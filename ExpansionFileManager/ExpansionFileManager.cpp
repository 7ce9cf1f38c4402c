/*
 * Passes requests for the game's expansion files to a connector module, and the module's answers
 * to the delegates. The answer doesn't come as a return value but as a native message, which
 * OnNativeMessageReceived() turns into a delegate call.
 */
#include "ExpansionFileManager/ExpansionFileManager.h"

#include "CoreFramework/NativeMessageHandler.h"
#include "CoreFramework/PluginRegistry.h"

using namespace kzutil;
using namespace kzinternal;

namespace
{
class ExpansionFileBackendDummy : public BackendDummy<ExpansionFileConnector>
{
public:
    using BackendDummy::BackendDummy;
    // Reports the files as available without looking for any. The message goes to the manager's
    // own receiver id, so the answer takes the same way through OnNativeMessageReceived().
    void CheckForExpansionFiles() override
    {
        NativeMessageHandler::FireNativeCallback(ExpansionFileManager::Instance()->GetReceiverId(), CALLBACK_ON_EXPANSIONFILE_AVAILABLE, ModuleIdentifier);
    }
};

const PluginAttribute plugins[] = {
    { 3, &ExpansionFileManager::RegisterPlugin },
    { 7, [] { PluginRegistry::RegisterPlugin({ "ExternalLibrary-GooglePlayApkExpansion", "2.0.0", "" }); } },
    { 8, [] { PluginRegistry::RegisterPlugin({ "ExternalLibrary-GooglePlayServices", "8.4.87", "" }); } },
};
}

void ExpansionFileManager::RegisterPlugin() { PluginRegistry::RegisterPlugin({ "ExpansionFileManager", "2.0.0", "" }); }

// Without a ready module the request is dropped, and this method tells nobody.
void ExpansionFileManager::CheckForExpansionFiles(const std::string& moduleIdentifier)
{
    if (ExpansionFileConnector* module = ReadyModule(moduleIdentifier))
        module->CheckForExpansionFiles();
}

void ExpansionFileManager::OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments&, const Bytes&)
{
    if (callbackMethod == ExpansionFileConnector::CALLBACK_ON_EXPANSIONFILE_AVAILABLE)
        Tell(&Delegate::OnExpansionFileAvailable, moduleIdentifier);
}

ServiceManager::Module ExpansionFileManager::CreateDummyConnector(const std::string& moduleIdentifier) { return std::make_unique<ExpansionFileBackendDummy>(moduleIdentifier); }
