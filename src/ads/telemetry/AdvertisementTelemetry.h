#pragma once

#include "ads/configuration/AdConfig.h"
#include "telemetry/TelemetryEvent.h"

namespace game
{
// What an event of advertisements is about.
class AdTelemetryData
{
public:
    // Empty texts keep their defaults.
    AdTelemetryData(const std::string& eventName, AdConfig::AdEntry entry, const std::string& serviceName, bool includeMediationData,
                    std::string duration = {});

    const std::string& EventName() const { return m_EventName; }
    const AdConfig::AdEntry& AdEntry() const { return m_AdEntry; }
    const std::string& ServiceName() const { return m_ServiceName; }
    bool IncludeMediationData() const { return m_IncludeMediationData; }
    const std::string& AdDuration() const { return m_AdDuration; }

private:
    std::string m_EventName = "UNKNOWN";
    AdConfig::AdEntry m_AdEntry;
    std::string m_ServiceName = "UNKNOWN";
    bool m_IncludeMediationData;
    std::string m_AdDuration;
};

// Reports each step of an advertisement, and how many were watched.
class AdvertisementTelemetry
{
public:
    static constexpr const char* AD_PROMPT = "ADPROMPT";

    // With mediation data an event has parameters, without them all stands in its name.
    static TelemetryEvent GetTelemetryEvent(const AdTelemetryData& data);
    static void LogEvent(const TelemetryEvent& event);
    static void SaveAdCount(AdConfig::AdType type);
    static void LoadAdWatchedCount();
};
}
