#pragma once

#include "core/json/JsonValue.h"
#include "engine/Engine.h"
#include "telemetry/player/PemboNetworkTracking.h"

namespace game
{
class IPemboNetworkUser
{
public:
    virtual ~IPemboNetworkUser() = default;
    virtual const std::string& PemboNetworkID() const = 0;
};

// The player as the maker's games know him: an id, and a record of when and how often he has played.
class PemboNetworkUser : public Object, public IPemboNetworkUser
{
public:
    // The record is saved under the first. The second says that the game has been on this device before.
    static constexpr const char* PEMBO_NETWORK_TELEMETRY_SAVE_KEY = "PemboNetwork";
    static constexpr const char* PEMBO_NETWORK_INSTALLED_KEY = "PemboNetworkFirstInstall";

    // None until the maker's network has read what was saved.
    static Ref<PemboNetworkUser> Current();
    static void LoadCurrent();
    // Whether another of the maker's games is on this device, by its code.
    static bool IsAppInstalled(std::string_view app);

    // With what was saved.
    PemboNetworkUser();

    const std::string& PemboNetworkID() const override { return m_PemboNetworkID; }
    void SetPemboNetworkID(std::string id) { m_PemboNetworkID = std::move(id); }
    PemboNetworkTracking& UserTelemetry() { return m_UserTelemetry; }

    // What a store link tells of him: where he lives, and how much he has spent.
    static std::string PlayerTierByLocale();
    std::string PlayerSpendingTier() const;

    // In this order, at the start: the record counts this launch; then the telemetry hears of him.
    void InitializeUserTelemetry(const std::string& projectID);
    void BuildUserProperties();
    void CountAdSeen();

    void SaveTelemetry() const;
    static void SetUserProperty(const std::string& key, const std::string& value);

private:
    void LoadRecord();
    void LoadTelemetryData();
    void OnAccountRead();
    // By the store.
    void OnSearchAdResultReceived(const Hashtable& details, bool userClickedSearchAd);

    std::string m_PemboNetworkID;
    PemboNetworkTracking m_UserTelemetry;
};
}
