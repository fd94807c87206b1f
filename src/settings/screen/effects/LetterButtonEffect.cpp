#include "settings/screen/effects/LetterButtonEffect.h"

#include "device/Utils.h"
#include "engine/device/DeviceFacts.h"
#include "platform/EmailManager.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
ENGINE_FIELDS(LetterButtonEffect, m_Recipient, m_Address)

void LetterButtonEffect::OnCreate()
{
    Super::OnCreate();
    m_Address->SetValue(m_Recipient);
}

void LetterButtonEffect::OnAgeGateSuccess()
{
    const std::string game = Utils::GetNativeApplicationName() + " " + Utils::GetVersionLabelString();
    EmailManager::SendEmail(m_Recipient, game, "\n\n" + game + "\n" + DeviceFacts().m_System + "\n" + DeviceFacts().m_Model);
}
}
