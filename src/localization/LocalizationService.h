#pragma once

#include "localization/IInterop.h"
#include "localization/ILocalizationService.h"
#include "localization/LocalizationConfiguration.h"
#include "localization/LocalizedFont.h"

namespace game
{
class IContentProvider;
class ITextProcessor;

// Chooses the language of the game and holds its texts. The player's choice counts first, then the device, then the default.
// A key has the text of the first locale in the chain of fallbacks that knows it.
class LocalizationService : public Object, public ILocalizationService
{
public:
    // Where two replace the same font in a locale, the later one counts. Without a platform the language of the device is unknown.
    explicit LocalizationService(const std::vector<LocalizedFont>& fonts = {});
    LocalizationService(const std::vector<LocalizedFont>& fonts, std::unique_ptr<const IInterop> platform);
    ~LocalizationService() override;

    std::optional<Locale> GetLocale() const override { return m_Locale; }
    void SetLocale(const Locale& locale) override;
    void SetPreferredLocale(const std::optional<Locale>& locale) override;
    std::optional<Locale> DefaultLocale() const override { return m_Configuration->DefaultLocale(); }
    std::vector<Locale> SupportedLocales() const override { return m_Configuration->SupportedLocales(); }
    std::optional<Locale> SystemLocale() const override;

    std::string FormatCurrency(const Locale& locale, double value) const override;
    std::vector<Locale> GetFallbacks(const Locale& locale) const override { return m_Configuration->GetFallbacks(locale); }
    const LocalizedFont* GetFont(const Locale& locale, Ref<Font> font) const override;

    std::string GetText(const std::string& key, const std::string& defaultValue) const override;
    std::string GetText(const std::string& key, const Locale& locale, const std::string& defaultValue) const override;

private:
    // Chooses the language anew, since what is known of the player or of the game has changed.
    void Refresh();
    void OnConfigurationUpdated(Ref<DynamicConfiguration>) { Refresh(); }
    TextTable LoadContent(const Locale& locale) const;
    std::string Find(const TextTable& table, const std::string& key, const Locale& locale, const std::string& defaultValue) const;

    Held<LocalizationConfiguration> m_Configuration;
    const std::vector<LocalizedFont> m_Fonts;
    std::unique_ptr<const IInterop> m_Platform;
    std::vector<std::unique_ptr<const ITextProcessor>> m_Processors;
    // The texts of later ones win.
    std::vector<std::unique_ptr<const IContentProvider>> m_ContentProviders;
    TextTable m_Content;
    std::optional<Locale> m_Locale;
};
}
