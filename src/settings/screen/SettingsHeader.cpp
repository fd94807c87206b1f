/*
 * Sets up the title of the settings screen, its colours, the action of the home button and the
 * version text. Title and version are set once, at creation, and go by how the device is held at
 * that moment. Colours and home action come through SetStyle and SetConfiguration, and each later
 * call replaces them.
 */
#include "settings/screen/SettingsHeader.h"

#include "device/HardwareManager.h"
#include "device/Utils.h"

namespace game
{
ENGINE_FIELDS(SettingsHeader, m_Background, m_TitleText, m_LandscapeLocalizationKey, m_PortraitLocalizationKey, m_HomeButtonFlowEffect)
ENGINE_FIELDS(SettingsVersionText, m_Text)

namespace
{
constexpr int PORTRAIT_FONT_SIZE = 28;
}

void SettingsHeader::OnCreate()
{
    // An empty key for this way of holding the device leaves the title's own key in place.
    const std::string& key = HardwareManager::Instance()->IsPortrait() ? m_PortraitLocalizationKey : m_LandscapeLocalizationKey;
    if (m_TitleText && !key.empty())
        m_TitleText->SetLocalizationKey(key);
}

void SettingsHeader::SetStyle(Ref<PUIStyleResource> style)
{
    if (m_Background)
        m_Background->SetColour(style->NeutralColor());
    if (m_TitleText)
        m_TitleText->SetColour(style->PrimaryColor());
}

void SettingsHeader::SetConfiguration(Ref<SettingsConfiguration> configuration)
{
    if (configuration && m_HomeButtonFlowEffect)
        m_HomeButtonFlowEffect->SetAction(configuration->HomeButtonFlowAction());
}

void SettingsVersionText::OnCreate()
{
    const std::string version = Utils::GetVersionLabelString();
    if (!m_Text || version.empty())
        return;
    m_Text->SetValue(version);
    // Otherwise the text keeps the font size it came with.
    if (HardwareManager::Instance()->IsPortrait())
        m_Text->SetFontData(&sFontData::m_FontSize, PORTRAIT_FONT_SIZE);
}
}
