#include "news/ResumeLaunch.h"

#include "core/time/ComponentHelper.h"
#include "engine/data/NumberText.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/PemboNetworkConfiguration.h"
#include "persistence/time/Timestamp.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/player/PemboNetworkTelemetry.h"
#include "telemetry/player/PemboNetworkUser.h"
#include "ui/flow/FlowManager.h"

#include <cmath>

namespace game
{
namespace
{
PerRun<std::optional<UtcTime>> s_ToBackground;

// Which part of the app the player comes back to.
std::string EntryPoint()
{
    const Ref<View> view = FlowManager::IsInstanceNull() ? nullptr : FlowManager::Instance()->CurrentView();
    const std::string key = view ? view->Key() : "";
    if (key == "CROSS_PROMO_DRAWER" || key == "LANDING_PAGE")
        return "LandingPage";
    return key == "SETTINGS" ? "Settings" : key == "AGE_GATE" ? "AgeGate" : "GameLoop";
}

void Log(double seconds)
{
    const PemboNetworkTracking& record = PemboNetworkService::User()->UserTelemetry();
    TelemetryParameters parameters = PemboNetworkTelemetry::DescribePlayer(record);
    parameters["initial_launch_date"] = PemboNetworkTelemetry::InitialLaunchDate();
    parameters["total_nb_launch"] = std::to_string(record.TotalNbLaunch);
    // In minutes, with at most two decimals.
    parameters["duration_minimized"] = NumberText(std::round(seconds / 60 * 100) / 100);
    PemboNetworkTelemetry::SetConnectionStatus(parameters);
    parameters["resume_entry_point"] = EntryPoint();
    PemboTelemetry::LogEvent("ResumeLaunch", parameters);
}
}

void ResumeLaunch::Init()
{
    const Ref<ComponentHelper> helper = ComponentHelper::Instance();
    ComponentHelper::OnApplicationPaused().Add(helper, [](bool isPaused) { OnApplicationPaused(isPaused); });
}

void ResumeLaunch::OnApplicationPaused(bool isPaused)
{
    const UtcTime now = Timestamp::GetUTCDateTime();
    if (isPaused)
        *s_ToBackground = now;
    // A return without a leave tells nothing.
    const auto left = isPaused ? std::nullopt : std::exchange(*s_ToBackground, std::nullopt);
    const Ref<PemboNetworkConfiguration> configuration = PemboNetworkService::Configuration();
    if (!left || !configuration || !PemboNetworkService::User())
        return;
    if (const double seconds = std::chrono::duration<double>(now - *left).count(); seconds >= configuration->ResumeLaunchInterval())
        Log(seconds);
}
}
