#include "engine/net/Udp.h"

#include "tests/engine/net/TestServer.h"
#include "tests/support/GameTest.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <future>

using namespace std::literals;

namespace game
{
using UdpTest = GameTest;

namespace
{
// Sends every message back, twice.
class Echo
{
public:
    Echo() : m_Socket(socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0))
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(m_Socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_Socket, reinterpret_cast<sockaddr*>(&address), &size);
        m_Port = ntohs(address.sin_port);
        m_Thread = std::thread(
            [this]
            {
                char data[100];
                sockaddr_in from{};
                socklen_t length = sizeof from;
                const ssize_t got = recvfrom(m_Socket, data, sizeof data, 0, reinterpret_cast<sockaddr*>(&from), &length);
                for (int i = 0; i < 2; ++i)
                    sendto(m_Socket, data, std::size_t(got), 0, reinterpret_cast<sockaddr*>(&from), length);
            });
    }
    ~Echo()
    {
        m_Thread.join();
        close(m_Socket);
    }

    int m_Socket, m_Port = 0;
    std::thread m_Thread;
};
}

TEST_F(UdpTest, MessagesComeAndGo)
{
    Echo echo;
    std::promise<std::string> second;
    int count = 0;
    UdpSocket socket("127.0.0.1", echo.m_Port,
                     [&](const std::string& message, const std::string& error)
                     {
                         if (++count == 2)
                             second.set_value(message + error);
                     });
    socket.Send("time?\0"s);
    auto heard = second.get_future();
    ASSERT_EQ(heard.wait_for(std::chrono::seconds(20)), std::future_status::ready);
    EXPECT_EQ(heard.get(), "time?\0"s);
}

TEST_F(UdpTest, NobodyListeningIsAnError)
{
    std::promise<std::string> told;
    UdpSocket socket("127.0.0.1", UnusedPort(), [&](const std::string&, const std::string& error) { told.set_value(error); });
    socket.Send("time?");
    EXPECT_NE(told.get_future().get(), "");
    EXPECT_THROW(UdpSocket("no address", 1, {}), NetworkError);
    EXPECT_THROW(UdpSocket("192.0.2.1", 1, {}), NetworkError);
}

TEST_F(UdpTest, HostsAreLookedUp)
{
    const auto lookUp = [](const char* host)
    {
        std::promise<std::pair<std::vector<std::string>, std::string>> found;
        const HostLookUp lookUp(host, [&](const std::vector<std::string>& addresses, const std::string& error)
                                { found.set_value({addresses, error}); });
        return found.get_future().get();
    };
    EXPECT_EQ(lookUp("127.0.0.1").first, std::vector<std::string>{"127.0.0.1"});
    EXPECT_NE(lookUp("example.invalid").second, "");
    EXPECT_TRUE(lookUp("example.invalid").first.empty());
    // Gone before the end.
    for (int i = 0; i < 20; ++i)
        HostLookUp("127.0.0.1", [&, local = std::make_shared<int>(i)](const auto&, const auto&) { ++*local; });
}
}
