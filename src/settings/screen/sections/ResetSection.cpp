/*
 * Hands a tap on the button to the reset handler's confirmation prompt, as long as the section is
 * enabled.
 */
#include "settings/screen/sections/ResetSection.h"

namespace game
{
ENGINE_FIELDS(ResetSection, m_ResetButton)

void ResetSection::RegisterDelegates()
{
    if (m_ResetButton)
        m_ResetButton->Released.AddOnce(this, &ResetSection::OnResetButtonReleased);
}

void ResetSection::UnregisterDelegates()
{
    if (m_ResetButton)
        m_ResetButton->Released.Remove(this, &ResetSection::OnResetButtonReleased);
}

void ResetSection::OnResetButtonReleased(Ref<IPUIButton>)
{
    // Looked up at the tap and not kept, so the handler present then is the one that answers.
    if (const auto handler = SettingsConfiguration::GetResetHandler())
        handler->ShowConfirmationPrompt();
}
}
