#pragma once

#include "settings/gates/AgeGate.h"

namespace game
{
// What the gates tell of themselves under their older names.
class TelemetryEvents
{
public:
    static constexpr const char* MIXED_GATE_TELEMETRY_SENT = "MixedGateTelemetrySent";

    // The first age that somebody gives is also told as that of a child or a grown-up, once.
    static void LogResult(const std::string& contextName, const std::string& location, AgeGate::eChallengeType challengeType,
                          AgeGate::eResult result, int failedAttempts, const std::string& telemetryLocation);

private:
    static void LogResultEvent(const std::string& contextName, const std::string& location, AgeGate::eChallengeType challengeType,
                               const std::string& resultName, int failedAttempts, const std::string& telemetryLocation);
    static void LogMixedGateEvents();
};
}
