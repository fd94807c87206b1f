/*
 * Turns the outcome of a gate into telemetry. LogResult names the result and hands it to
 * LogResultEvent, which tells it twice: under a dotted name with the parts in it, and as an event
 * of its own. A result of an age question also sends the mixed gate events, unless a key in the
 * save says that they were sent before.
 */
#include "settings/gates/TelemetryEvents.h"

#include "persistence/saving/SaveManager.h"
#include "settings/gates/PlayerAge.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/TelemetryEvent.h"
#include "telemetry/TelemetryText.h"

namespace game
{
void TelemetryEvents::LogResult(const std::string& contextName, const std::string& location, AgeGate::eChallengeType challengeType,
                                AgeGate::eResult result, int failedAttempts, const std::string& telemetryLocation)
{
    // Indexed by the number of the result, so these must stand in the order of the enum's values.
    constexpr const char* NAMES[] = {"Success", "Failed", "Closed"};
    LogResultEvent(contextName, location, challengeType, NAMES[int(result)], failedAttempts, telemetryLocation);
    if (challengeType != AgeGate::eChallengeType::AGE || SaveManager::Instance()->ContainsKey(MIXED_GATE_TELEMETRY_SENT))
        return;
    SaveManager::Instance()->Save(MIXED_GATE_TELEMETRY_SENT, true);
    LogMixedGateEvents();
}

void TelemetryEvents::LogResultEvent(const std::string& contextName, const std::string& location, AgeGate::eChallengeType challengeType,
                                     const std::string& resultName, int failedAttempts, const std::string& telemetryLocation)
{
    const std::string type(NameOf(challengeType));
    // A context with AgeGate anywhere in its name is told as plain AgeGate; others keep their
    // name.
    TelemetryEvent event(contextName.find("AgeGate") != contextName.npos ? "AgeGate" : contextName);
    if (!location.empty())
        event.AddParameter("Location", location);
    if (!resultName.empty())
        event.AddParameter("Age Gate Result", resultName);
    event.AddParameter("Failed Attempts", std::to_string(failedAttempts));
    event.AddParameter("Challenge Type", type);
    // With the location Menu, a type named Age and Success, the name becomes
    // Menu.AgeGate.Age.Success; without a location it begins at AgeGate, with no dot before it.
    const std::string prefix = telemetryLocation.empty() ? "" : telemetryLocation + ".";
    PemboTelemetry::LogEvent(prefix + "AgeGate." + type + "." + resultName, event.GetParameters());
    PemboTelemetry::LogEvent(event);
}

void TelemetryEvents::LogMixedGateEvents()
{
    const bool isUnderage = PlayerAge::IsUnderage();
    PemboTelemetry::LogEvent(isUnderage ? "MixedGate.UnderAge" : "MixedGate.OverAge");
    PemboTelemetry::LogEvent("MixedGate", {{"IsUnderage", TelemetryText(isUnderage)}});
}
}
