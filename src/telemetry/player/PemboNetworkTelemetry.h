#pragma once

#include "telemetry/TelemetryEvent.h"

namespace game
{
struct PemboNetworkTracking;

// How the game came onto the device, how it is started, and on what device. Without a user of the maker's network there is nobody to
// tell of.
class PemboNetworkTelemetry
{
public:
    // Where a token of search-ads attribution is sent, behind the address of the maker's service. The second path is for a project that
    // is only tried out.
    static constexpr const char* ATTRIBUTION_PATH = "/live/v1/ios-search-ads-attribution";
    static constexpr const char* DEVELOPMENT_ATTRIBUTION_PATH = "/dev/v1/ios-search-ads-attribution";
    static constexpr const char* IS_TOKEN_SENT_KEY = "AttributionTokenSent";
    static constexpr const char* FIRST_LAUNCH_DATE_KEY = "PemboNetworkFirstLaunchDate";

    // Only the first start after an installation counts.
    static void LogInstall();
    static void Launch();
    // Each once in the life of an install: that the player came by an advertisement of the store, and by which.
    static void LogIdentifySource();
    static void PostAttributionTokenEvent(const std::string& token);

    // As "2026-12-23": that of the first start.
    static std::string InitialLaunchDate();
    // Adds how the device is connected.
    static void SetConnectionStatus(TelemetryParameters& parameters);
    // Who is playing.
    static TelemetryParameters DescribePlayer(const PemboNetworkTracking& record);
    static void SetHardwareInfoProperties();
    static bool GetIsLandscape();
    // Where the sound comes out: "Device", "Bluetooth", "Headphone" or another name.
    static std::string GetAudioOutputEntry();
};
}
