#pragma once

#include "engine/Engine.h"
#include "localization/StoreLocale.h"

namespace game
{
// Knows the region of the player's account with the app store, which need not be that of the device: prices, offers and the
// question for a rating depend on it.
class StoreLocalization
{
public:
    static constexpr std::string_view UNKNOWN_COUNTRY_CODE = "XX";
    static constexpr std::string_view UNKNOWN_CURRENCY_CODE = "XXX";

    static const StoreLocale& GetLocale();
    // After each change, with what is known now.
    static Event<StoreLocale>& LocaleChanged();

    // Runs when the app starts. What the device does not know stays unknown.
    static void Initialize();
    // Asks the device again. What it does not know any more is unknown from now on.
    static void Refresh();

private:
    static void Change(const std::string& countryCode, const std::string& currencyCode);
};
}
