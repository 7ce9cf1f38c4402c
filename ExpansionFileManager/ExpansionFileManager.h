// ExpansionFileManager.h
// Makes sure that the game's large files are there. This game brings them along, so the answer is always yes.
#pragma once

#include "CoreFramework/AbstractManager.h"
#include "ExpansionFileManager/ExpansionFileConnector.h"

namespace kzutil
{
class ExpansionFileDelegate
{
public:
    virtual ~ExpansionFileDelegate() = default;
    virtual void OnExpansionFileAvailable(const std::string& moduleIdentifier) = 0;
};

class ExpansionFileManager : public kzinternal::AbstractManager<ExpansionFileManager, kzinternal::ExpansionFileConnector, ExpansionFileDelegate>
{
public:
    using Delegate = ExpansionFileDelegate;

    static void RegisterPlugin();
    void CheckForExpansionFiles(const std::string& moduleIdentifier = "");
    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

protected:
    Module CreateDummyConnector(const std::string& moduleIdentifier) override;
};
}
