// AbstractManager.h
// The manager of one service: the only one in the program, made when somebody first asks for it. Listeners
// hear of the answers.
#pragma once

#include "Configuration/GeneratedPluginConfigurations.h"
#include "CoreFramework/ServiceManager.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"

#include <algorithm>

namespace kzinternal
{
template <class ManagerType, class ConnectorType, class DelegateType> class AbstractManager : public ServiceManager
{
public:
    using Connector = ConnectorType;

    static ManagerType* Instance()
    {
        if (!mInstance)
        {
            const ClassInfo info = ClassInfo::Of<ManagerType>();
            SceneObject* object = SceneObject::Create(Text::Replace(info.name(), ".", "::"));
            mInstance = object->Add<ManagerType>();
            object->KeepAcrossScenes();
            GeneratedPluginConfigurations::Read(info.shortName(), *mInstance);
        }
        return mInstance;
    }
    static void DestroyInstance()
    {
        if (mInstance)
            mInstance->Dispose();
    }
    void Dispose() override
    {
        mDelegates.clear();
        mInstance = nullptr;
        ServiceManager::Dispose();
    }

    ConnectorType* GetModule(const std::string& moduleIdentifier = "") const { return static_cast<ConnectorType*>(FindModule(moduleIdentifier)); }

    // A listener hears one module, or without a name all those that have no listeners of their own.
    void AddDelegate(const Ref<DelegateType>& delegate, const std::string& moduleIdentifier = "")
    {
        if (!delegate)
            return;
        RemoveDelegate(nullptr, moduleIdentifier);              // those that are gone
        std::vector<Ref<DelegateType>>& list = mDelegates[moduleIdentifier];
        if (std::find(list.begin(), list.end(), delegate) == list.end())
            list.push_back(delegate);
    }
    void RemoveDelegate(const Ref<DelegateType>& delegate, const std::string& moduleIdentifier = "")
    {
        if (const auto list = mDelegates.find(moduleIdentifier); list != mDelegates.end())
            std::erase(list->second, delegate);
    }
    void RemoveDelegates(const std::string& moduleIdentifier = "")
    {
        if (const auto list = mDelegates.find(moduleIdentifier); list != mDelegates.end())
            list->second.clear();
    }
    std::vector<Ref<DelegateType>> GetDelegates(const std::string& moduleIdentifier) const
    {
        const auto own = mDelegates.find(moduleIdentifier);
        const auto found = own == mDelegates.end() ? mDelegates.find("") : own;
        return found == mDelegates.end() ? std::vector<Ref<DelegateType>>() : found->second;
    }

protected:
    bool IsOfThisService(const AbstractBackendConnector& module) const override { return dynamic_cast<const ConnectorType*>(&module) != nullptr; }

    // The module that an operation is for; none until Init, and for an unknown name.
    ConnectorType* ReadyModule(const std::string& moduleIdentifier) const { return IsInitialized() ? GetModule(moduleIdentifier) : nullptr; }

    // Calls one operation of all who hear that module, in their order.
    template <class... Taken, class... Given>
    void Tell(void (DelegateType::*operation)(const std::string&, Taken...), const std::string& moduleIdentifier, const Given&... arguments) const
    {
        for (const Ref<DelegateType>& delegate : GetDelegates(moduleIdentifier))
            if (delegate)
                (delegate->*operation)(moduleIdentifier, arguments...);
    }

private:
    inline static Ref<ManagerType> mInstance;

    std::map<std::string, std::vector<Ref<DelegateType>>> mDelegates;           // without a name: of modules that have no list of their own
};
}
