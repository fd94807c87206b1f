#include "telemetry/PemboTelemetryWrapperInitializer.h"

namespace game
{
ENGINE_FIELDS(PemboTelemetryWrapperSettings, m_TelemetryConsoleTemplatePath, m_NetworkApiUrl)
ENGINE_FIELDS(PemboTelemetryWrapperInitializer)
}
