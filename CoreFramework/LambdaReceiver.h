// LambdaReceiver.h
// Turns the answer to a single request into a call of the function that came with the request.
// Requests send along the receiver's number and the function's.
#pragma once

#include "CoreFramework/NativeMessageHandler.h"

#include <functional>

namespace kzinternal
{
template <class Framework> class AnswerReceiver final : public INativeMessageReceiver
{
public:
    using Callback = std::function<void(const MessageArguments& arguments, const Bytes& data)>;

    static AnswerReceiver& Instance();
    void Initialize();                          // again is harmless
    int GetReceiverId() const { return mReceiverIdentifier; }

    // The function's number. One that waits for a single answer is forgotten after it.
    static int CreateReceiver(Callback callback, bool oneShot);
    static void RemoveReceiver(int receiverIdentifier);
    static void Reset() { sRegisteredReceivers.clear(); }

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

private:
    struct LambdaReceiverData
    {
        Callback CallbackObject;
        bool IsOneShot = false;
    };
    inline static std::map<int, LambdaReceiverData> sRegisteredReceivers;
    inline static int sNextreceiverIdentifier = 0;

    int mReceiverIdentifier = 0;
};

using LambdaReceiver = AnswerReceiver<OlderFramework>;
}
