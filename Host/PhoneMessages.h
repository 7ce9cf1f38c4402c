// PhoneMessages.h
// The way back from the phone's services to the game: whatever they have to say goes through the one
// proxy that the game hands over when it starts.
#pragma once

#include "Engine/Files/Files.h"
#include "Host/MessageArguments.h"

#include <functional>

class PhoneMessages
{
public:
    // Called on any thread: whom the answer is for, its number, the module that answers, what it says.
    using Proxy = std::function<void(int receiver, int number, const std::string& module, const MessageArguments& arguments, const Bytes& data)>;

    static void registerMessageReceiver(Proxy proxy);
    static void Answer(int receiver, int number, const std::string& module, const MessageArguments& arguments = {}, const Bytes& data = {});
};
