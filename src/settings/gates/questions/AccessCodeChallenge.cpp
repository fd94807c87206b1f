#include "settings/gates/questions/AccessCodeChallenge.h"

#include "localization/GetLocalizedText.h"
#include "settings/gates/AccessCodeAgeGate.h"

namespace game
{
void AccessCodeChallenge::Reset()
{
    m_Answer = AccessCodeAgeGate::Instance() ? AccessCodeAgeGate::Instance()->AccessCode() : "";
    m_Title = GetLocalizedText("AGEGATE_ACCESS_CODE", "Please Enter Access Code");
    // The next wrong one is the last, whatever was asked for.
    m_MaxRetryCount = 0;
    m_AttemptsCount = 1;
}
}
