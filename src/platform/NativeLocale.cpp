#include "platform/NativeLocale.h"

#include "engine/data/Locale.h"
#include "platform/Utils.h"

namespace game
{
std::string NativeLocale::GetCountryCode()
{
    const std::string country = Utils::GetUserCountry();
    return country.empty() ? engine::SystemLanguage() : country;
}
}
