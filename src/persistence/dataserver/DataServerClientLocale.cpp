/*
 * Keeps a code in memory and in the SaveManager through one getter and one setter, in which
 * CountryCodes::UNKNOWN stands for a missing code.
 */
#include "persistence/dataserver/DataServerClientLocale.h"

#include "persistence/dataserver/CountryCodes.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
const std::string& DataServerClientLocale::Get(std::string& held, const char* saveKey)
{
    // An unknown code isn't final: each call asks the SaveManager again until a known one is
    // there.
    if (!held.empty() && held != CountryCodes::UNKNOWN)
        return held;
    if (!SaveManager::IsInstanceNull())
        held = SaveManager::Instance()->Load(saveKey, std::string(CountryCodes::UNKNOWN));
    if (held.empty())
        held = CountryCodes::UNKNOWN;
    return held;
}

void DataServerClientLocale::Set(std::string& held, const char* saveKey, const std::string& code)
{
    const std::string known = code.empty() ? std::string(CountryCodes::UNKNOWN) : code;
    // std::exchange stores the new code and returns the old one, so setting the same code twice
    // saves it once.
    if (std::exchange(held, known) != known && !SaveManager::IsInstanceNull())
        SaveManager::Instance()->Save(saveKey, known);
}

bool DataServerClientLocale::IsGdprComplianceRequired(const std::vector<std::string>& countryCodes)
{
    return std::ranges::any_of(countryCodes, CountryCodes::IsGdpr);
}

bool DataServerClientLocale::IsUnknownCountryCode(std::string_view countryCode) { return countryCode == CountryCodes::UNKNOWN; }
}
