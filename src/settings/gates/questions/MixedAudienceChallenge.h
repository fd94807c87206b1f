#pragma once

#include "settings/gates/questions/BirthYearChallenge.h"

namespace game
{
// How old the player is. Every age passes that a player can have; what the game shows depends on it. There is one try, which ends
// with a key of its own.
class MixedAudienceChallenge : public AgeGateChallenge
{
public:
    static constexpr int AGE_LENGTH = 3;

    explicit MixedAudienceChallenge(sAgeLimits limits) : m_Limits(limits) { MixedAudienceChallenge::Reset(); }

    void Reset() override;
    eResponse Attempt(const std::string& value) override;
    // Whether it can be an age at all.
    bool IsValidResponse(const std::string& value) override { return !value.empty() && value.size() <= AGE_LENGTH; }

    bool EnableOkButton() const override { return true; }
    bool EnableResetInputButton() const override { return true; }
    bool ChallengeOnButtonPress() const override { return false; }
    int MaxInputLength() const override { return AGE_LENGTH; }

    void SetMinAge(int age) { m_Limits.m_MinAge = age; }

private:
    sAgeLimits m_Limits;
};
}
