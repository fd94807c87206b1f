/*
 * Ties a toggle to a locale, then fits its font and telemetry to it.
 */
#include "settings/screen/sections/LanguageToggleButton.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"
#include "localization/LocalizedFont.h"
#include "ui/toolkit/TelemetryButtonEffect.h"

namespace game
{
ENGINE_FIELDS(LanguageToggleButton)

void LanguageToggleButton::SetLocale(const Locale& locale)
{
    m_Locale = locale;
    const auto localization = CoreServices::Get<ILocalizationService>();
    // Without the service, or a font from it, the present font stays.
    if (const LocalizedFont* const font = localization ? localization->GetFont(locale, GetFont()) : nullptr)
        SetFont(font->m_Font);
    // Takes the text as it is now; one set later isn't copied.
    if (const Ref<TelemetryButtonEffect> telemetry = Get<TelemetryButtonEffect>())
        telemetry->Parameters()["Localization"] = GetTextValue();
}
}
