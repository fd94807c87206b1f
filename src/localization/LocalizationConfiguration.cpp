/*
 * Reads from a JSON document which locales are supported and which stand in for others, and
 * answers questions about both. GetFallbacks builds an ordered chain of locales, and
 * GetSupportedLocale takes the first supported one from it. The text overrides are a configuration
 * of their own, held here; an update of them is passed on as an update of this one, so listeners
 * need to watch only this object.
 */
#include "localization/LocalizationConfiguration.h"

#include <algorithm>
#include <set>

namespace game
{
ENGINE_FIELDS(LocalizationConfiguration)

namespace
{
bool Has(const std::vector<Locale>& locales, const Locale& locale) { return std::ranges::find(locales, locale) != locales.end(); }

void AddIfNew(std::vector<Locale>& locales, const std::optional<Locale>& locale)
{
    if (locale && !Has(locales, *locale))
        locales.push_back(*locale);
}

// A member of another type counts as missing, so both cases give the fallback value.
template <class T>
T MemberOr(const Hashtable& table, std::string_view key, T otherwise)
{
    const JsonValue* const member = table.Find(key);
    const T* const value = member ? member->As<T>() : nullptr;
    return value ? *value : otherwise;
}
}

void LocalizationConfiguration::OnCreate()
{
    Super::OnCreate();
    m_Overrides = MakeAsset<OverridesConfiguration>();
    // Attached before Load, so that an update raised while loading is already passed on.
    m_Overrides->Updated.Add(this, &LocalizationConfiguration::OnOverridesUpdated);
    m_Overrides->Load();
}

void LocalizationConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    m_DefaultLocale = Locale::Parse(MemberOr(values, "DefaultLocale", std::string("en")));
    m_LocaleFallbacks = ToTexts(MemberOr(values, "LocaleFallbacks", Hashtable()));
    m_CustomFallbacks = ToTexts(MemberOr(values, "CustomFallbacks", Hashtable()));
    // Emptied first, because a document can be loaded again and must replace the old list, not add
    // to it.
    m_SupportedLocales.clear();
    for (const std::string& tag : values.GetTexts("SupportedLocales"))
        AddIfNew(m_SupportedLocales, Locale::Parse(tag));
}

bool LocalizationConfiguration::IsSupported(const Locale& locale) const { return Has(m_SupportedLocales, locale); }

std::optional<Locale> LocalizationConfiguration::GetSupportedLocale(const Locale& locale) const
{
    for (const Locale& candidate : GetFallbacks(locale))
        if (IsSupported(candidate))
            return candidate;
    return {};
}

// The locale itself is always first, so a supported locale resolves to itself. AddIfNew keeps the
// chain free of duplicates, which also ends the last loop when custom fallbacks point at each
// other. That loop goes by index because push_back may move the elements.
std::vector<Locale> LocalizationConfiguration::GetFallbacks(const Locale& locale) const
{
    std::vector<Locale> chain{locale};
    // Fallbacks may lead in a circle.
    std::set<std::string> followed;
    // With a to b and b to a, the walk from a follows b, then a, and stops when b comes up again;
    // the chain is then a, b.
    for (auto next = m_LocaleFallbacks.find(locale.ID()); next != m_LocaleFallbacks.end() && followed.insert(next->second).second;
         next = m_LocaleFallbacks.find(next->second))
        AddIfNew(chain, Locale::Parse(next->second));

    AddIfNew(chain, Locale(locale.GetLanguage(), {}, locale.GetScript()));
    AddIfNew(chain, Locale(locale.GetLanguage(), locale.GetRegion()));
    AddIfNew(chain, Locale(locale.GetLanguage()));

    // The chain grows on the way, and what is added may lead further.
    for (std::size_t i = 0; i < chain.size(); ++i)
        if (const auto last = m_CustomFallbacks.find(chain[i].ID()); last != m_CustomFallbacks.end())
            AddIfNew(chain, Locale::Parse(last->second));
    return chain;
}
}
