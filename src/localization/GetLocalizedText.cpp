/*
 * Asks the localization service for a text, and gives the caller's default when there is no
 * service or the key is empty.
 */
#include "localization/GetLocalizedText.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"

namespace game
{
std::string GetLocalizedText(const std::string& key, const std::string& defaultValue)
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    return localization && !key.empty() ? localization->GetText(key, defaultValue) : defaultValue;
}
}
