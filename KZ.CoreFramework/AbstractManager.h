// AbstractManager.h
// The base for a service of the newer framework: there is one of it, it lives on the framework's object, hears the native
// library, and has listeners of its own.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/SceneObject.h"
#include "KZ.CoreFramework/Framework.h"

#include <algorithm>
#include <stdexcept>

namespace KZ
{
// How a service reaches whoever serves it.
class AbstractBackendConnector
{
public:
    virtual ~AbstractBackendConnector() = default;
    virtual bool Init(int receiverIdentifier, const std::map<std::string, std::string>& backendData) = 0;
};

template <class ManagerType, class ConnectorType, class DelegateType> class AbstractManager : public Behaviour, public INativeMessageReceiver
{
public:
    using Connector = ConnectorType;

    // Made at the first call. Throws before the framework has begun.
    static ManagerType* Instance()
    {
        CreateInstance();
        return mInstance;
    }
    static void CreateInstance()
    {
        if (mInstance)
            return;
        SceneObject* host = Framework::GetFrameworkObject();
        if (!host)
            throw std::logic_error("Framework must be initialized before creating manager instances");
        mInstance = host->Add<ManagerType>();
    }

    void Init()
    {
        if (!mIsInitialized && mReceiverIdentifier == 0)
            mReceiverIdentifier = NativeMessageHandler::RegisterMessageReceiver(this);
    }
    bool IsInitialized() const { return mIsInitialized; }

    const std::vector<DelegateType*>& GetDelegates() const { return mDefaultDelegates; }
    void AddDelegate(DelegateType* newDelegate)
    {
        if (newDelegate && std::find(mDefaultDelegates.begin(), mDefaultDelegates.end(), newDelegate) == mDefaultDelegates.end())
            mDefaultDelegates.push_back(newDelegate);
    }
    void RemoveDelegate(DelegateType* delegateToRemove) { std::erase(mDefaultDelegates, delegateToRemove); }
    void RemoveDelegates() { mDefaultDelegates.clear(); }
    int GetReceiverId() const { return mReceiverIdentifier; }           // 0 until Init

protected:
    void SetInitialized(bool isInitialized) { mIsInitialized = isInitialized; }

private:
    inline static Ref<ManagerType> mInstance;
    bool mIsInitialized = false;
    std::vector<DelegateType*> mDefaultDelegates;
    int mReceiverIdentifier = 0;
};
}
