/*
 * Runs the HTTP client against a small server in the same thread. Get only starts a request; its
 * callback runs later, from DeliverAnswers. Wait therefore gives client and server turns until the
 * expected number of answers has come, and the tests change the server's response to provoke
 * redirects and errors.
 */
#include "Engine/Files/Http.h"

#include "Tests/Engine/Basics/LocalServer.h"

#include <gtest/gtest.h>

#include <chrono>

class HttpTest : public testing::Test
{
protected:
    // Runs before the members are destroyed, so no request is left open when the server goes.
    ~HttpTest() override { Http::CancelAll(); }

    // Until the answers are there.
    void Wait(const int& answers, int count)
    {
        // A lost answer makes the check below fail after 20 seconds and doesn't hang the run.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (answers < count && std::chrono::steady_clock::now() < end)
        {
            Http::DeliverAnswers();
            server.Serve();
        }
        EXPECT_EQ(answers, count);
    }

    Http::Answer Fetch(const std::string& from, size_t limit = 1000)
    {
        int answers = 0;
        Http::Answer result;
        Http::Get(from, [&](const Http::Answer& answer) { result = answer, ++answers; }, 20, limit);
        EXPECT_EQ(answers, 0);                  // never inside the call
        Wait(answers, 1);
        return result;
    }

    // Must stay in front of the two references, which are bound to its members.
    LocalServer server;
    const std::string& address = server.address;
    std::string& response = server.response;
};

TEST_F(HttpTest, FetchesAFile)
{
    const Http::Answer answer = Fetch(address);
    EXPECT_TRUE(answer.ok()) << answer.error;
    EXPECT_EQ(ToText(answer.bytes), "<ConfigData/>");

    response = "HTTP/1.0 404 Not Found\r\n\r\n";
    const Http::Answer missing = Fetch(address);
    EXPECT_EQ(missing.status, 404);
    EXPECT_FALSE(missing.ok());
}

TEST_F(HttpTest, FailuresSayWhy)
{
    for (const std::string& from : { std::string("file:///etc/hostname"), std::string("http://127.0.0.1:1/"), std::string("nonsense://x"), std::string() })
    {
        const Http::Answer answer = Fetch(from);
        EXPECT_EQ(answer.status, 0) << from;
        EXPECT_FALSE(answer.error.empty()) << from;
    }
    // The body has 13 bytes and only 5 are allowed. The part already received isn't handed out.
    const Http::Answer tooLong = Fetch(address, 5);
    EXPECT_FALSE(tooLong.ok());
    EXPECT_TRUE(tooLong.bytes.empty());

    response = "HTTP/1.0 302 Found\r\nLocation: file:///etc/hostname\r\n\r\n";
    EXPECT_FALSE(Fetch(address).ok());
}

TEST_F(HttpTest, CallbacksMayAskAgainOrCancel)
{
    int answers = 0;
    // The first answer starts a second request while answers are being delivered. Both count,
    // which makes two.
    Http::Get(address, [&](const Http::Answer&) { Http::Get(address, [&](const Http::Answer&) { ++answers; }), ++answers; });
    Wait(answers, 2);
    Http::Get(address, [&](const Http::Answer&) { ++answers; });
    Http::CancelAll();
    for (int i = 0; i < 100; ++i)
        Http::DeliverAnswers();
    EXPECT_EQ(answers, 2);
}
