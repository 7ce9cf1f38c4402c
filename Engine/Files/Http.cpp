/*
 * Runs downloads side by side on one curl multi handle, without a thread of its own. Get only
 * queues a request; the transfers advance inside DeliverAnswers, so that has to be called again
 * and again. There curl hands the data to Receive, and ended transfers leave the list through
 * Finish, get their result from Fill and are passed to their callbacks. The list of open requests
 * is shared without a lock, so all calls belong on one thread.
 */
#include "Engine/Files/Http.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/Event.h"

#include <algorithm>
#include <curl/curl.h>
#include <memory>

namespace
{
// Owns its curl handle. While the transfer runs, it must stay in the list, as curl writes into it.
struct Request
{
    CURL* transfer = nullptr;
    Http::Answer answer;
    Http::Callback callback;
    size_t sizeLimit = 0;

    ~Request() { curl_easy_cleanup(transfer); }
};

// Pointers, because curl keeps each request's address while this vector grows and shrinks.
std::vector<std::unique_ptr<Request>> sRequests;

CURLM* Transfers()
{
    // Made at the first use; the comma makes sure that the global setup comes before the multi
    // handle.
    static CURLM* const transfers = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
    return transfers;
}

size_t Receive(const char* data, size_t, size_t size, void* target)
{
    auto& request = *static_cast<Request*>(target);
    // The bytes never exceed the limit, so the subtraction can't wrap around. With a limit of 100
    // and 90 bytes here, 10 more are taken and 11 are refused.
    if (size > request.sizeLimit - request.answer.bytes.size())
        return 0;                                       // ends the transfer as failed
    request.answer.bytes.insert(request.answer.bytes.end(), data, data + size);
    return size;
}

// Takes the request off the list.
std::unique_ptr<Request> Finish(CURL* transfer)
{
    // The transfer must belong to a listed request: the result is used without a test.
    const auto found = std::find_if(sRequests.begin(), sRequests.end(), [&](auto& request) { return request->transfer == transfer; });
    std::unique_ptr<Request> request = std::move(*found);
    sRequests.erase(found);
    // The handle has to leave the multi handle before the request's destructor cleans it up.
    curl_multi_remove_handle(Transfers(), transfer);
    return request;
}

void Fill(Http::Answer& answer, CURL* transfer, CURLcode outcome)
{
    if (outcome != CURLE_OK)
    {
        // Drops what had arrived, so a failed transfer never shows half a file. A 404 isn't a
        // failure to curl: it comes with its status and its body.
        answer = { 0, curl_easy_strerror(outcome), {} };
        return;
    }
    long status = 0;
    curl_easy_getinfo(transfer, CURLINFO_RESPONSE_CODE, &status);
    answer.status = static_cast<int>(status);
}
}

void Http::Get(const std::string& address, Callback callback, double timeout, size_t sizeLimit)
{
    CURLM* transfers = Transfers();
    auto request = std::make_unique<Request>();
    request->transfer = curl_easy_init();
    request->callback = std::move(callback);
    request->sizeLimit = sizeLimit;

    CURL* transfer = request->transfer;
    const bool isSecure = address.starts_with("https:");
    curl_easy_setopt(transfer, CURLOPT_URL, address.c_str());
    curl_easy_setopt(transfer, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(transfer, CURLOPT_FOLLOWLOCATION, 1L);
    // What began with https isn't led on to plain http.
    curl_easy_setopt(transfer, CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http,https");
    curl_easy_setopt(transfer, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(transfer, CURLOPT_TIMEOUT_MS, static_cast<long>(timeout * 1000));
    curl_easy_setopt(transfer, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(transfer, CURLOPT_QUICK_EXIT, 1L);        // leaving the game doesn't wait for a name server
    curl_easy_setopt(transfer, CURLOPT_WRITEFUNCTION, &Receive);
    curl_easy_setopt(transfer, CURLOPT_WRITEDATA, request.get());
    curl_multi_add_handle(transfers, transfer);
    sRequests.push_back(std::move(request));
}

void Http::DeliverAnswers()
{
    if (sRequests.empty())
        return;
    int running = 0;
    curl_multi_perform(Transfers(), &running);

    // First all, then the calls: a callback may ask for something or cancel everything.
    std::vector<std::unique_ptr<Request>> finished;
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(Transfers(), &left))
    {
        // Both values are taken before Finish, since removing the handle makes the message
        // invalid.
        CURL* transfer = message->easy_handle;
        const CURLcode outcome = message->data.result;
        finished.push_back(Finish(transfer));
        Fill(finished.back()->answer, transfer, outcome);
    }
    for (const auto& request : finished)
        EventBase::Guard([&] { request->callback(request->answer); });
}

static const FrameHook sStop(Engine::Part::kStop, 0, &Http::CancelAll);

void Http::CancelAll()
{
    // The returned request dies at once, and its callback is never called.
    while (!sRequests.empty())
        Finish(sRequests.back()->transfer);
}
