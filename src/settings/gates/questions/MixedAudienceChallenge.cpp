/*
 * Judges a typed age by its length and limits and saves it as a year of birth; its Attempt
 * replaces the base's, so the base's counting and logging don't run.
 */
#include "settings/gates/questions/MixedAudienceChallenge.h"

#include "localization/GetLocalizedText.h"
#include "settings/gates/PlayerAge.h"

namespace game
{
void MixedAudienceChallenge::Reset()
{
    m_Title = GetLocalizedText("AGEGATE_DISABLE_ADS", "AGEGATE_DISABLE_ADS");
    m_Prompt = GetLocalizedText("AGEGATE_AGE", "AGEGATE_AGE");
}

AgeGateChallenge::eResponse MixedAudienceChallenge::Attempt(const std::string& value)
{
    if (!IsValidResponse(value))
        return eResponse::NONE;
    const int age = std::stoi(value);
    if (!m_Limits.Accepts(age))
        return eResponse::FAIL;
    // An age of 10 typed in 2024 is saved as 2014.
    PlayerAge::SaveYearOfBirth(CurrentYear() - age);
    return eResponse::SUCCESS;
}
}
