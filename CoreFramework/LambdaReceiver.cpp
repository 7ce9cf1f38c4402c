#include "CoreFramework/LambdaReceiver.h"

using namespace kzinternal;

template <class Framework> AnswerReceiver<Framework>& AnswerReceiver<Framework>::Instance()
{
    static AnswerReceiver receiver;
    return receiver;
}

template <class Framework> void AnswerReceiver<Framework>::Initialize()
{
    if (mReceiverIdentifier == 0)
        mReceiverIdentifier = MessageHandler<Framework>::RegisterMessageReceiver(this);
}

template <class Framework> int AnswerReceiver<Framework>::CreateReceiver(Callback callback, bool oneShot)
{
    sRegisteredReceivers[++sNextreceiverIdentifier] = { std::move(callback), oneShot };
    return sNextreceiverIdentifier;
}

template <class Framework> void AnswerReceiver<Framework>::RemoveReceiver(int receiverIdentifier) { sRegisteredReceivers.erase(receiverIdentifier); }

template <class Framework>
void AnswerReceiver<Framework>::OnNativeMessageReceived(int callbackMethod, const std::string&, const MessageArguments& messageArguments, const Bytes& binaryData)
{
    const auto found = sRegisteredReceivers.find(callbackMethod);
    if (found == sRegisteredReceivers.end())
        return;
    const LambdaReceiverData receiver = found->second;          // it may remove itself
    if (receiver.CallbackObject)
        receiver.CallbackObject(messageArguments, binaryData);
    if (receiver.IsOneShot)
        RemoveReceiver(callbackMethod);
}

template class kzinternal::AnswerReceiver<OlderFramework>;
template class kzinternal::AnswerReceiver<NewerFramework>;
