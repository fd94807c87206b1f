#include "tests/engine/net/TestServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

namespace game
{
namespace
{
int Listen(int& port)
{
    const int opened = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (bind(opened, reinterpret_cast<sockaddr*>(&address), size) < 0 || listen(opened, 16) < 0 ||
        getsockname(opened, reinterpret_cast<sockaddr*>(&address), &size) < 0)
        throw std::runtime_error("no server for the test");
    port = ntohs(address.sin_port);
    return opened;
}
}

std::string TestCaller::Read()
{
    char data[65536];
    const ssize_t size = recv(m_Socket, data, sizeof data, 0);
    return size > 0 ? std::string(data, std::size_t(size)) : "";
}

std::string TestCaller::ReadRequest()
{
    std::string text;
    std::size_t end = std::string::npos, length = 0;
    while (end == std::string::npos || text.size() < end + 4 + length)
    {
        const std::string more = Read();
        if (more.empty())
            return "";
        text += more;
        end = text.find("\r\n\r\n");
        if (const auto at = text.find("Content-Length: "); at < end)
            length = std::stoul(text.substr(at + 16));
    }
    return text;
}

void TestCaller::Send(std::string_view data)
{
    while (!data.empty())
    {
        const ssize_t sent = send(m_Socket, data.data(), data.size(), MSG_NOSIGNAL);
        if (sent <= 0)
            return;
        data.remove_prefix(std::size_t(sent));
    }
}

void TestCaller::WaitForEnd()
{
    while (!Read().empty())
        ;
}

TestServer::TestServer(Serve serve) : m_Socket(Listen(m_Port))
{
    m_Thread = std::jthread(
        [this, serve = std::move(serve)](const std::stop_token& stop)
        {
            std::vector<std::pair<int, std::jthread>> served;
            while (!stop.stop_requested())
            {
                pollfd waited{m_Socket, POLLIN, 0};
                if (poll(&waited, 1, 20) <= 0)
                    continue;
                const int socket = accept4(m_Socket, nullptr, nullptr, SOCK_CLOEXEC);
                served.emplace_back(socket, std::jthread(
                                                [socket, serve]
                                                {
                                                    TestCaller caller(socket);
                                                    serve(caller);
                                                    shutdown(socket, SHUT_RDWR);
                                                }));
            }
            for (auto& [socket, thread] : served)
            {
                // Callers keep their connection for the next time.
                shutdown(socket, SHUT_RDWR);
                thread.join();
                close(socket);
            }
        });
}

TestServer::~TestServer()
{
    m_Thread.request_stop();
    m_Thread.join();
    close(m_Socket);
}

std::string TestServer::Address(std::string_view path, std::string_view scheme) const
{
    return std::string(scheme) + "://127.0.0.1:" + std::to_string(m_Port) + std::string(path);
}

int UnusedPort()
{
    int port = 0;
    close(Listen(port));
    return port;
}

std::string AnswerWith(std::string_view body, std::string_view status, std::string_view headers)
{
    return "HTTP/1.1 " + std::string(status) + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + std::string(headers) +
           "\r\n" + std::string(body);
}
}
