/*
 * Finds out from the kernel's routing tables how the machine is connected, and tells whether an
 * address or host is the machine itself. A value set by SetConnection goes before everything;
 * otherwise the answer is NONE until Open has been called. Watch asks Connection about once a
 * second in the TOUCHES phase, keeps the answer for IsReachable and raises the event when it
 * changes. All of this state is held per run.
 */
#include "engine/net/Network.h"

#include "engine/base/PerRun.h"
#include "engine/scene/World.h"

#include <arpa/inet.h>
#include <netinet/in.h>

#include <fstream>
#include <sstream>

namespace engine
{
namespace
{
constexpr double SECONDS_BETWEEN_LOOKS = 1;

PerRun<bool> s_IsOpen;
PerRun<std::optional<eNetwork>> s_Fixed;

eNetwork KindOf(const std::string& device)
{
    // So "wwan0" and "ppp0" are mobile, while "eth0", "wlan0" and all others are local.
    return device.starts_with("ww") || device.starts_with("ppp") ? eNetwork::MOBILE : eNetwork::LOCAL;
}

// Through which device everything goes that has no way of its own; empty when there is none.
std::string DefaultDevice()
{
    std::string line;
    for (std::ifstream routes("/proc/net/route"); std::getline(routes, line);)
    {
        std::string device, destination;
        // The second column is the destination in hexadecimal, and all zeros mean the default
        // route. The heading line doesn't match. IPv4 is asked before IPv6.
        if (std::istringstream(line) >> device >> destination && destination == "00000000")
            return device;
    }
    for (std::ifstream routes("/proc/net/ipv6_route"); std::getline(routes, line);)
    {
        std::string to, length, part, device;
        std::istringstream parts(line);
        // The device stands in the last column, so the last word read remains.
        for (parts >> to >> length; parts >> part;)
            device = part;
        // What can't be delivered goes to the machine itself.
        if (to.find_first_not_of('0') == to.npos && length == "00" && device != "lo")
            return device;
    }
    return "";
}

// Looks now and then, and tells when the answer is another.
class Watch
{
public:
    Watch()
    {
        World::Current().At(ePhase::TOUCHES, [this] { Look(); });
    }
    // The handler holds this object's address, so it must not be copied elsewhere.
    Watch(const Watch&) = delete;

    bool m_IsReachable = false;
    Event<bool> m_Changed;

private:
    void Look()
    {
        const double now = World::Current().RealNow();
        if (now < m_Next)
            return;
        m_Next = now + SECONDS_BETWEEN_LOOKS;
        const bool isReachable = Network::Connection() != eNetwork::NONE;
        // The new answer is stored before the handlers run, so they already see it in IsReachable.
        // It starts as false, so a first look that finds a network counts as a change.
        if (std::exchange(m_IsReachable, isReachable) != isReachable)
            m_Changed.RaiseGuarded("a change of the network", isReachable);
    }

    double m_Next = 0;
};
PerRun<std::unique_ptr<Watch>> s_Watch([] { return std::make_unique<Watch>(); });
}

void Network::Open() { *s_IsOpen = true; }
bool Network::IsOpen() { return *s_IsOpen; }

eNetwork Network::Connection()
{
    if (*s_Fixed)
        return **s_Fixed;
    const std::string device = IsOpen() ? DefaultDevice() : "";
    return device.empty() ? eNetwork::NONE : KindOf(device);
}

void Network::SetConnection(eNetwork connection) { *s_Fixed = connection; }
bool Network::IsReachable() { return (*s_Watch)->m_IsReachable; }
Event<bool>& Network::Changed() { return (*s_Watch)->m_Changed; }

bool IsOwnAddress(const sockaddr& address)
{
    if (address.sa_family == AF_INET)
        return ntohl(reinterpret_cast<const sockaddr_in&>(address).sin_addr.s_addr) >> 24 == 127;
    return address.sa_family == AF_INET6 && IN6_IS_ADDR_LOOPBACK(&reinterpret_cast<const sockaddr_in6&>(address).sin6_addr);
}

bool IsOwnHost(std::string_view host) { return host == "localhost" || host == "::1" || host == "[::1]" || host.starts_with("127."); }
}
