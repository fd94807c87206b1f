#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace game
{
// One who has called a TestServer.
class TestCaller
{
public:
    explicit TestCaller(int socket) : m_Socket(socket) {}

    // What came up to the end of the request; empty when the caller has hung up.
    std::string ReadRequest();
    void Send(std::string_view data);
    // Until the caller hangs up.
    void WaitForEnd();
    int Socket() const { return m_Socket; }

private:
    std::string Read();

    int m_Socket;
};

// A server on this machine that does what a test wants.
class TestServer
{
public:
    using Serve = std::function<void(TestCaller& caller)>;

    explicit TestServer(Serve serve);
    ~TestServer();

    int Port() const { return m_Port; }
    std::string Address(std::string_view path = "/", std::string_view scheme = "http") const;

private:
    // First, since the socket tells it.
    int m_Port = 0;
    int m_Socket;
    std::jthread m_Thread;
};

// A port at which nobody listens.
int UnusedPort();
std::string AnswerWith(std::string_view body, std::string_view status = "200 OK", std::string_view headers = {});
}
