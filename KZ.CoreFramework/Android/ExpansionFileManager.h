// ExpansionFileManager.h
// Makes sure, before a game begins, that the large files which a phone keeps beside it are there.
#pragma once

#include "Engine/Core/Routine.h"
#include "KZ.CoreFramework/Framework.h"

namespace KZ::Android
{
class ExpansionFileManager final : public INativeMessageReceiver
{
public:
    using CheckExpansionFilesFinishedHandler = std::function<void()>;

    static ExpansionFileManager& Instance();
    void Init();                                        // with what the project has set
    void Init(int mainObbVersion, int patchObbVersion, bool usePlayServices, const std::string& publicKey);

    void CheckExpansionFiles(CheckExpansionFilesFinishedHandler handler);       // one at a time
    Routine CheckExpansionFiles();

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

private:
    bool initialized = false;
    int receiverIdentifier = -1;
    CheckExpansionFilesFinishedHandler currentHandler;
};
}
