/*
 * Starts a letter to the maker's address, after the gate or at once without one.
 */
#include "settings/screen/effects/LetterButtonEffect.h"

#include "device/Utils.h"
#include "engine/device/DeviceFacts.h"
#include "platform/EmailManager.h"
#include "settings/screen/SettingsInitializer.h"

namespace game
{
ENGINE_FIELDS(LetterButtonEffect)

void LetterButtonEffect::OnAgeGateSuccess()
{
    const std::string game = Utils::GetNativeApplicationName() + " " + Utils::GetVersionLabelString();
    // The line breaks in front leave room above the facts. A game "Blocks" with the label "1.2"
    // gives "Blocks 1.2", then system and model on lines of their own.
    EmailManager::SendEmail(SettingsInitializer::Configuration()->Maker().m_Address, game,
                            "\n\n" + game + "\n" + DeviceFacts().m_System + "\n" + DeviceFacts().m_Model);
}
}
