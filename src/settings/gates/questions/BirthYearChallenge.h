#pragma once

#include "settings/gates/questions/AgeGateChallenge.h"

namespace game
{
// Which years of birth a gate accepts.
struct sAgeLimits
{
    int m_MinAge = 0, m_MaxAge = 114;

    bool Accepts(int age) const { return m_MinAge <= age && age <= m_MaxAge; }
};

int CurrentYear();

// The year in which somebody was born who is old enough.
class BirthYearChallenge : public AgeGateChallenge
{
public:
    // Where everybody may play, any age within the limits passes, and is kept.
    BirthYearChallenge(int adultAge, sAgeLimits limits, bool isForMixedAudience);

    void Reset() override;
    eResponse Attempt(const std::string& value) override;
    int MaxInputLength() const override { return YEAR_LENGTH; }

protected:
    bool IsValidResponse(const std::string& value) override;

private:
    static constexpr int YEAR_LENGTH = 4;

    int m_AdultAge;
    sAgeLimits m_Limits;
    bool m_MixedAudienceChallenge;
};
}
