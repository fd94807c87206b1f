/*
 * Holds a long text in several languages and gives out the one for the current locale. Loading
 * replaces what was held and joins the lines of each locale into one text, kept under the
 * document's key for it. Text() looks for the current ID, then for the default language.
 */
#include "settings/texts/LocalizedTextFileConfiguration.h"

#include "core/log/Depembo.h"
#include "core/singletons/CoreServices.h"
#include "localization/GetLocalizedText.h"
#include "localization/ILocalizationService.h"

namespace game
{
ENGINE_FIELDS(LocalizedTextFileConfiguration)
ENGINE_FIELDS(HelpAndFaqConfiguration)
ENGINE_FIELDS(UserAgreementConfiguration)

namespace
{
constexpr std::string_view LOG_TAG = "LocalizedTextFileConfiguration";

// A line for each element; what is no text leaves an empty one.
std::string JoinLines(const Hashtable& document)
{
    std::string text;
    const JsonValue* const lines = document.Find("Content");
    // The elements A, 7 and B give A, an empty line and B, each ended by a line break.
    for (const JsonValue& line : lines && lines->As<ArrayList>() ? *lines->As<ArrayList>() : ArrayList())
        text += (line.As<std::string>() ? *line.As<std::string>() : "") + "\n";
    return text;
}
}

void LocalizedTextFileConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    m_Content.clear();
    for (const auto& [locale, value] : document.Values())
        if (const Hashtable* const content = value.As<Hashtable>())
            m_Content[locale] = JoinLines(*content);
}

std::string LocalizedTextFileConfiguration::Title() const { return GetLocalizedText(TitleLocalizationKey(), ""); }

std::string LocalizedTextFileConfiguration::Text() const
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    const std::string id = locale ? locale->ID() : "";
    auto found = m_Content.find(id);
    // IDs have to match in full: with fr-CA as the locale, a text under fr doesn't count as found.
    if (found == m_Content.end())
    {
        // When no locale is known yet, the default is tried without a warning.
        if (locale)
            Depembo::LogWarning(LOG_TAG, "No localized content found for \"" + id + "\"; defaulting to \"" + DEFAULT_LANGUAGE_CODE + "\".");
        found = m_Content.find(DEFAULT_LANGUAGE_CODE);
    }
    if (found != m_Content.end())
        return found->second;
    // Reached only when the default language has no text either; the caller then gets an empty
    // one.
    Depembo::LogError(LOG_TAG, "No content found for " + id);
    return {};
}
}
