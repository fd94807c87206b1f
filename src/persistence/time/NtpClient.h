#pragma once

#include "persistence/time/NtpClientRequest.h"

namespace game
{
// Asks a public time server what time it is. Whoever asks while another waits hears the same answer.
class NtpClient
{
public:
    // The calls come later, in a frame, and one of them once. The second can be none.
    template <class T>
    void RequestInternetTime(Ref<T> target, void (T::*onResponse)(UtcTime), std::type_identity_t<void (T::*)()> onTimeout, float timeout)
    {
        m_ResponseReceived.AddOnce(target, onResponse);
        if (onTimeout)
            m_TimeoutElapsed.AddOnce(target, onTimeout);
        if (!m_ActiveRequest)
            SendRequest(timeout);
    }
    void ClearRequest();

private:
    static constexpr int ATTEMPT_COUNT_MAX = 5;

    void SendRequest(float timeout);

    Event<UtcTime> m_ResponseReceived;
    Event<> m_TimeoutElapsed;
    std::unique_ptr<NtpClientRequest> m_ActiveRequest;
};
}
