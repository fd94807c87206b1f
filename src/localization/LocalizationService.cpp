/*
 * Picks a supported locale, loads its texts into one merged table and answers requests for texts
 * and fonts. A finished cloud read or an updated configuration leads to Refresh, which chooses a
 * locale and hands it to SetLocale; that one loads the table and then tells the listeners. Lookups
 * in the current locale use the held table, while those in another locale build a table for that
 * call. Font and text lookups both follow the chain of fallbacks from the configuration.
 */
#include "localization/LocalizationService.h"

#include "core/log/Depembo.h"
#include "localization/AndroidInterop.h"
#include "localization/JsonContentProvider.h"
#include "localization/LocalePreferences.h"
#include "localization/SegmentationProcessor.h"
#include "localization/XmlContentProvider.h"
#include "persistence/cloud/CloudSaving.h"

#include <ranges>

namespace game
{
namespace
{
constexpr std::string_view DEBUG_TAG = "Localization";
// Read last in its folder, so that it wins.
constexpr const char* MAIN_TABLE = "strings";
}

LocalizationService::LocalizationService(const std::vector<LocalizedFont>& fonts)
    : LocalizationService(fonts, std::make_unique<AndroidInterop>())
{
}

LocalizationService::LocalizationService(const std::vector<LocalizedFont>& fonts, std::unique_ptr<const IInterop> platform)
    : m_Configuration(MakeAsset<LocalizationConfiguration>()), m_Fonts(fonts), m_Platform(std::move(platform))
{
    // Processors and providers must be in place before the configuration loads, since an update
    // leads through Refresh to LoadContent, which uses them.
    m_Processors.push_back(std::make_unique<SegmentationProcessor>());
    m_ContentProviders.push_back(std::make_unique<XmlContentProvider>());
    m_ContentProviders.push_back(std::make_unique<JsonContentProvider>());
    // The account knows what the player has chosen on another device.
    CloudSaving::ReadComplete(this, [this] { Refresh(); });
    // Finds the first language, too.
    m_Configuration->Updated.Add(this, &LocalizationService::OnConfigurationUpdated);
    m_Configuration->Load();
}

LocalizationService::~LocalizationService() = default;

// If no candidate has a supported locale, the current language and texts stay as they are.
// Otherwise SetLocale runs even when the locale is the same, which is how changed overrides get
// into the held table.
void LocalizationService::Refresh()
{
    const auto preferred = LocalePreferences::PreferredLocale();
    for (const auto& candidate : {preferred, SystemLocale(), DefaultLocale()})
        if (const auto supported = candidate ? m_Configuration->GetSupportedLocale(*candidate) : std::nullopt)
        {
            // A saved preference is never replaced here, even if it is unsupported and the
            // device's language is used for now. It can count again once the configuration
            // supports it.
            if (!preferred)
                SetPreferredLocale(supported);
            return SetLocale(*supported);
        }
}

// Changes the language without saving it as the preference. The default locale is not tried here;
// without a supported fallback, nothing changes.
void LocalizationService::SetLocale(const Locale& locale)
{
    const auto supported = m_Configuration->GetSupportedLocale(locale);
    if (!supported)
        return Depembo::LogError(DEBUG_TAG, "Locale unsupported: \"" + locale.ID() + "\". Fallback cannot be determined.");
    if (!(*supported == locale))
        Depembo::LogWarning(DEBUG_TAG, "Locale unsupported: \"" + locale.ID() + "\". Using fallback: \"" + supported->ID() + "\".");
    // Locale and texts are both replaced before the event, so a listener that calls GetText gets
    // the new language.
    m_Locale = supported;
    m_Content = LoadContent(*m_Locale);
    Depembo::Log(DEBUG_TAG, "Locale set: \"" + m_Locale->ID() + "\".");
    // One screen that fails must not leave the others in the old language.
    LocaleUpdated.RaiseGuarded("LocaleUpdated", *m_Locale);
}

void LocalizationService::SetPreferredLocale(const std::optional<Locale>& locale) { LocalePreferences::SetPreferredLocale(locale); }

std::optional<Locale> LocalizationService::SystemLocale() const { return m_Platform ? m_Platform->CurrentLocale() : std::nullopt; }

std::string LocalizationService::FormatCurrency(const Locale& locale, double value) const
{
    return m_Platform ? m_Platform->FormatCurrency(locale, value) : "";
}

const LocalizedFont* LocalizationService::GetFont(const Locale& locale, Ref<Font> font) const
{
    // The locale is the outer loop, so a font for a closer locale beats a later entry for a more
    // distant one. The pointer leads into m_Fonts and is valid as long as the service.
    for (const Locale& candidate : GetFallbacks(locale))
        for (const LocalizedFont& replacement : std::views::reverse(m_Fonts))
            if (replacement.Replaces(font, candidate))
                return &replacement;
    return nullptr;
}

std::string LocalizationService::GetText(const std::string& key, const std::string& defaultValue) const
{
    return m_Locale ? Find(m_Content, key, *m_Locale, defaultValue) : defaultValue;
}

std::string LocalizationService::GetText(const std::string& key, const Locale& locale, const std::string& defaultValue) const
{
    // For a locale other than the current one, all of its content is loaded for this single text,
    // so repeated calls are costly.
    return m_Locale == locale ? GetText(key, defaultValue) : Find(LoadContent(locale), key, locale, defaultValue);
}

std::string LocalizationService::Find(const TextTable& table, const std::string& key, const Locale& locale,
                                      const std::string& defaultValue) const
{
    const auto found = table.find(key);
    if (found == table.end())
    {
        // Whoever brings no default only asks whether there is a text.
        if (!defaultValue.empty())
            Depembo::LogWarning(DEBUG_TAG, "There is no text for \"" + key + "\".");
        return defaultValue;
    }
    // Works on a copy, so the table keeps the unprocessed text. Processors are chosen by the
    // requested locale, even when the text came from a fallback; a default value is returned
    // unprocessed.
    std::string text = found->second;
    for (const auto& processor : m_Processors)
        if (processor->IsSupported(locale))
            text = processor->Process(std::move(text));
    return text;
}

TextTable LocalizationService::LoadContent(const Locale& locale) const
{
    TextTable content;
    // Goes from the most distant fallback to the locale itself, so that closer texts replace the
    // others. For zh-Hant-TW, zh is merged before zh-Hant, and zh-Hant-TW comes last.
    for (const Locale& from : std::views::reverse(GetFallbacks(locale)))
    {
        for (const auto& provider : m_ContentProviders)
        {
            Merge(content, provider->GetStrings(from));
            Merge(content, provider->GetStrings(from, MAIN_TABLE));
        }
        // Overrides beat the provided texts of their own locale, but not those of a closer one: an
        // override for "pt" loses to a provided text for "pt-BR".
        Merge(content, m_Configuration->GetOverrides(from));
    }
    return content;
}
}
