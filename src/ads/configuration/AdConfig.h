#pragma once

#include "core/json/JsonValue.h"

namespace game
{
// What a service may show, and where.
class AdConfig
{
public:
    // Spelled as the documents have them.
    enum class AdType
    {
        None,
        Interstitial,
        Video,
        Banner,
        Reward,
        HubButton,
    };
    enum class eCurrencyType
    {
        None,
        Coins,
        Time,
    };

    // One advertisement of a service at one place.
    struct AdEntry
    {
        // Only for requests with this prefix; for all when it is empty.
        std::string LocationPrefix;
        std::string Location = "Default";
        std::string Id;
        std::string Type = "Video";
        int Orientation = 0;
        // Seconds without a close key.
        int CloseButtonTimer = 5;
        // The lowest is tried first.
        int Priority = 0;
        bool UseAgeGate = false;
        bool ShowRewardGate = true;
        // A grown-up is asked for before a store.
        bool ShowExitGate = true;
        bool ShowCloseButton = true;
        bool CloseAutomatically = true;
        bool UseBumperPage = false;
        int ConfigLocation = 1;
        bool CanSmallClick = true;
        // Shown even when the parents have switched advertisements off.
        bool IsWhiteListed = false;
        // At every so many attempts; 0 never.
        int PaidFrequency = 0;
        int UnpaidFrequency = 0;
        int SecondsBetweenInterstitials = 0;
        bool Enabled = false;
        std::string EntryPoint = "Default";
        // Saved values that must be as they stand here.
        Hashtable RequiredKeys;
        int CurrencyValue = 0;
        std::string CurrencyType = "None";
        // Of those with a reward; 0 for no limit.
        int MaxAdsPerDay = 0;

        static AdEntry FromHashtable(const Hashtable& table);
        bool CheckRequiredKeys() const;
        // For developers, in a fixed order.
        std::vector<std::pair<std::string, JsonValue>> ToList() const;
        Hashtable ToHashtable() const;

        // None for a type that there isn't.
        AdConfig::AdType AdType() const;

        bool operator==(const AdEntry&) const = default;
    };
    using Entries = std::vector<AdEntry>;
};
}
