/*
 * Keeps the preferred locale as its ID under a single key of the SaveManager; while there is no
 * SaveManager, reading gives none and writing does nothing.
 */
#include "localization/LocalePreferences.h"

#include "persistence/saving/SaveManager.h"

namespace game
{
std::optional<Locale> LocalePreferences::PreferredLocale()
{
    return SaveManager::IsInstanceNull() ? std::nullopt : Locale::Parse(SaveManager::Instance()->Load(PREFERRED_LOCALE, ""));
}

void LocalePreferences::SetPreferredLocale(const std::optional<Locale>& locale)
{
    if (!SaveManager::IsInstanceNull())
        SaveManager::Instance()->Save(PREFERRED_LOCALE, locale ? locale->ID() : "");
}
}
