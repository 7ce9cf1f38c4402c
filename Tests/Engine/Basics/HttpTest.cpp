#include "Engine/Files/Http.h"

#include <gtest/gtest.h>

#include <arpa/inet.h>
#include <chrono>
#include <cstdlib>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

// A server in the same thread: it answers whenever the test gives it a turn.
class HttpTest : public testing::Test
{
protected:
    void SetUp() override
    {
        setenv("no_proxy", "127.0.0.1", 1);
        mListener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        ASSERT_EQ(bind(mListener, reinterpret_cast<sockaddr*>(&place), sizeof(place)), 0);
        socklen_t size = sizeof(place);
        getsockname(mListener, reinterpret_cast<sockaddr*>(&place), &size);
        listen(mListener, 5);
        address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/Config.xml";
    }
    void TearDown() override
    {
        Http::CancelAll();
        close(mListener);
        close(mClient);
    }

    // Never waits: the client runs in this thread too.
    void Serve()
    {
        if (mClient < 0)
            mClient = accept(mListener, nullptr, nullptr);
        char request[4096];
        if (mClient < 0 || recv(mClient, request, sizeof(request), MSG_DONTWAIT) < 0)
            return;
        send(mClient, response.data(), response.size(), MSG_NOSIGNAL);
        close(std::exchange(mClient, -1));
    }

    // Until the answers are there.
    void Wait(const int& answers, int count)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (answers < count && std::chrono::steady_clock::now() < end)
        {
            Http::DeliverAnswers();
            Serve();
        }
        EXPECT_EQ(answers, count);
    }

    Http::Answer Fetch(const std::string& from, size_t limit = 1000)
    {
        int answers = 0;
        Http::Answer result;
        Http::Get(from, [&](const Http::Answer& answer) { result = answer, ++answers; }, 5, limit);
        EXPECT_EQ(answers, 0);                  // never inside the call
        Wait(answers, 1);
        return result;
    }

    std::string address;
    std::string response = "HTTP/1.0 200 OK\r\n\r\n<ConfigData/>";

private:
    int mListener = -1;
    int mClient = -1;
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
    const Http::Answer tooLong = Fetch(address, 5);
    EXPECT_FALSE(tooLong.ok());
    EXPECT_TRUE(tooLong.bytes.empty());

    response = "HTTP/1.0 302 Found\r\nLocation: file:///etc/hostname\r\n\r\n";
    EXPECT_FALSE(Fetch(address).ok());
}

TEST_F(HttpTest, CallbacksMayAskAgainOrCancel)
{
    int answers = 0;
    Http::Get(address, [&](const Http::Answer&) { Http::Get(address, [&](const Http::Answer&) { ++answers; }), ++answers; });
    Wait(answers, 2);
    Http::Get(address, [&](const Http::Answer&) { ++answers; });
    Http::CancelAll();
    for (int i = 0; i < 100; ++i)
        Http::DeliverAnswers();
    EXPECT_EQ(answers, 2);
}
