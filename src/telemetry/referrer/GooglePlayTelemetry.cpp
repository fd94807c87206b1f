/*
 * Turns the install referrer details into one telemetry event. The constructor subscribes before a
 * request can be made, because details that are already known are raised within the request.
 */
#include "telemetry/referrer/GooglePlayTelemetry.h"

#include "telemetry/PemboTelemetry.h"

namespace game
{
GooglePlayTelemetry::GooglePlayTelemetry()
{
    m_InstallReferrerClient.DetailsReceived.Add(this, &GooglePlayTelemetry::OnInstallReferrerDetailsReceived);
}

GooglePlayTelemetry::~GooglePlayTelemetry() = default;

void GooglePlayTelemetry::OnInstallReferrerDetailsReceived(const GooglePlayInstallReferrerDetails& details)
{
    // The times are sent as decimal text; GooglePlayInstant isn't sent.
    PemboTelemetry::LogEvent("InstallReferral", {{"InstallBeginTimestampSeconds", std::to_string(details.InstallBeginTimestampSeconds)},
                                                 {"ReferrerClickTimestampSeconds", std::to_string(details.ReferrerClickTimestampSeconds)},
                                                 {"InstallReferrer", details.InstallReferrer}});
}
}
