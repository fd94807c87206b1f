#pragma once

#include "localization/Locale.h"

namespace game
{
// The language that the player has chosen, or that was found for them at the first start. Kept with the saved values.
struct LocalePreferences
{
    static constexpr std::string_view PREFERRED_LOCALE = "Pembo.Localization.Configurations.UserPreferences.PreferredLocale";

    // None before the first start.
    static std::optional<Locale> PreferredLocale();
    static void SetPreferredLocale(const std::optional<Locale>& locale);
};
}
