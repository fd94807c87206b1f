#pragma once

#include <string>

namespace game
{
// Asks the device about the player's account with the app store.
struct AndroidLocalizationInterop
{
    // Empty when it is unknown.
    static std::string GetCountryCode();
    // "XXX" when it is unknown.
    static std::string GetCurrencyCode();
    // In the currency of the account.
    static std::string FormatCurrencyString(double value);
};
}
