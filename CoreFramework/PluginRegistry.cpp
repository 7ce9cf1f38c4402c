#include "CoreFramework/PluginRegistry.h"

#include "CoreFramework/CoreFrameworkObject.h"
#include "CoreFramework/LambdaReceiver.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Host/PhoneMessages.h"
#include "Host/PhonePage.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"

#include <stdexcept>

using namespace kzutil;
using namespace kzinternal;

static std::vector<PluginDescriptor> sRegisteredPlugins;
static std::map<ClassInfo, std::map<std::string, ModuleDescriptor>> sModuleTemplates;

// Filled before main, in any order.
static std::multimap<int, void (*)()>& PluginTypes()
{
    static auto* types = new std::multimap<int, void (*)()>;
    return *types;
}
PluginAttribute::PluginAttribute(int place, void (*registerPlugin)()) { PluginTypes().emplace(place, registerPlugin); }

// When the engine ends nobody waits for answers any more.
static const FrameHook ending(Engine::Part::kStop, 0, [] {
    LambdaReceiver::Reset();
    AnswerReceiver<NewerFramework>::Reset();
    NativeMessageHandler::Reset();
    MessageHandler<NewerFramework>::Reset();
});

void PluginRegistry::Startup()
{
    static Ref<SceneObject> coreFramework;
    if (coreFramework)
        return;
    LambdaReceiver::Instance().Initialize();
    PhonePage::SetSpeaker({ &Language::Get, &BitmapManager::smallTextFont });
    coreFramework = SceneObject::Create("kzutil::CoreFramework");
    coreFramework->Add<CoreFrameworkObject>();
    coreFramework->KeepAcrossScenes();
    PhoneMessages::registerMessageReceiver(&NativeMessageHandler::FireNativeCallback);
    if (sRegisteredPlugins.empty())
        for (const auto& [place, registerPlugin] : PluginTypes())
            registerPlugin();
}

void PluginRegistry::DumpRegistry()
{
    std::string lines;
    for (const PluginDescriptor& plugin : sRegisteredPlugins)
        lines += plugin.Name + " Version: " + plugin.Version + "\n";
    LogInfo(lines);
}

void PluginRegistry::RegisterPlugin(const PluginDescriptor& descriptor) { sRegisteredPlugins.push_back(descriptor); }
const std::vector<PluginDescriptor>& PluginRegistry::GetRegisteredPlugins() { return sRegisteredPlugins; }

void PluginRegistry::RegisterModuleType(const ModuleDescriptor& moduleDescriptor, ClassInfo managerType)
{
    if (!sModuleTemplates[managerType].emplace(moduleDescriptor.ModuleName, moduleDescriptor).second)
        throw std::invalid_argument("The module type " + moduleDescriptor.ModuleName + " has already been registered for this manager class");
}

const std::map<std::string, ModuleDescriptor>* PluginRegistry::GetModuleTemplates(ClassInfo managerType)
{
    const auto found = sModuleTemplates.find(managerType);
    return found == sModuleTemplates.end() ? nullptr : &found->second;
}
