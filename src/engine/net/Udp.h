#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Calls that are handed over here run on other threads. They should only note down what they hear, for the next frame, or
// pass it on with World::Post.

namespace engine
{
class NetworkError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// Looks up the addresses of a host, of both families, as numbers in text. None are found together with the reason. Nobody
// is told once this is gone.
class HostLookUp
{
public:
    using Found = std::function<void(const std::vector<std::string>& addresses, const std::string& error)>;

    HostLookUp(std::string host, Found found);
    HostLookUp(const HostLookUp&) = delete;
    ~HostLookUp();

private:
    struct sState;
    std::shared_ptr<sState> m_State;
};

// Exchanges single messages with one address. What others send is not heard. It closes with its end, and then nobody is
// told; so its end is never in one of its own calls.
class UdpSocket
{
public:
    // Either a message, or why there will be none.
    using Received = std::function<void(const std::string& message, const std::string& error)>;

    // The address as HostLookUp gives it. Throws a NetworkError.
    UdpSocket(const std::string& address, int port, Received received);
    ~UdpSocket();

    // Throws a NetworkError. A message can get lost on the way without anybody knowing.
    void Send(std::string_view message);

private:
    struct sState;
    std::unique_ptr<sState> m_State;
};
}
