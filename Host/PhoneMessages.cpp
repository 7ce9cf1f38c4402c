/*
 * Passes what the services say to the one registered proxy; until there is one, answers are
 * dropped.
 */
#include "Host/PhoneMessages.h"

static PhoneMessages::Proxy sProxy;

void PhoneMessages::registerMessageReceiver(Proxy proxy) { sProxy = std::move(proxy); }

void PhoneMessages::Answer(int receiver, int number, const std::string& module, const MessageArguments& arguments, const Bytes& data)
{
    if (sProxy)
        sProxy(receiver, number, module, arguments, data);
}
