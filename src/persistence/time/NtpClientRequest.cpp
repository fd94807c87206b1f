/*
 * Gets the time over UDP in attempts: Send begins one, looks up the addresses if none are known,
 * and Exchange sends a datagram to one of them. Answers from the network are posted to the World,
 * where they lead on to the next step or the next attempt. OnFrame drives the timer and is the one
 * place that tells the caller, once there is a time or the attempts are used up.
 */
#include "persistence/time/NtpClientRequest.h"

#include "core/time/UpdateRunner.h"
#include "persistence/time/NtpDatagram.h"

namespace game
{
namespace
{
constexpr UtcTime EPOCH = std::chrono::sys_days(std::chrono::year(1900) / 1 / 1);

// Anybody can send something that looks like an answer, and a server may say that it doesn't know.
std::optional<UtcTime> ReadTime(std::string_view message)
{
    // Longer messages pass, but only their first 48 bytes are read, since the constructor takes no
    // other length.
    if (message.size() < NtpDatagram::SIZE)
        return {};
    const NtpDatagram reply(message.substr(0, NtpDatagram::SIZE));
    const bool isFromServer = reply.Mode() == NtpDatagram::eMode::SERVER;
    const bool isInTime = reply.LeapIndicator() != NtpDatagram::eLeapIndicator::RESERVED && reply.Stratum() >= 1 && reply.Stratum() <= 15;
    if (!isFromServer || !isInTime || reply.TransmitTimestamp() == 0)
        return {};
    return EPOCH + std::chrono::milliseconds(reply.TransmitTimestamp());
}
}

NtpClientRequest::NtpClientRequest(std::string hostName, int port) : m_HostName(std::move(hostName)), m_Port(port)
{
    m_Timer.m_OnDone = [this] { OnAttemptFailed(); };
}

void NtpClientRequest::Send()
{
    if (m_IsRequestActive)
        return;
    // Stop also clears the active flag, so it has to come before that flag is set.
    Stop();
    m_IsRequestActive = true;
    UpdateRunner::UpdateCallback().AddOnce(this, &NtpClientRequest::OnFrame);
    m_Timer.Start(m_TimeoutDuration);
    if (!m_IpAddresses.empty())
        return Exchange();
    // A look-up from an earlier attempt may still be running; its answer then serves the present
    // one.
    if (!m_LookUp)
        m_LookUp.emplace(m_HostName,
                         [self = Ref<NtpClientRequest>(this)](const std::vector<std::string>& addresses, const std::string& error)
                         { World::Current().Post(self, [=] { self->OnResolved(addresses, error); }); });
}

// The count of failures, the addresses and a running look-up stay, so that the next attempt goes
// on from there.
void NtpClientRequest::Stop()
{
    UpdateRunner::UpdateCallback().Remove(this, &NtpClientRequest::OnFrame);
    m_IsRequestActive = m_DidReceiveResponse = m_DidTimeoutOccur = false;
    m_Timer.Stop();
    m_Socket.reset();
}

// Without an address, the time for this step runs out.
void NtpClientRequest::OnResolved(const std::vector<std::string>& addresses, const std::string& error)
{
    // If no address was found, this lets the next attempt look again.
    m_LookUp.reset();
    if (!m_IsRequestActive || m_DidTimeoutOccur)
        return;
    // The answer gets the full time for itself, however long the look-up took.
    m_Timer.Restart();
    m_IpAddresses = addresses;
    if (!addresses.empty())
        Exchange();
    // The other attempts would say the same.
    else if (m_AttemptCount == 0)
        LogError("The time server can't be found: " + error);
}

void NtpClientRequest::Exchange()
{
    try
    {
        // With 3 addresses, the attempts 0 to 4 go to the addresses 0, 1, 2, 0, 1.
        const std::string& address = m_IpAddresses[std::size_t(m_AttemptCount) % m_IpAddresses.size()];
        m_Socket = std::make_unique<UdpSocket>(
            address, m_Port, [self = Ref<NtpClientRequest>(this), attempt = m_AttemptCount](const std::string& message, const std::string&)
            { World::Current().Post(self, [=] { self->OnReceived(attempt, message); }); });
        m_Socket->Send(NtpDatagram(NtpDatagram::eMode::CLIENT, NtpDatagram::eVersion::V4).Bytes());
    }
    catch (const NetworkError& error)
    {
        LogError("The time server can't be asked: " + std::string(error.what()));
    }
}

void NtpClientRequest::OnReceived(int attempt, const std::string& message)
{
    // Each answer carries the number of its attempt, so one that comes after the next attempt has
    // begun is dropped.
    if (!m_IsRequestActive || attempt != m_AttemptCount || m_DidReceiveResponse)
        return;
    if (const auto time = ReadTime(message))
    {
        m_Result = *time;
        m_DidReceiveResponse = true;
    }
    else
        OnAttemptFailed();
}

void NtpClientRequest::OnAttemptFailed()
{
    if (m_DidReceiveResponse || m_DidTimeoutOccur)
        return;
    // With a maximum of 5, the fifth failure ends the request, and OnFrame reports it.
    m_DidTimeoutOccur = ++m_AttemptCount >= m_AttemptCountMax;
    if (m_DidTimeoutOccur)
        return;
    // Send would return at once if this were still set.
    m_IsRequestActive = false;
    Send();
}

void NtpClientRequest::OnFrame()
{
    m_Timer.Update();
    if (!m_DidReceiveResponse && !m_DidTimeoutOccur)
        return;
    // Taken before Stop, which clears the flag that chooses between the two, and held here so that
    // the function outlives a request destroyed by its own call.
    const auto report = std::exchange(m_DidReceiveResponse ? m_ResponseReceived : m_TimeoutElapsed, nullptr);
    Stop();
    // Last, since it may be the end of this request.
    if (report)
        report(*this);
}
}
