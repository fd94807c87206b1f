/*
 * Collects named values in one shared table and sends the gate events from it. Callers put in what
 * they know through AddProperty, then call the method of the event, which picks its own fixed list
 * of keys from the table. Sending takes nothing out, so what one event filled in is still there
 * for the next. OpenGate starts a shared timer that CloseGate reads.
 */
#include "settings/gates/AgeGateTelemetry.h"

#include "engine/base/PerRun.h"
#include "persistence/time/DurationTracker.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/player/PemboNetworkUser.h"

#include <initializer_list>

namespace game
{
namespace
{
engine::PerRun<TelemetryParameters> s_Properties;
engine::PerRun<DurationTracker> s_GateDurationTracker;

// An entry that is already there wins, since try_emplace leaves it alone. A default that goes in
// stays in the table like any other entry.
void SetDefaults(std::initializer_list<std::pair<const char*, const char*>> defaults)
{
    for (const auto& [key, value] : defaults)
        s_Properties->try_emplace(key, value);
}

// A key that nobody has set goes out as "Unknown", and looking it up with find does not add it to
// the table.
void Send(const std::string& eventName, std::initializer_list<const char*> keys)
{
    TelemetryParameters parameters;
    for (const char* const key : keys)
    {
        const auto found = s_Properties->find(key);
        parameters[key] = found == s_Properties->end() ? "Unknown" : found->second;
    }
    PemboTelemetry::LogEvent(eventName, parameters);
}

std::string AppName()
{
    const auto found = s_Properties->find("app_name");
    return found == s_Properties->end() ? "" : found->second;
}

void LookForApp() { AgeGateTelemetry::AddProperty("app_currently_installed", AgeGateTelemetry::IsAppInstalled(AppName())); }
}

void AgeGateTelemetry::AddProperty(const std::string& key, std::string value) { (*s_Properties)[key] = std::move(value); }

void AgeGateTelemetry::ClearAgeGateTelemetry() { s_Properties->clear(); }

std::string AgeGateTelemetry::IsAppInstalled(const std::string& appName)
{
    return PemboNetworkUser::IsAppInstalled(appName) ? "true" : "false";
}

void AgeGateTelemetry::OpenExitGate()
{
    LookForApp();
    Send("OpenExitGate", {"entry_point", "entry_point_details", "app_name", "hub_type", "creative_name", "app_currently_installed"});
}

void AgeGateTelemetry::CloseExitGate()
{
    SetDefaults({{"parent_position_number", "0"}, {"attempts", "0"}});
    LookForApp();
    Send("CloseExitGate", {"entry_point", "entry_point_details", "app_name", "hub_type", "creative_name", "attempts",
                           "attempt1_correct_answer", "attempt1_images", "attempt2_correct_answer", "attempt2_images",
                           "parent_position_number", "app_currently_installed", "duration", "close_reason"});
}

void AgeGateTelemetry::AttemptAgeGate()
{
    // The defaults come before AppName() is read, so a gate without an app has "NotCrossPromo" as
    // its name there and not an empty one.
    SetDefaults({{"attempts", "0"},
                 {"entry_point_details", "N/A"},
                 {"attempt_images", "NotCrossPromo"},
                 {"attempt_correct_answer", "NotCrossPromo"},
                 {"hub_type", "NotCrossPromo"},
                 {"creative_name", "NotCrossPromo"},
                 {"app_name", "NotCrossPromo"}});
    // "Settings" is not looked up on the device.
    if (AppName() == "Settings")
        AddProperty("app_currently_installed", "N/A");
    else
        LookForApp();
    Send("AttemptGate", {"entry_point", "entry_point_details", "gate_type", "app_name", "attempts", "attempt_images",
                         "attempt_correct_answer", "hub_type", "creative_name", "app_currently_installed", "duration", "attempt_result"});
}

void AgeGateTelemetry::OpenGate()
{
    s_GateDurationTracker->Begin();
    Send("OpenGate", {"entry_point", "entry_point_details", "layout", "type", "is_rewarded"});
}

void AgeGateTelemetry::CloseGate()
{
    // The time goes into the table, where CloseExitGate and AttemptAgeGate find it too; they
    // measure nothing themselves.
    AddProperty("duration", std::to_string(std::int64_t(s_GateDurationTracker->End())));
    SetDefaults({{"attempts", "0"}});
    Send("CloseGate", {"entry_point", "entry_point_details", "layout", "type", "is_rewarded", "attempts", "duration", "close_reason"});
}
}
