/*
 * Gives a row its text key, and its button the address and gate setting.
 */
#include "settings/notices/LegalLink.h"

namespace game
{
ENGINE_FIELDS(LegalLink, m_Text, m_ButtonEffect)

void LegalLink::Setup(const LegalPopupConfiguration::PopupItem& item)
{
    m_Text->SetLocalizationKey(item.m_Text);
    m_ButtonEffect->SetLink(item.m_UrlMap.GetUrl(), item.m_UseAgeGate);
}
}
