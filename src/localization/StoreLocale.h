#pragma once

#include <functional>
#include <string>

namespace game
{
// Where the player's account with the app store is at home, and what it pays with.
class StoreLocale
{
public:
    using CurrencyStringFormatter = std::function<std::string(double value)>;

    // Without a formatter, amounts are written as the system's language writes them.
    StoreLocale(std::string countryCode, std::string currencyCode, CurrencyStringFormatter currencyStringFormatter = {});

    // Two letters; StoreLocalization::UNKNOWN_COUNTRY_CODE as long as nobody knows.
    const std::string& CountryCode() const { return m_CountryCode; }
    // Three letters; StoreLocalization::UNKNOWN_CURRENCY_CODE as long as nobody knows.
    const std::string& CurrencyCode() const { return m_CurrencyCode; }
    std::string FormatCurrencyString(double value) const { return m_CurrencyStringFormatter(value); }

private:
    std::string m_CountryCode, m_CurrencyCode;
    CurrencyStringFormatter m_CurrencyStringFormatter;
};
}
