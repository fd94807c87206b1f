#pragma once

#include "localization/Locale.h"
#include "localization/OverridesConfiguration.h"

namespace game
{
// Which languages the game speaks, and which ones stand in for others.
class LocalizationConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(LocalizationConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "Localization"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    const std::optional<Locale>& DefaultLocale() const { return m_DefaultLocale; }
    const std::vector<Locale>& SupportedLocales() const { return m_SupportedLocales; }
    bool IsSupported(const Locale& locale) const;
    // The first in its chain that is supported, if any.
    std::optional<Locale> GetSupportedLocale(const Locale& locale) const;

    // The locale itself and those that stand in for it, the best first: those that the document names, then the same language
    // with less said about it, then the last resorts of the document. So zh-Hant-TW leads to zh-Hant, zh-TW and zh.
    std::vector<Locale> GetFallbacks(const Locale& locale) const;
    TextTable GetOverrides(const Locale& locale) const { return m_Overrides->Get(locale.ID()); }

protected:
    void OnCreate() override;

private:
    void OnOverridesUpdated(Ref<DynamicConfiguration>) { Updated.Raise(this); }

    std::optional<Locale> m_DefaultLocale;
    std::vector<Locale> m_SupportedLocales;
    // From the ID of a locale to the tag of another.
    TextTable m_LocaleFallbacks, m_CustomFallbacks;
    Held<OverridesConfiguration> m_Overrides;
};
}
