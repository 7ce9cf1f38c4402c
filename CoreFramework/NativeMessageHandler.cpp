#include "CoreFramework/NativeMessageHandler.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Host/NativeLibrary.h"

#include <climits>
#include <cstdlib>

using namespace kzinternal;

template <class Framework> int MessageHandler<Framework>::RegisterMessageReceiver(const Ref<INativeMessageReceiver>& receiver)
{
    sRegisteredreceivers[++sNextReceiverIdentifier] = receiver;
    return sNextReceiverIdentifier;
}

template <class Framework> void MessageHandler<Framework>::UnregisterMessageReceiver(int identifier) { sRegisteredreceivers.erase(identifier); }

template <class Framework>
void MessageHandler<Framework>::FireNativeCallback(int callbackObject, int callbackMethod, std::string moduleIdentifier, MessageArguments messageArguments, Bytes binaryData)
{
    if (callbackObject == 0)
        return;
    const std::lock_guard lock(messageLock);
    sBufferedMessages.push_back({ callbackObject, callbackMethod, std::move(moduleIdentifier), std::move(messageArguments), std::move(binaryData) });
}

template <class Framework> void MessageHandler<Framework>::ProcessMessages()
{
    {
        const std::lock_guard lock(messageLock);
        std::swap(sBufferedMessages, sCurrentMessages);
    }
    for (const NativeMessage& message : sCurrentMessages)
    {
        const auto found = sRegisteredreceivers.find(message.CallbackObject);
        INativeMessageReceiver* receiver = found == sRegisteredreceivers.end() ? nullptr : found->second.get();
        if (!receiver)
            continue;
        try
        {
            receiver->OnNativeMessageReceived(message.CallbackMethod, message.ModuleIdentifier, message.Arguments, message.MessageData);
        }
        catch (const std::exception& problem)
        {
            LogError(Format("Failed to process message ({0}/{1}): {2}", message.CallbackObject, message.CallbackMethod, problem.what()));
        }
    }
    sCurrentMessages.clear();
}

template <class Framework> void MessageHandler<Framework>::Initialize()
{
    if (sIsInitialized)
        return;
    NativeFunction<void(NativeLibrary::Callback, int, bool)> registerCallback("NativeMessageHandler_RegisterCallbackObject");
    registerCallback(&NativeMessageReceivedCallback, Framework::kBufferSize, true);
    sIsInitialized = true;
}

template <class Framework>
void MessageHandler<Framework>::NativeMessageReceivedCallback(int callbackObject, int callbackMethod, const char* cModuleIdentifier, int cModuleIdentifierSize,
    const char* cMessageArguments, int cArgumentSize, int cArgumentCount, const uint8_t* cBinaryData, int cBinaryDataSize)
{
    std::string module;
    if (cModuleIdentifier && cModuleIdentifierSize > 0)
    {
        ExpectLength(cModuleIdentifierSize);
        module.assign(cModuleIdentifier, static_cast<size_t>(cModuleIdentifierSize));
    }

    MessageArguments arguments;
    if (cMessageArguments && cArgumentSize > 0 && cArgumentCount > 0)
    {
        ExpectLength(cArgumentSize);
        std::string_view rest(cMessageArguments, static_cast<size_t>(cArgumentSize));
        for (size_t end = rest.find('\0'); end != std::string_view::npos && arguments.size() < cArgumentCount; end = rest.find('\0'))
        {
            arguments.Add(std::string(rest.substr(0, end)));
            rest.remove_prefix(end + 1);
        }
        while (arguments.size() < cArgumentCount)
            arguments.AddMissing();
    }

    Bytes data;
    if (cBinaryData && cBinaryDataSize > 0)
        data.assign(cBinaryData, cBinaryData + cBinaryDataSize);
    FireNativeCallback(callbackObject, callbackMethod, std::move(module), std::move(arguments), std::move(data));
}

// The library was told how long its texts may be. Longer ones arrive whole, but whoever tunes that number should know.
template <class Framework> void MessageHandler<Framework>::ExpectLength(int size)
{
    const std::lock_guard lock(messageLock);
    if (size <= sMessageBufferSize)
        return;
    while (sMessageBufferSize < size)
        sMessageBufferSize = sMessageBufferSize > INT_MAX / 2 ? INT_MAX : sMessageBufferSize * 2;
    LogInfo("WARNING: Need to realloc native message buffer!");
}

template <class Framework> std::vector<std::string> MessageHandler<Framework>::MarshalStringArray(char** dataPtr, int arraySize)
{
    std::vector<std::string> texts;
    if (!dataPtr)
        return texts;
    for (int i = 0; i < arraySize; ++i)
        texts.push_back(NativeLibrary::TakeText(dataPtr[i]));
    std::free(dataPtr);
    return texts;
}

template <class Framework> void MessageHandler<Framework>::Reset()
{
    const std::lock_guard lock(messageLock);
    sBufferedMessages.clear();
}

template class kzinternal::MessageHandler<OlderFramework>;
template class kzinternal::MessageHandler<NewerFramework>;
