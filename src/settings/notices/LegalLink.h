#pragma once

#include "settings/notices/LegalPopupConfiguration.h"
#include "settings/notices/OpenLinkButtonEffect.h"

namespace game
{
// A row of the notice that leads to a page.
class LegalLink : public Component
{
    ENGINE_CLASS(LegalLink, Component)

public:
    void Setup(const LegalPopupConfiguration::PopupItem& item);

private:
    Ref<PUIText> m_Text;
    Ref<OpenLinkButtonEffect> m_ButtonEffect;
};
}
