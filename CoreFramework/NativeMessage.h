// NativeMessage.h
// Something that the phone, or a service on it, has to tell the game.
#pragma once

#include "Engine/Files/Files.h"
#include "Host/MessageArguments.h"

namespace kzinternal
{
struct NativeMessage
{
    int CallbackObject = 0;                     // the receiver's number; 0: nobody waits for it
    int CallbackMethod = 0;                     // what it means is the receiver's affair
    std::string ModuleIdentifier;               // who says it
    MessageArguments Arguments;
    Bytes MessageData;
};

class INativeMessageReceiver
{
public:
    virtual ~INativeMessageReceiver() = default;
    // On the main thread. What it throws is logged, and the next message comes.
    virtual void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) = 0;
};
}
