/*
 * Reports the tutorial's start and end, and at the end marks the play loop as the tutorial's.
 */
#include "game/reports/FTUXTelemetry.h"

#include "game/reports/InGameTelemetry.h"
#include "game/reports/RTKTelemetry.h"

namespace game
{
void FTUXTelemetry::SendOnboardingStartEvent() { RTKTelemetry::OnboardingStart(); }

void FTUXTelemetry::SendOnboardingCompleted()
{
    RTKTelemetry::OnboardingCompleted();
    InGameTelemetry::SetBuilderModeToFTUX();
}
}
