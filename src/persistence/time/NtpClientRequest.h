#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/net/Udp.h"

namespace game
{
// Asks one time server for the time: up to so many times, over all of its addresses in turn. It ends with one of its two
// calls, in a frame, and may be destroyed from there.
class NtpClientRequest : public Object
{
public:
    NtpClientRequest(std::string hostName, int port);
    ~NtpClientRequest() override = default;

    int m_AttemptCountMax = 1;
    // Seconds for each step: finding the server, and its answer.
    float m_TimeoutDuration = 1;
    std::function<void(const NtpClientRequest&)> m_ResponseReceived, m_TimeoutElapsed;

    void Send();
    void Stop();
    // What the server said.
    UtcTime Result() const { return m_Result; }

private:
    void OnFrame();
    void OnResolved(const std::vector<std::string>& addresses, const std::string& error);
    void Exchange();
    void OnReceived(int attempt, const std::string& message);
    void OnAttemptFailed();

    const std::string m_HostName;
    const int m_Port;
    Timer m_Timer;
    std::vector<std::string> m_IpAddresses;
    // Those that have failed.
    int m_AttemptCount = 0;
    bool m_IsRequestActive = false;
    bool m_DidReceiveResponse = false;
    bool m_DidTimeoutOccur = false;
    UtcTime m_Result{};
    // As long as it runs, also over several attempts.
    std::optional<HostLookUp> m_LookUp;
    std::unique_ptr<UdpSocket> m_Socket;
};
}
