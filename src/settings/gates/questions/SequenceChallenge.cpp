/*
 * Draws a row of digits, keeps them as figures for the comparison and shows them as localized
 * words.
 */
#include "settings/gates/questions/SequenceChallenge.h"

#include "engine/base/Random.h"
#include "localization/GetLocalizedText.h"

namespace game
{
SequenceChallenge::SequenceChallenge() : TypedAnswerChallenge("Sequence") { SequenceChallenge::Reset(); }

void SequenceChallenge::Reset()
{
    m_Answer.clear();
    m_Prompt.clear();
    for (int i = 0; i < m_Length; ++i)
    {
        // A drawn 7 adds "7" to the answer and the text of AGEGATE_7 to the prompt. Digits may
        // repeat.
        const std::string digit = std::to_string(engine::GlobalRandom().Int(0, 10)), key = "AGEGATE_" + digit;
        m_Answer += digit;
        m_Prompt += (m_Prompt.empty() ? "" : ", ") + GetLocalizedText(key, key);
    }
    m_Title = GetLocalizedText("AGEGATE_NUMBERS", "AGEGATE_NUMBERS");
}
}
