/*
 * Starts the telemetry when the module's turn comes and reports success in the same call, so
 * nothing waits for an answer.
 */
#include "telemetry/PemboTelemetryWrapperInitializer.h"

#include "telemetry/PemboTelemetry.h"

namespace game
{
ENGINE_FIELDS(PemboTelemetryWrapperSettings, m_TelemetryConsoleTemplatePath, m_InstallAttributionKey, m_NetworkApiUrl,
              m_DevelopmentProjectId)
ENGINE_FIELDS(PemboTelemetryWrapperInitializer)

void PemboTelemetryWrapperInitializer::InitializeModule()
{
    PemboTelemetry::Initialize();
    OnSuccess();
}
}
