/*
 * Asks for a year of birth and judges the age reached in the current year, either against the
 * adult age or, for a mixed audience, against the given limits, in which case the year is saved.
 */
#include "settings/gates/questions/BirthYearChallenge.h"

#include "engine/scene/World.h"
#include "localization/GetLocalizedText.h"
#include "settings/gates/PlayerAge.h"

namespace game
{
int CurrentYear() { return engine::ToLocal(engine::UtcNow()).tm_year + 1900; }

BirthYearChallenge::BirthYearChallenge(int adultAge, sAgeLimits limits, bool isForMixedAudience)
    : AgeGateChallenge("BirthYear"), m_AdultAge(adultAge), m_Limits(limits), m_MixedAudienceChallenge(isForMixedAudience)
{
    BirthYearChallenge::Reset();
}

void BirthYearChallenge::Reset() { m_Title = GetLocalizedText("AGEGATE_YOB", "AGEGATE_YOB"); }

AgeGateChallenge::eResponse BirthYearChallenge::Attempt(const std::string& value)
{
    // Shorter input is still being typed, so it is neither judged nor counted as a try.
    return value.size() != YEAR_LENGTH ? eResponse::NONE : AgeGateChallenge::Attempt(value);
}

bool BirthYearChallenge::IsValidResponse(const std::string& value)
{
    const int year = std::stoi(value), age = CurrentYear() - year;
    // The adult age takes the place of the lower limit: with 18, in 2024, 2006 gives 18 and
    // passes, 2007 gives 17 and fails.
    if (!m_MixedAudienceChallenge)
        return sAgeLimits{m_AdultAge, m_Limits.m_MaxAge}.Accepts(age);
    if (!m_Limits.Accepts(age))
        return false;
    PlayerAge::SaveYearOfBirth(year);
    return true;
}
}
