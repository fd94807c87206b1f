/*
 * Looks up hosts and exchanges UDP messages, with the waiting done on threads of their own. A
 * look-up shares its state with a detached thread, and its destructor empties the callback under
 * the mutex so that nobody is told afterwards. A socket owns its thread instead: the constructor
 * connects and then starts it, and the destructor wakes it through an event descriptor and joins
 * it before the state goes. Errors on the caller's side are thrown as NetworkError, those on the
 * threads reach the callback as text.
 */
#include "engine/net/Udp.h"

#include "engine/base/Object.h"
#include "engine/net/Network.h"

#include <netdb.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <mutex>
#include <thread>

namespace engine
{
namespace
{
// Larger ones can't be sent.
constexpr std::size_t LARGEST_MESSAGE = 65536;

using Addresses = std::unique_ptr<addrinfo, decltype(&freeaddrinfo)>;

Addresses Resolve(const std::string& host, const std::string& port, int flags)
{
    addrinfo wanted{};
    // With one socket type wanted, each address isn't listed again for the others.
    wanted.ai_socktype = SOCK_DGRAM;
    wanted.ai_flags = flags;
    addrinfo* found = nullptr;
    if (const int error = getaddrinfo(host.c_str(), port.empty() ? nullptr : port.c_str(), &wanted, &found))
        throw NetworkError(host + ": " + gai_strerror(error));
    return Addresses(found, freeaddrinfo);
}

std::string ToText(const addrinfo& address)
{
    char text[NI_MAXHOST] = "";
    getnameinfo(address.ai_addr, address.ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
    return text;
}

// Reads errno, so it has to follow the failed call directly.
[[noreturn]] void Fail(const std::string& what) { throw NetworkError(what + ": " + std::strerror(errno)); }
}

struct HostLookUp::sState
{
    // Taken twice when the one who is told lets go of the look-up.
    std::recursive_mutex m_Mutex;
    Found m_Found;
};

// The system can take long over it and can't be interrupted, so the thread is left to itself and finds nobody at the end.
HostLookUp::HostLookUp(std::string host, Found found) : m_State(std::make_shared<sState>())
{
    m_State->m_Found = std::move(found);
    // Asked on the caller's thread and handed over as a value, because the detached thread may
    // outlast the run.
    const bool isAllowed = Network::IsOpen() || IsOwnHost(host);
    std::thread(
        [state = m_State, host = std::move(host), isAllowed]
        {
            std::vector<std::string> addresses;
            std::string error;
            try
            {
                if (!isAllowed)
                    throw NetworkError("this run reaches no other machines, and so not " + host);
                const Addresses found = Resolve(host, "", 0);
                for (const addrinfo* address = found.get(); address; address = address->ai_next)
                    addresses.push_back(ToText(*address));
            }
            catch (const NetworkError& failure)
            {
                error = failure.what();
            }
            // Held during the call as well, so a destructor on another thread waits until the call
            // is over. The function is moved out first: it is called at most once, and it survives
            // when the callback itself destroys the look-up.
            const std::lock_guard lock(state->m_Mutex);
            if (const Found tell = std::exchange(state->m_Found, nullptr))
                Guarded(nullptr, "host look-up", [&] { tell(addresses, error); });
        })
        .detach();
}

HostLookUp::~HostLookUp()
{
    const std::lock_guard lock(m_State->m_Mutex);
    m_State->m_Found = nullptr;
}

struct UdpSocket::sState
{
    // Also runs when the constructor of the socket throws. The socket may still be -1 then, and
    // closing that merely fails.
    ~sState()
    {
        close(m_Socket);
        close(m_Stop);
    }
    void Listen();

    Received m_Received;
    int m_Socket = -1;
    // Readable once the thread shall end.
    int m_Stop = eventfd(0, EFD_CLOEXEC);
    std::thread m_Thread;
};

UdpSocket::UdpSocket(const std::string& address, int port, Received received) : m_State(std::make_unique<sState>())
{
    // Only numbers are accepted, so there is no look-up that could hold up the caller; a host name
    // throws.
    const Addresses found = Resolve(address, std::to_string(port), AI_NUMERICHOST | AI_NUMERICSERV);
    if (!Network::IsOpen() && !IsOwnAddress(*found->ai_addr))
        throw NetworkError("this run reaches no other machines, and so not " + address);
    m_State->m_Socket = socket(found->ai_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    // Connecting a UDP socket sends nothing. It fixes the other side, so the kernel drops what
    // others send, and Send needs no address.
    if (m_State->m_Socket < 0 || connect(m_State->m_Socket, found->ai_addr, found->ai_addrlen) < 0)
        Fail("cannot reach " + address);
    m_State->m_Received = std::move(received);
    // Started last, as Listen uses the socket and the callback at once. The plain pointer holds
    // because the destructor joins the thread.
    m_State->m_Thread = std::thread([state = m_State.get()] { state->Listen(); });
}

UdpSocket::~UdpSocket()
{
    const std::uint64_t one = 1;
    // Nobody reads this value back, so the descriptor stays readable and the stop can't be missed.
    [[maybe_unused]] const ssize_t written = write(m_State->m_Stop, &one, sizeof one);
    m_State->m_Thread.join();
}

void UdpSocket::sState::Listen()
{
    std::string message(LARGEST_MESSAGE, '\0');
    while (true)
    {
        pollfd waited[]{{m_Socket, POLLIN, 0}, {m_Stop, POLLIN, 0}};
        if (poll(waited, 2, -1) < 0 && errno != EINTR)
            return;
        // Looked at before the socket, so a waiting message is no longer delivered once the end is
        // asked for. After an interrupted poll both results are still 0, and the loop waits again.
        if (waited[1].revents)
            return;
        if (!waited[0].revents)
            continue;
        // A message that poll announced can still be dropped by the kernel. A receive that waits
        // would then no longer notice the stop.
        const ssize_t size = recv(m_Socket, message.data(), message.size(), MSG_DONTWAIT);
        if (size < 0 && (errno == EAGAIN || errno == EINTR))
            continue;
        const std::string error = size < 0 ? std::strerror(errno) : "";
        // A failure arrives as an empty message with a reason, an empty datagram as an empty
        // message without one. Listening goes on after both.
        Guarded(nullptr, "received message", [&] { m_Received(message.substr(0, std::size_t(std::max<ssize_t>(size, 0))), error); });
    }
}

void UdpSocket::Send(std::string_view message)
{
    if (send(m_State->m_Socket, message.data(), message.size(), MSG_NOSIGNAL) < 0)
        Fail("cannot send");
}
}
