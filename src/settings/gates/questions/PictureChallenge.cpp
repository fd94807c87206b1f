/*
 * Judges a tapped key's value once there is a question, and gathers the keys that picture
 * questions may fill.
 */
#include "settings/gates/questions/PictureChallenge.h"

#include "settings/gates/AgeGateViewUI.h"

namespace game
{
AgeGateChallenge::eResponse PictureChallenge::Attempt(const std::string& value)
{
    return m_Answer.empty() || value.empty() ? eResponse::NONE : AgeGateChallenge::Attempt(value);
}

void PictureChallenge::SetupButtons()
{
    m_Buttons.clear();
    // Keys inactive at this moment are left out, so the keypad has to be arranged first.
    for (const Ref<PUIButton>& button : m_UI->Keypad()->Buttons())
        if (button && button->Owner()->IsActive())
            m_Buttons.push_back(button);
}
}
