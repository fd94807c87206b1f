#include "settings/screen/sections/SettingsSection.h"

namespace game
{
ENGINE_FIELDS(SettingsSection, m_SectionId, m_SectionContainer, m_Background, m_Label)

void SettingsSection::OnEnable()
{
    Super::OnEnable();
    RegisterDelegates();
}

void SettingsSection::OnDisable()
{
    Super::OnDisable();
    UnregisterDelegates();
}

void SettingsSection::SetConfiguration(Ref<SettingsConfiguration> configuration)
{
    m_Configuration = configuration;
    if (IsSectionEnabled())
        Initialize(configuration);
    else
        SetSectionActive(false);
}

bool SettingsSection::IsSectionEnabled() const { return m_Configuration && m_Configuration->IsSectionEnabled(m_SectionId); }

void SettingsSection::SetSectionActive(bool isActive)
{
    if (m_SectionContainer)
        m_SectionContainer->Owner()->SetActive(isActive);
}

void SettingsSection::SetStyle(Ref<PUIStyleResource> style)
{
    if (!style)
        return;
    if (m_Background)
        m_Background->SetColour(style->NeutralColor());
    if (m_Label)
        m_Label->SetColour(style->ButtonTextColors().m_Normal);
}
}
