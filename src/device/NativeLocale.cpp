/*
 * Takes the system's language when the device gives no country.
 */
#include "device/NativeLocale.h"

#include "device/Utils.h"
#include "engine/data/Locale.h"

namespace game
{
std::string NativeLocale::GetCountryCode()
{
    const std::string country = Utils::GetUserCountry();
    return country.empty() ? engine::SystemLanguage() : country;
}
}
