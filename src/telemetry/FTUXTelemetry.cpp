/*
 * Passes the start and the completion of the onboarding on to RTKTelemetry; completion then sets
 * the builder mode, too.
 */
#include "telemetry/FTUXTelemetry.h"

#include "telemetry/InGameTelemetry.h"
#include "telemetry/RTKTelemetry.h"

namespace game
{
void FTUXTelemetry::SendOnboardingStartEvent() { RTKTelemetry::OnboardingStart(); }

void FTUXTelemetry::SendOnboardingCompleted()
{
    RTKTelemetry::OnboardingCompleted();
    InGameTelemetry::SetBuilderModeToFTUX();
}
}
