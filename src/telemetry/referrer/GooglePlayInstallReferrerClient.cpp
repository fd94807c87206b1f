/*
 * Gets the install referrer from the device side and keeps its JSON among the preferences. The
 * constructor reads what is kept and registers OnCall; a request is then answered from m_Details,
 * or opens a connection. The device reports back by name, and only a successful connection leads
 * on to reading, saving, raising the event and disconnecting.
 */
#include "telemetry/referrer/GooglePlayInstallReferrerClient.h"

#include "core/json/JsonConvert.h"
#include "engine/data/Preferences.h"
#include "engine/device/DeviceCalls.h"

namespace game
{
namespace
{
constexpr std::string_view STORE = "com.pembo.telemetry.GooglePlayInstallReferrerClient";

struct sCallback
{
    std::string_view m_Function, m_Response;
    eLog m_Kind;
};
constexpr const char* CONNECTED = "OnServiceConnected";
constexpr sCallback CALLBACKS[] = {
    {CONNECTED, "OK", eLog::INFO},
    {"OnServiceDisconnected", "SERVICE_DISCONNECTED", eLog::INFO},
    {"OnServiceUnavailable", "SERVICE_UNAVAILABLE", eLog::WARNING},
    {"OnFeatureUnsupported", "FEATURE_NOT_SUPPORTED", eLog::INFO},
    {"OnDeveloperError", "DEVELOPER_ERROR", eLog::ERROR},
};

// Empty text and text that can't be parsed both give none, so callers have one case to check.
std::optional<GooglePlayInstallReferrerDetails> Parse(const std::string& json)
{
    try
    {
        return json.empty() ? std::nullopt : JsonConvert::Deserialize<std::optional<GooglePlayInstallReferrerDetails>>(json);
    }
    catch (const JsonError&)
    {
        return {};
    }
}
}

GooglePlayInstallReferrerClient::GooglePlayInstallReferrerClient() : m_Details(SavedDetails())
{
    DeviceCalls::Call(STORE, "setProxy", {DeviceProxy(Bind(this, &GooglePlayInstallReferrerClient::OnCall))});
}

GooglePlayInstallReferrerClient::~GooglePlayInstallReferrerClient() = default;

std::optional<GooglePlayInstallReferrerDetails> GooglePlayInstallReferrerClient::SavedDetails()
{
    return Parse(Preferences().Get(REFERRER_DETAILS_JSON, ""));
}

void GooglePlayInstallReferrerClient::RequestDetails()
{
    // Raised within the call itself, so a listener must be added before the request.
    if (m_Details)
        DetailsReceived.Raise(*m_Details);
    else if (!IsConnected())
        Connect();
}

bool GooglePlayInstallReferrerClient::IsConnected() { return DeviceCalls::Ask<bool>(STORE, "isConnected"); }

void GooglePlayInstallReferrerClient::Connect()
{
    // While an attempt is open, a further request doesn't call connect again.
    if (!std::exchange(m_IsConnecting, true))
        DeviceCalls::Call(STORE, "connect");
}

void GooglePlayInstallReferrerClient::Disconnect()
{
    // The flag is cleared first, so an attempt that is still open is ended too, without asking for
    // the state.
    if (std::exchange(m_IsConnecting, false) || IsConnected())
        DeviceCalls::Call(STORE, "disconnect");
}

void GooglePlayInstallReferrerClient::OnCall(const std::string& function)
{
    // Whatever the device reports, the attempt is over; otherwise a later request could never
    // connect again.
    m_IsConnecting = false;
    const auto callback = std::ranges::find(CALLBACKS, function, &sCallback::m_Function);
    if (callback == std::end(CALLBACKS))
        return;
    Log(callback->m_Kind, "InstallReferrerClient.InstallReferrerResponse." + std::string(callback->m_Response));
    if (function != CONNECTED)
        return;
    // Must come before disconnecting, since the details are asked for only while connected.
    RefreshReferrerDetails();
    Disconnect();
}

// Only what can be read is kept, or every later start would fail with it.
void GooglePlayInstallReferrerClient::RefreshReferrerDetails()
{
    const std::string json = IsConnected() ? DeviceCalls::Ask<std::string>(STORE, "getReferrerDetailsJSON") : "";
    const auto details = Parse(json);
    if (!details)
        return;
    // The text is saved as it came, so the next start parses the same JSON that was just read.
    Preferences().Set(REFERRER_DETAILS_JSON, json);
    m_Details = details;
    DetailsReceived.Raise(*m_Details);
}
}
