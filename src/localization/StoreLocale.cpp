/*
 * Stores the account's country and currency together with the function that writes amounts.
 */
#include "localization/StoreLocale.h"

#include "engine/data/Format.h"

namespace game
{
StoreLocale::StoreLocale(std::string countryCode, std::string currencyCode, CurrencyStringFormatter currencyStringFormatter)
    : m_CountryCode(std::move(countryCode)), m_CurrencyCode(std::move(currencyCode)),
      m_CurrencyStringFormatter(std::move(currencyStringFormatter))
{
    // The member is tested because the parameter has been moved from. Calling an empty
    // std::function would throw in FormatCurrencyString.
    if (!m_CurrencyStringFormatter)
        m_CurrencyStringFormatter = [](double value) { return engine::Format("{0:C}", value); };
}
}
