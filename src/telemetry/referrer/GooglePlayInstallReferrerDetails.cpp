/*
 * Puts the four fields into one text by position, {0} to {3}, so the arguments must keep the order
 * of the placeholders.
 */
#include "telemetry/referrer/GooglePlayInstallReferrerDetails.h"

#include "engine/data/Format.h"

namespace game
{
std::string GooglePlayInstallReferrerDetails::ToString() const
{
    return engine::Format("\"GooglePlayInstallReferrerDetails\" (GooglePlayInstant=\"{0}\" InstallBeginTimestampSeconds=\"{1}\" "
                          "InstallReferrer=\"{2}\" ReferrerClickTimestampSeconds=\"{3}\")",
                          GooglePlayInstant, InstallBeginTimestampSeconds, InstallReferrer, ReferrerClickTimestampSeconds);
}
}
