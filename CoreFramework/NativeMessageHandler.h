// NativeMessageHandler.h
// Messages of the phone may come on any thread. They wait here until the main thread asks for them, once
// a frame. The older and the newer framework each have a handler of their own, under the same rules.
#pragma once

#include "CoreFramework/NativeMessage.h"
#include "Engine/Core/EngineObject.h"

#include <map>
#include <mutex>

namespace kzinternal
{
struct OlderFramework
{
    static constexpr int kBufferSize = 65536;
};
struct NewerFramework
{
    static constexpr int kBufferSize = 32768;
};

template <class Framework> class MessageHandler
{
public:
    static int RegisterMessageReceiver(const Ref<INativeMessageReceiver>& receiver);        // its number, from 1; none is given twice
    static void UnregisterMessageReceiver(int identifier);

    // Any thread. For receiver 0 nobody waits.
    static void FireNativeCallback(int callbackObject, int callbackMethod, std::string moduleIdentifier, MessageArguments messageArguments = {}, Bytes binaryData = {});
    // In the order in which they came; what comes meanwhile waits for the next call.
    static void ProcessMessages();

    // Lets the native library speak here. The game does this for the newer framework only.
    static void Initialize();
    // What the library calls, on any thread. Its texts each end with a zero byte, and the memory stays its own.
    static void NativeMessageReceivedCallback(int callbackObject, int callbackMethod, const char* cModuleIdentifier, int cModuleIdentifierSize,
        const char* cMessageArguments, int cArgumentSize, int cArgumentCount, const uint8_t* cBinaryData, int cBinaryDataSize);

    // A list of texts that the library answered. The texts and the list are freed.
    static std::vector<std::string> MarshalStringArray(char** dataPtr, int arraySize);

    static void Reset();                // at the end of the engine: nobody waits for the rest any more

private:
    static void ExpectLength(int size);

    inline static std::mutex messageLock;                       // of the next two, which other threads touch
    inline static std::vector<NativeMessage> sBufferedMessages;
    inline static int sMessageBufferSize = Framework::kBufferSize;

    inline static std::vector<NativeMessage> sCurrentMessages;
    inline static std::map<int, Ref<INativeMessageReceiver>> sRegisteredreceivers;
    inline static int sNextReceiverIdentifier = 0;
    inline static bool sIsInitialized = false;
};

using NativeMessageHandler = MessageHandler<OlderFramework>;
}
