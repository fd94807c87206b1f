#include "platform/NativeLocale.h"

#include "engine/data/Locale.h"
#include "engine/device/DeviceCalls.h"

namespace game
{
std::string NativeLocale::GetCountryCode()
{
    const auto country = engine::DeviceCalls::Ask<std::string>("com.NativeUtilities.Utils.Utils", "getUserCountry");
    return country.empty() ? engine::SystemLanguage() : country;
}
}
