// LocalServer.h
// A web server in the test's own thread: it answers whenever the test gives it a turn.
#pragma once

#include <arpa/inet.h>
#include <cstdlib>
#include <string>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

class LocalServer
{
public:
    LocalServer()
    {
        setenv("no_proxy", "127.0.0.1", 1);
        mListener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(mListener, reinterpret_cast<sockaddr*>(&place), sizeof(place));
        socklen_t size = sizeof(place);
        getsockname(mListener, reinterpret_cast<sockaddr*>(&place), &size);
        listen(mListener, 5);
        address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/Config.xml";
    }
    ~LocalServer()
    {
        close(mListener);
        close(mClient);
    }
    LocalServer(const LocalServer&) = delete;
    LocalServer& operator=(const LocalServer&) = delete;

    // Never waits: the client runs in this thread too. True when somebody got the answer.
    bool Serve()
    {
        if (mClient < 0)
            mClient = accept(mListener, nullptr, nullptr);
        char request[4096];
        if (mClient < 0 || recv(mClient, request, sizeof(request), MSG_DONTWAIT) < 0)
            return false;
        send(mClient, response.data(), response.size(), MSG_NOSIGNAL);
        close(std::exchange(mClient, -1));
        return true;
    }

    std::string address;
    std::string response = "HTTP/1.0 200 OK\r\n\r\n<ConfigData/>";

private:
    int mListener = -1;
    int mClient = -1;
};
