/*
 * Uses the ID of the current locale as the key of the map, or an empty key without a service or
 * locale.
 */
#include "localization/LocalizedUrl.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"

namespace game
{
std::string LocalizedUrl::GetKey() const
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    return locale ? locale->ID() : "";
}
}
