#pragma once

#include <functional>
#include <string_view>

namespace game
{
// Shows advertisements for the maker's other games, at the places and times that are meant for them. There are none yet.
class AdvertisementHelper
{
public:
    // Asked before each; the game sets its own rule. At first it answers yes.
    static std::function<bool()>& CanShowAdvertisements();

    static void PreloadAdvertisement([[maybe_unused]] std::string_view location, [[maybe_unused]] bool ignoreTimer = false) {}
    static void ShowAdvertisement([[maybe_unused]] std::string_view location, [[maybe_unused]] float reward = 0,
                                  [[maybe_unused]] std::string_view prefix = "", [[maybe_unused]] bool ignoreTimers = false)
    {
    }
    static bool IsAttemptingToShowAd() { return false; }
    // After each event that the game reports: some may show an advertisement. The prefix says which kind of event it is.
    static void ShowTelemetryInterstitial([[maybe_unused]] std::string_view eventName, [[maybe_unused]] std::string_view prefix) {}
    // Whether parents are to be told first.
    static bool ShouldShowAdvertisementWarning() { return false; }
    static int AdulthoodAge() { return 14; }
    // After the year of birth has changed.
    static void UpdateUnderageStatus() {}
    static bool IsUnderage() { return false; }
    // Whether parents may switch them off.
    static bool CanToggleAdvertisement() { return false; }
};
}
