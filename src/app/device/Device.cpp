/*
 * Decides whether the device counts as internal, from a marker in its name, a marker file or a
 * network file request that succeeded. UpdateStatus starts the request, the completion callback
 * stores the result in the status of the run and then raises the event. IsInternal joins that
 * result with the local marks, so its answer can turn true later in a run.
 */
#include "app/device/Device.h"

#include "app/device/DeviceSettings.h"
#include "app/device/NetworkFileRequest.h"
#include "core/log/Depembo.h"
#include "engine/data/Comparison.h"
#include "platform/Utils.h"

namespace game
{
namespace
{
struct sStatus
{
    bool m_IsConnectedToInternalNetwork = false;
    // While it is under way.
    Held<NetworkFileRequest> m_FileRequest;
    Event<> m_FileRequestComplete;
};
PerRun<sStatus> s_Status;

bool IsMarked()
{
    const std::string marker = DeviceSettings::Get()->m_InternalMarker;
    return (!marker.empty() && Contains(Utils::GetDeviceName(), marker, eComparison::ORDINAL_IGNORE_CASE)) ||
           Utils::HasInternalFile(".PemboGameFiles", "internaldevice.json");
}

void LogStatus()
{
    const auto text = [](bool isSo) { return std::string(isSo ? "True" : "False"); };
    Depembo::Log("Device", "Internal - Device: " + text(IsMarked()) + ", Network: " + text(s_Status->m_IsConnectedToInternalNetwork));
}

void OnNetworkFileRequestCompleted(bool isSuccessful)
{
    s_Status->m_IsConnectedToInternalNetwork = isSuccessful;
    s_Status->m_FileRequest = {};
    LogStatus();
    s_Status->m_FileRequestComplete.Raise();
}
}

Event<>& Device::FileRequestComplete() { return s_Status->m_FileRequestComplete; }

bool Device::IsInternal() { return IsMarked() || s_Status->m_IsConnectedToInternalNetwork; }

void Device::UpdateStatus()
{
    if (s_Status->m_FileRequest)
        return;
    // Success lasts for the run, so listeners get the event at once and nothing is sent. After a
    // failure the next call asks again.
    if (s_Status->m_IsConnectedToInternalNetwork)
        return s_Status->m_FileRequestComplete.Raise();
    const Ref<NetworkFileRequest> request = new NetworkFileRequest;
    // Held before it is sent, so a completion that comes during Send can clear it without being
    // overwritten afterwards.
    s_Status->m_FileRequest = request;
    request->RequestComplete.Add(request, &OnNetworkFileRequestCompleted);
    request->Send();
}
}
