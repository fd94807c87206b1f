/*
 * Sends one request at a time to the server named in the settings and passes its outcome to
 * everybody who has asked meanwhile. A new request can begin as soon as ClearRequest has let go of
 * the old one.
 */
#include "persistence/time/NtpClient.h"

#include "persistence/time/ValidatedTimeSettings.h"

namespace game
{
void NtpClient::SendRequest(float timeout)
{
    const Held<ValidatedTimeSettings> settings = ValidatedTimeSettings::Get();
    m_ActiveRequest = std::make_unique<NtpClientRequest>(settings->m_HostName, settings->m_Port);
    m_ActiveRequest->m_AttemptCountMax = ATTEMPT_COUNT_MAX;
    m_ActiveRequest->m_TimeoutDuration = timeout;
    // Everything is let go before anybody hears of it: they may ask again at once.
    m_ActiveRequest->m_ResponseReceived = [this](const NtpClientRequest& request)
    {
        // Copied first, since ClearRequest destroys the request that holds it.
        const UtcTime time = request.Result();
        // A copy, so that those waiting are still known after ClearRequest has emptied the member.
        const Event<UtcTime> waiting = m_ResponseReceived;
        ClearRequest();
        waiting.RaiseGuarded("ResponseReceived", time);
    };
    m_ActiveRequest->m_TimeoutElapsed = [this](const NtpClientRequest&)
    {
        const Event<> waiting = m_TimeoutElapsed;
        ClearRequest();
        waiting.RaiseGuarded("TimeoutElapsed");
    };
    m_ActiveRequest->Send();
}

void NtpClient::ClearRequest()
{
    m_ResponseReceived.Clear();
    m_TimeoutElapsed.Clear();
    m_ActiveRequest.reset();
}
}
