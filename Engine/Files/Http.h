// Http.h
// Fetches small files. Certificates are checked; without a network a request just fails.
#pragma once

#include "Engine/Files/Files.h"

#include <functional>
#include <string>

class Http
{
public:
    struct Answer
    {
        int status = 0;                 // 0 when no answer came
        std::string error;              // empty when one came
        Bytes bytes;
        bool ok() const { return status >= 200 && status < 300; }
    };
    using Callback = std::function<void(const Answer&)>;

    // The answer comes once, on the main thread, in a later frame. Only http and https addresses.
    static void Get(const std::string& address, Callback callback, double timeout = 20, size_t sizeLimit = 4 << 20);

    static void DeliverAnswers();       // the frame calls this
    static void CancelAll();
};
