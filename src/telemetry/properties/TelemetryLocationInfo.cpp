/*
 * Finds the device's region and remembers the currency of the player's store. Initialize takes the
 * store's present locale and follows its changes; a known currency is saved and announced through
 * InfoChanged. GetStoreLocation prefers the saved currency, so it can answer before the store
 * does.
 */
#include "telemetry/properties/TelemetryLocationInfo.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"
#include "localization/StoreLocalization.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
// The class has only static functions, so this object stands in as the owner of the handler on the
// store and carries the event.
struct sFollower : Object
{
    ~sFollower() override = default;
    Event<> m_InfoChanged;
};
PerRun<std::unique_ptr<sFollower>> s_Follower([] { return std::make_unique<sFollower>(); });
}

Event<>& TelemetryLocationInfo::InfoChanged() { return (*s_Follower)->m_InfoChanged; }

void TelemetryLocationInfo::Initialize()
{
    StoreLocalization::LocaleChanged().Add(s_Follower->get(), [](const StoreLocale& locale) { OnStoreLocaleChanged(locale); });
    // The locale may have been set before the handler was added, so the present one is taken too.
    OnStoreLocaleChanged(StoreLocalization::GetLocale());
}

std::string TelemetryLocationInfo::GetNativeCountryCode()
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->SystemLocale() : std::nullopt;
    return locale ? locale->GetRegion().GetTag() : Locations::UNKNOWN;
}

std::string TelemetryLocationInfo::GetStoreLocation()
{
    // The empty default shows that nothing is saved, and the store's present currency is used.
    const std::string saved = GetPrePurchaseStoreLocation("");
    return saved.empty() ? StoreLocalization::GetLocale().CurrencyCode() : saved;
}

std::string TelemetryLocationInfo::GetPrePurchaseStoreLocation(const std::string& defaultLocation)
{
    // Asking must not create the save manager.
    return SaveManager::IsInstanceNull() ? defaultLocation
                                         : SaveManager::Instance()->Load(Keys::STORE_LOCATION_PRE_PURCHASE, defaultLocation);
}

void TelemetryLocationInfo::SetPrePurchaseStoreLocation(const std::string& location)
{
    // An empty location leaves the saved one in place, yet handlers are still told.
    if (!location.empty())
    {
        SaveManager::Instance()->Save(Keys::STORE_LOCATION_PRE_PURCHASE, location);
        SaveManager::Instance()->Save();
    }
    InfoChanged().Raise();
}

void TelemetryLocationInfo::OnStoreLocaleChanged(const StoreLocale& locale)
{
    // An unknown currency must not replace the last known one, and isn't announced.
    if (!locale.CurrencyCode().empty() && locale.CurrencyCode() != StoreLocalization::UNKNOWN_CURRENCY_CODE)
        SetPrePurchaseStoreLocation(locale.CurrencyCode());
}
}
