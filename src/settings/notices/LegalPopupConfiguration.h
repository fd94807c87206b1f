#pragma once

#include "localization/LocalizedUrl.h"
#include "persistence/configuration/FilterableConfiguration.h"
#include "persistence/configuration/UrlMap.h"
#include "settings/ExternalLogo.h"

namespace game
{
// A notice that parents have to see: its texts, its links, and the sign of the board that has rated the game.
class LegalPopupConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(LegalPopupConfiguration, FilterableConfiguration)

public:
    struct PopupItem
    {
        // A key.
        std::string m_Text;
        bool m_UseAgeGate = true;
        LocalizedUrl m_UrlMap;
    };

    std::string Key() const override { return "LegalPopup"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    bool Enabled() const { return m_Enabled; }
    // Both are keys. The second also tells one notice from another.
    const std::string& TitleKey() const { return m_TitleKey; }
    const std::string& MessageKey() const { return m_MessageKey; }
    bool ShowCloseButton() const { return m_ShowCloseButton; }
    // Then the maker's own devices show it every time, and no others.
    bool InternalForceShow() const { return m_InternalForceShow; }
    const ExternalLogo& ESRBLogo() const { return m_ESRBLogo; }
    const std::vector<PopupItem>& Links() const { return m_Links; }

private:
    bool m_Enabled = false;
    std::string m_TitleKey, m_MessageKey;
    bool m_ShowCloseButton = false, m_InternalForceShow = false;
    ExternalLogo m_ESRBLogo{.UseAgeGate = true};
    std::vector<PopupItem> m_Links;
};
}
