/*
 * Turns the steps of two known films into telemetry events and drops those of other films.
 */
#include "platform/video/VideoPlayerViewTelemetry.h"

#include "engine/data/Comparison.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
namespace
{
void Log(std::string_view name, const std::string& step, const TelemetryParameters& parameters)
{
    // The film's name chooses the prefix and the step ends the event: "intro" with "Started" gives
    // "Intro.Game_Started".
    if (engine::EqualsIgnoringCase(name, "PemboSplashScreen"))
        PemboTelemetry::LogEvent("Intro.Pembo_" + step, parameters);
    else if (engine::EqualsIgnoringCase(name, "Intro"))
        PemboTelemetry::LogEvent("Intro.Game_" + step, parameters);
}
}

void VideoPlayerViewTelemetry::OnPlaybackStarted(std::string_view name) { Log(name, "Started", {}); }
void VideoPlayerViewTelemetry::OnPlaybackCompleted(std::string_view name) { Log(name, "Completed", {{"result", "not skipped"}}); }
// A skipped film is also reported as "Completed"; only the result tells it from one watched to the
// end.
void VideoPlayerViewTelemetry::OnPlaybackSkipped(std::string_view name) { Log(name, "Completed", {{"result", "skipped"}}); }
}
