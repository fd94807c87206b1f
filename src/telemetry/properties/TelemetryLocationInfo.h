#pragma once

#include "engine/base/Event.h"

namespace game
{
class StoreLocale;

// Where the device and the player's account with the app store are at home, as the telemetry tells it.
class TelemetryLocationInfo
{
public:
    struct Keys
    {
        static constexpr const char* STORE_LOCATION_PRE_PURCHASE = "TelemetryLocationInfo_StoreLocation_PrePurchase";
    };
    struct Locations
    {
        static constexpr const char* UNKNOWN = "Unknown";
    };

    // From then on it follows the store.
    static void Initialize();
    // The store's home is known, be it new or not. Add handlers with AddOnce.
    static engine::Event<>& InfoChanged();

    // The region of the system's language, as its tag has it.
    static std::string GetNativeCountryCode();
    // The currency of the store: the last known one, or "XXX".
    static std::string GetStoreLocation();
    static std::string GetPrePurchaseStoreLocation(const std::string& defaultLocation);
    static void SetPrePurchaseStoreLocation(const std::string& location);

private:
    static void OnStoreLocaleChanged(const StoreLocale& locale);
};
}
