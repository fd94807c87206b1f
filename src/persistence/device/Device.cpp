/*
 * Decides whether a device is internal by its name, by a file on it or by the network. The first
 * two are asked anew each time, while the last result of the network is held in s_Status.
 * UpdateStatus starts at most one request at a time, and its completion stores the result before
 * it raises the event.
 */
#include "persistence/device/Device.h"

#include "core/log/Depembo.h"
#include "engine/data/Comparison.h"
#include "engine/device/DeviceCalls.h"
#include "engine/device/DeviceFacts.h"
#include "persistence/device/DeviceSettings.h"
#include "persistence/device/NetworkFileRequest.h"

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

template <class T>
T Ask(std::string_view function, const DeviceArguments& arguments = {})
{
    return DeviceCalls::Ask<T>("com.NativeUtilities.Utils.Utils", function, arguments);
}

bool IsMarked()
{
    // An empty marker is ruled out first, since an empty text would count as part of any name.
    const std::string marker = DeviceSettings::Get()->m_InternalMarker;
    return (!marker.empty() && Contains(Ask<std::string>("GetDeviceName"), marker, eComparison::ORDINAL_IGNORE_CASE)) ||
           Ask<bool>("HasInternalFile", {".PemboGameFiles", "internaldevice.json"});
}

void LogStatus()
{
    const auto text = [](bool isSo) { return std::string(isSo ? "True" : "False"); };
    Depembo::Log("Device", "Internal - Device: " + text(IsMarked()) + ", Network: " + text(s_Status->m_IsConnectedToInternalNetwork));
}

void OnNetworkFileRequestCompleted(bool isSuccessful)
{
    s_Status->m_IsConnectedToInternalNetwork = isSuccessful;
    // Let go before the event is raised, or a listener that calls UpdateStatus would be turned
    // away as if a request were still under way.
    s_Status->m_FileRequest = {};
    LogStatus();
    s_Status->m_FileRequestComplete.Raise();
}
}

Event<>& Device::FileRequestComplete() { return s_Status->m_FileRequestComplete; }

bool Device::IsInternal() { return IsMarked() || s_Status->m_IsConnectedToInternalNetwork; }

std::string Device::SystemVersion()
{
    constexpr std::string_view PREFIX = "Android OS ";
    const std::string& system = DeviceFacts().m_System;
    const std::size_t begin = system.find(PREFIX);
    if (begin == system.npos)
        return system;
    // "Android OS 8.1.0 / API-27" gives "8.1.0": what follows the prefix, up to the next space.
    // Without a space, find returns npos and the whole rest is kept.
    const std::string version = system.substr(begin + PREFIX.size());
    return version.substr(0, version.find(' '));
}

void Device::UpdateStatus()
{
    LogStatus();
    if (s_Status->m_FileRequest)
        return;
    if (s_Status->m_IsConnectedToInternalNetwork)
        return s_Status->m_FileRequestComplete.Raise();
    const Ref<NetworkFileRequest> request = new NetworkFileRequest;
    // Stored before Send, which can complete at once. The completion clears this field; if it were
    // set only afterwards, it would stay set and block later updates.
    s_Status->m_FileRequest = request;
    request->RequestComplete.Add(request, &OnNetworkFileRequestCompleted);
    request->Send();
}
}
