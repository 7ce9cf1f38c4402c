/*
 * Passes the wish to show the page on to a module's connector, and tells the delegates when the
 * play button there was clicked. The phone's connector hands the wish to a Java service, the dummy
 * shows nothing and reports the click itself. Either way the answer is a native message with the
 * module's identifier, which OnNativeMessageReceived turns into a call of the delegates.
 */
#include "MoreGamesManager/MoreGamesManager.h"

#include "CoreFramework/NativeMessageHandler.h"
#include "CoreFramework/PhoneConnector.h"
#include "CoreFramework/PluginRegistry.h"
#include "Host/MoreGamesService.h"

using namespace kzutil;
using namespace kzinternal;

namespace
{
class MoreGamesBackendDummy : public BackendDummy<MoreGamesConnector>
{
public:
    using BackendDummy::BackendDummy;
    void DisplayMoreGames() override
    {
        // There's no page to leave, so the click is reported right away; without it, whoever waits
        // for OnPlayButtonClicked would never go on.
        NativeMessageHandler::FireNativeCallback(MoreGamesManager::Instance()->GetReceiverId(), CALLBACK_ON_PLAY_BUTTON_CLICKED, ModuleIdentifier);
    }
};

class MoreGamesConnectorJava : public PhoneConnector<MoreGamesManager, MoreGamesService>
{
public:
    using PhoneConnector::PhoneConnector;
    void DisplayMoreGames() override { service().displayMoreGames(ModuleIdentifier); }
};

void RegisterRichMoreGames()
{
    PluginRegistry::RegisterModuleType(
        { "moregames",
            [](const std::string& moduleIdentifier, const std::string& moduleType) {
                return std::make_unique<MoreGamesConnectorJava>(moduleIdentifier, moduleType, "com.kz.framework.MoreGamesBackendRichMoreGames");
            } },
        ClassInfo::Of<MoreGamesManager>());
    PluginRegistry::RegisterPlugin({ "MoreGamesBackend-RichMoreGames", "2.0.0", "" });
}

const PluginAttribute plugins[] = { { 4, &MoreGamesManager::RegisterPlugin }, { 9, &RegisterRichMoreGames } };
}

void MoreGamesManager::RegisterPlugin() { PluginRegistry::RegisterPlugin({ "MoreGamesManager", "2.0.0", "" }); }

void MoreGamesManager::DisplayMoreGames(const std::string& moduleIdentifier)
{
    // Without a ready module no connector is asked, so no click follows from here either.
    if (MoreGamesConnector* module = ReadyModule(moduleIdentifier))
        module->DisplayMoreGames();
}

void MoreGamesManager::OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments&, const Bytes&)
{
    // Messages with another number are passed over silently.
    if (callbackMethod == MoreGamesConnector::CALLBACK_ON_PLAY_BUTTON_CLICKED)
        Tell(&Delegate::OnPlayButtonClicked, moduleIdentifier);
}

ServiceManager::Module MoreGamesManager::CreateDummyConnector(const std::string& moduleIdentifier) { return std::make_unique<MoreGamesBackendDummy>(moduleIdentifier); }
