#pragma once

#include "engine/Engine.h"

namespace game
{
class CachedDownloadRequest;

// Gathers what happens while the card with the maker's other games is open, and tells it when the card opens, when a game is tapped,
// and when it closes. Whatever nobody has said by then counts as unknown.
class UserActivity
{
public:
    static constexpr const char* UNKNOWN = "Unknown";
    static constexpr const char* NO_TAP = "NoTap";

    static void AddToHubTelemery(const std::string& key, std::string value);
    // Empty when nobody has said it.
    static std::string GetValueForKey(std::string_view key);
    // A game's code and the name of its picture or film. Of those that were tapped the last one counts; a film is shown alone.
    static void CreativesTapped(const std::string& app, const std::string& asset);
    static void CreativesDisplayed(const std::string& app, const std::string& asset, bool isVideo);
    // A store was opened.
    static void PromptStore(const std::string& campaignToken);
    static void AddHubButtonAppTappedPosition(const std::string& position);
    // How the picture came that was loaded last; none when it was there already.
    static void SetCDNAnalytics(Ref<CachedDownloadRequest> request);

    static std::string ListOfInstalledApps();
    // Cards that came by themselves in this run.
    static std::string GetCurrentSessionInterstitialCount();

    static void OpenHub();
    static void OpenInterstitial();
    static void TapCTAPNHub();
    static void CloseHub();
    static void CloseInterstitial();
};
}
