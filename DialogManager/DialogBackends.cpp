// The kinds of modules that dialogs may have.
#include "CoreFramework/PluginRegistry.h"
#include "DialogManager/DialogBackendMetaconfig.h"
#include "DialogManager/DialogConnectorJava.h"
#include "DialogManager/FacebookLikeDialog.h"
#include "DialogManager/RateMeDialog.h"

using namespace kzinternal;

using Name = const std::string&;

// The factory keeps only the pointer moduleClass, so the text must outlive the registry's entry,
// as a literal does. Each module built is a dialog that owns the connector to the phone.
template <class Dialog> static ModuleDescriptor OnThePhone(const char* moduleType, const char* moduleClass)
{
    return { moduleType, [moduleClass](Name identifier, Name type) {
        return std::make_unique<Dialog>(std::make_unique<DialogConnectorJava>(identifier, type, moduleClass));
    } };
}

// Place 11 comes after place 2, at which DialogManager registers itself.
static const PluginAttribute plugin(11, [] {
    // BuildModule searches by the manager's own classInfo(), so the types have to be registered
    // under this class.
    const ClassInfo manager = ClassInfo::Of<kzutil::DialogManager>();
    for (const ModuleDescriptor& type : {
             // These names are what CreateModule must be given as the type, and "metaconfig" is
             // also the one that Init looks for to start it last.
             OnThePhone<FacebookLikeDialog>("facebook", "com.kz.framework.DialogBackendFacebook"),
             OnThePhone<RateMeDialog>("rateme", "com.kz.framework.DialogBackendRateMe"),
             ModuleDescriptor{ "metaconfig", [](Name identifier, Name type) { return std::make_unique<DialogBackendMetaconfig>(identifier, type, ""); } },
         })
        kzutil::PluginRegistry::RegisterModuleType(type, manager);
});
