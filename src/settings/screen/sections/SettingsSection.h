/*
 * Declares the base of the settings rows, which subclasses fill through four hooks: Initialize,
 * IsSectionEnabled and the pair for delegates.
 */
#pragma once

#include "settings/screen/ISettingsConfigurable.h"
#include "ui/toolkit/PUIExpandableSection.h"

namespace game
{
// A row of the settings. It is seen unless "DisabledSections" in Configs/Settings.json names it.
class SettingsSection : public PUIExpandableSection, public ISettingsConfigurable, public IPUIStylable
{
    ENGINE_CLASS(SettingsSection, PUIExpandableSection)

public:
    void SetConfiguration(Ref<SettingsConfiguration> configuration) override;
    void SetStyle(Ref<PUIStyleResource> style) override;
    // Shows as well as hides, whereas SetConfiguration only hides.
    void UpdateEnabledStatus() { SetSectionActive(IsSectionEnabled()); }

protected:
    void OnEnable() override;
    void OnDisable() override;

    // Runs at each SetConfiguration that finds the section enabled, so it has to bear being called
    // again.
    virtual void Initialize(Ref<SettingsConfiguration>) {}
    // An override asks the base class before it reads Configuration(), which may be null.
    virtual bool IsSectionEnabled() const;
    virtual void RegisterDelegates() {}
    // Has to remove whatever RegisterDelegates adds.
    virtual void UnregisterDelegates() {}

    Ref<SettingsConfiguration> Configuration() const { return m_Configuration; }

private:
    void SetSectionActive(bool isActive);
    void ScrollIntoView();

    std::string m_SectionId;
    Ref<RectTransform> m_SectionContainer;
    Ref<Image> m_Background;
    Ref<PUIText> m_Label;
    Ref<SettingsConfiguration> m_Configuration;
};
}
