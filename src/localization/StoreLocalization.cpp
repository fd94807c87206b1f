/*
 * Keeps one StoreLocale per run and tells listeners when it changes. The launch hook runs
 * Initialize before the first scene; Initialize and Refresh both ask the Android side and hand the
 * codes to Change, which alone replaces the stored locale.
 */
#include "localization/StoreLocalization.h"

#include "engine/data/Characters.h"
#include "engine/scene/LaunchHook.h"
#include "localization/AndroidLocalizationInterop.h"

namespace game
{
namespace
{
struct sState
{
    StoreLocale m_Locale{std::string(StoreLocalization::UNKNOWN_COUNTRY_CODE), std::string(StoreLocalization::UNKNOWN_CURRENCY_CODE)};
    Event<StoreLocale> m_LocaleChanged;
};
PerRun<sState> s_State;

const LaunchHook s_Launch(eLaunch::BEFORE_FIRST_SCENE, &StoreLocalization::Initialize);

std::string KnownOr(const std::string& code, std::string_view otherwise) { return code.empty() ? std::string(otherwise) : code; }
}

const StoreLocale& StoreLocalization::GetLocale() { return s_State->m_Locale; }
Event<StoreLocale>& StoreLocalization::LocaleChanged() { return s_State->m_LocaleChanged; }

void StoreLocalization::Initialize()
{
    // Country and currency go through Change one after the other, so listeners can hear twice:
    // from XX/XXX, first US/XXX, then US/USD.
    Change(KnownOr(AndroidLocalizationInterop::GetCountryCode(), GetLocale().CountryCode()), GetLocale().CurrencyCode());
    Change(GetLocale().CountryCode(), AndroidLocalizationInterop::GetCurrencyCode());
}

void StoreLocalization::Refresh()
{
    // Here an empty country becomes XX, while Initialize keeps the present one.
    Change(ToUpper(KnownOr(AndroidLocalizationInterop::GetCountryCode(), UNKNOWN_COUNTRY_CODE)),
           ToUpper(AndroidLocalizationInterop::GetCurrencyCode()));
}

void StoreLocalization::Change(const std::string& countryCode, const std::string& currencyCode)
{
    if (countryCode == GetLocale().CountryCode() && currencyCode == GetLocale().CurrencyCode())
        return;
    // Stored before the event is raised, so a listener that calls GetLocale sees the new values.
    s_State->m_Locale = StoreLocale(countryCode, currencyCode, &AndroidLocalizationInterop::FormatCurrencyString);
    LocaleChanged().Raise(GetLocale());
}
}
