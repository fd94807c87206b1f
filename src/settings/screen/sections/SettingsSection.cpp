/*
 * Gives the settings rows what they share: configuration, visibility, delegates and colours.
 * SetConfiguration stores the configuration, then either calls the subclass's Initialize or hides
 * the row. OnEnable and OnDisable add and remove the delegates, with the subclass's own in
 * RegisterDelegates and UnregisterDelegates.
 */
#include "settings/screen/sections/SettingsSection.h"

#include "ui/toolkit/PUIAutoScroller.h"

namespace game
{
ENGINE_FIELDS(SettingsSection, m_SectionId, m_SectionContainer, m_Background, m_Label)

void SettingsSection::OnEnable()
{
    Super::OnEnable();
    RegisterDelegates();
    if (m_Expandable)
        m_Expandable->Opened.AddOnce(this, &SettingsSection::ScrollIntoView);
}

void SettingsSection::OnDisable()
{
    Super::OnDisable();
    UnregisterDelegates();
    if (m_Expandable)
        m_Expandable->Opened.Remove(this, &SettingsSection::ScrollIntoView);
}

// What has opened below the edge of the screen would be missed.
void SettingsSection::ScrollIntoView()
{
    if (const Ref<PUIAutoScroller> list = Owner()->GetAbove<PUIAutoScroller>())
        list->OnFollow(Owner());
}

void SettingsSection::SetConfiguration(Ref<SettingsConfiguration> configuration)
{
    // Stored first, because the check below reads it. The base class's check fails on a null
    // configuration, so Initialize doesn't get one as long as overrides ask the base class too.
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
