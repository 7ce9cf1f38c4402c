// ServiceManager.h
// What the managers of all services have in common: settings, and the modules that do the work.
//
// Until Init a manager only collects settings, and its operations do nothing. A module that can't be had is
// replaced by one that does nothing, so nobody has to ask whether a service is there.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"
#include "CoreFramework/Framework.h"
#include "CoreFramework/NativeMessage.h"
#include "Engine/Core/Behaviour.h"

#include <map>
#include <memory>

namespace kzinternal
{
class ServiceManager : public Behaviour, public INativeMessageReceiver
{
public:
    using BackendData = std::map<std::string, std::string>;

    // ---- settings. What is meant for another platform is ignored.
    // A module that is named again changes its type.
    void CreateModule(const std::string& moduleIdentifier, const std::string& moduleType, kzutil::Platform platform = kzutil::Platform::ALL);
    // Only until Init: the modules read their settings then.
    void SetBackendData(const std::string& moduleIdentifier, const std::string& key, const std::string& value, kzutil::Platform platform = kzutil::Platform::ALL);
    const BackendData& GetBackendData(const std::string& moduleIdentifier) const;

    virtual void Init();                        // builds the modules; again is harmless
    virtual void Dispose();                     // whoever asks for the manager next gets a fresh one
    bool IsInitialized() const { return mIsInitialized; }
    int GetReceiverId() const { return mReceiverIdentifier; }

    std::string GetModuleType(const std::string& moduleIdentifier = "") const;          // empty when there's no such module
    std::vector<std::string> GetModules() const;

protected:
    using Module = std::unique_ptr<AbstractBackendConnector>;

    virtual Module CreateDummyConnector(const std::string& moduleIdentifier) = 0;
    virtual bool IsOfThisService(const AbstractBackendConnector& module) const = 0;
    void Destroyed() override { EndModules(); }

    // Without a name the only module; it's a mistake in the program when there are more or none.
    AbstractBackendConnector* FindModule(const std::string& moduleIdentifier) const;

private:
    Module BuildModule(const std::string& moduleIdentifier, const std::string& moduleType);
    void StartModule(Module module);
    void EndModules();

    bool mIsInitialized = false;
    int mReceiverIdentifier = 0;
    std::vector<std::pair<std::string, std::string>> mConfiguredModules;        // name and type, in the order in which they were named
    std::map<std::string, BackendData> mBackendData;
    std::vector<Module> mActiveModules;
};
}
