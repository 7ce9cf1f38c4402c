// Listener.h
// Hears messages and writes them down: "6 DefaultModule: name, 1 (3 bytes)".
#pragma once

#include "CoreFramework/NativeMessageHandler.h"
#include "Engine/Core/Numbers.h"

#include <functional>
#include <utility>

// Registered for as long as it lives, with the message handler of the framework given as template
// argument. The id it gets there is the one it signs off with.
template <class Framework = kzinternal::OlderFramework> class Listener : public kzinternal::INativeMessageReceiver
{
public:
    Listener() : id(kzinternal::MessageHandler<Framework>::RegisterMessageReceiver(this)) {}
    ~Listener() override { kzinternal::MessageHandler<Framework>::UnregisterMessageReceiver(id); }

    void OnNativeMessageReceived(int number, const std::string& module, const MessageArguments& arguments, const Bytes& data) override
    {
        std::vector<std::string> texts;
        // An argument that is missing is written as "-", so it can be told from an empty text.
        for (int i = 0; i < arguments.size(); ++i)
            texts.push_back(arguments.Has(i) ? arguments.Text(i) : "-");
        heard.push_back(std::to_string(number) + " " + module + ": " + Text::Join(texts, ", ") + (data.empty() ? "" : Format(" ({0} bytes)", data.size())));
        // Runs after the message has been noted, so the callback already finds it in heard.
        if (onMessage)
            onMessage(number);
    }
    // What was heard since the last question.
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

    const int id;
    std::vector<std::string> heard;
    std::function<void(int)> onMessage;
};

using Lines = std::vector<std::string>;
