/*
 * Holds the common rule for judging an answer: Attempt counts it, asks IsValidResponse of the
 * derived class, picks the response and reports it to telemetry.
 */
#include "settings/gates/questions/AgeGateChallenge.h"

#include "settings/gates/AgeGateTelemetry.h"

namespace game
{
AgeGateChallenge::AgeGateChallenge(std::string_view gateType)
{
    if (!gateType.empty())
        AgeGateTelemetry::AddProperty("gate_type", std::string(gateType));
    m_AttemptDurationTracker.Begin();
}

AgeGateChallenge::eResponse AgeGateChallenge::Attempt(const std::string& value)
{
    ++m_AttemptsCount;
    eResponse response = eResponse::SUCCESS;
    // With a limit of 2, the first wrong answer gives 1 < 2 and RETRY, the second 2 < 2 and FAIL.
    // A limit of 1 or less fails at the first.
    if (!IsValidResponse(value))
        response = ++m_FailedAttemptsCount < MaxRetryCount() ? eResponse::RETRY : eResponse::FAIL;
    LogAttempt(response);
    return response;
}

void AgeGateChallenge::LogAttempt(eResponse response)
{
    const bool isOver = response != eResponse::RETRY;
    // A retry reads the tracker without ending it, so the next duration includes the time of the
    // earlier tries.
    const double duration = isOver ? m_AttemptDurationTracker.End() : m_AttemptDurationTracker.CurrentTimeElapsed();
    AgeGateTelemetry::AddProperty("duration", std::to_string(std::int64_t(duration)));
    AgeGateTelemetry::AddProperty("attempts", std::to_string(m_AttemptsCount));
    AgeGateTelemetry::AddProperty("attempt_result", response == eResponse::SUCCESS ? "Succeed" : "Failed");
    AgeGateTelemetry::AttemptAgeGate();
}
}
