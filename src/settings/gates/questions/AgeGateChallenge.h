#pragma once

#include "persistence/time/DurationTracker.h"

#include <string>

namespace game
{
// The question of a gate, and the rule that judges its answers. The gate shows the texts and hands over what was typed.
class AgeGateChallenge
{
public:
    enum class eResponse
    {
        // It is no answer yet.
        NONE,
        FAIL,
        SUCCESS,
        // Wrong, and there is another question.
        RETRY,
    };
    // The gate decides how long it shows a message.
    static constexpr float DELAY_OF_GATE = -1;
    static constexpr int NO_LIMIT = -1;

    virtual ~AgeGateChallenge() = default;

    // Another question.
    virtual void Reset() = 0;
    virtual eResponse Attempt(const std::string& value);

    // All that were judged.
    int AttemptsCount() const { return m_AttemptsCount; }
    // So many wrong answers fail the gate.
    virtual int MaxRetryCount() const { return m_MaxRetryCount; }
    void SetMaxRetryCount(int count) { m_MaxRetryCount = count; }

    virtual bool EnableOkButton() const { return false; }
    virtual bool EnableResetInputButton() const { return false; }
    // Whether each key may complete the answer.
    virtual bool ChallengeOnButtonPress() const { return true; }
    virtual int MaxInputLength() const { return NO_LIMIT; }

    const std::string& Prompt() const { return m_Prompt; }
    const std::string& Title() const { return m_Title; }
    const std::string& TopTitle() const { return m_TopTitle; }
    const std::string& MiddleTitle() const { return m_MiddleTitle; }
    float MessageDisplayDelayDuration() const { return m_MessageDisplayDelayDuration; }

protected:
    // With the name of its kind for telemetry; empty for those that don't tell it.
    explicit AgeGateChallenge(std::string_view gateType = {});

    virtual bool IsValidResponse(const std::string& value) = 0;

    std::string m_Prompt, m_Title, m_TopTitle, m_MiddleTitle;
    float m_MessageDisplayDelayDuration = DELAY_OF_GATE;
    int m_AttemptsCount = 0;
    int m_MaxRetryCount = 2;

private:
    void LogAttempt(eResponse response);

    int m_FailedAttemptsCount = 0;
    DurationTracker m_AttemptDurationTracker;
};
}
