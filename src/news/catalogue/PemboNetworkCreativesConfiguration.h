#pragma once

#include "news/catalogue/ConfigURIs.h"
#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// The catalogue of the maker's other games: names, store keys, pictures and films of each.
class PemboNetworkCreativesConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(PemboNetworkCreativesConfiguration, FilterableConfiguration)

public:
    static constexpr const char* CONFIG_FILENAME = "PemboNetworkCreatives";

    // How large films are in some countries.
    struct Tier
    {
        std::string Resolution;
        std::vector<std::string> Countries;

        static Tier FromHashTable(const Hashtable& table);
        // Films of the player's country are asked for in their size.
        static void ApplyQualityTier(ConfigURIs& videos);
    };

    // One game.
    struct AppMetadata
    {
        // Its code.
        std::string Name;
        std::string Brand, StoreKey;
        // Its whole name, and that in two lines.
        std::string EndCardText, AppNameLine1, AppNameLine2;
        // A page to open in place of the one in the store.
        std::string Url;
        // A tap asks first whether the child would like to play it.
        bool CheckUserInterest = false;
        // It is shown without the maker's headline.
        bool HidePemboBranding = false;
        ConfigURIs ImageURIInfo, BannerURIInfo, ScreenshotURIInfo, VideoURIInfo, LogoURIInfo, IconURIInfo;

        // The one drawn last of each kind. Draw once and keep it: the next draw may name another.
        const std::string& ImageURI() const { return ImageURIInfo.WeightSelectedURI; }
        const std::string& BannerURI() const { return BannerURIInfo.WeightSelectedURI; }
        const std::string& ScreenshotURI() const { return ScreenshotURIInfo.WeightSelectedURI; }
        const std::string& VideoURI() const { return VideoURIInfo.WeightSelectedURI; }
        const std::string& LogoURI() const { return LogoURIInfo.WeightSelectedURI; }
        const std::string& IconURI() const { return IconURIInfo.WeightSelectedURI; }
        static const std::string& SetWeightSelectedURI(ConfigURIs& info);

        static AppMetadata FromHashTable(const Hashtable& table);
    };
    // Whoever has one keeps it over a new catalogue.
    using AppMetadataRef = std::shared_ptr<AppMetadata>;

    std::string Key() const override { return CONFIG_FILENAME; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // None for an unknown code, and before there is a catalogue.
    static AppMetadataRef GetAppMetadata(std::string_view app);
    // In the order of the catalogue.
    static const std::vector<AppMetadataRef>& AppNames();
    // Where the maker's own headlines lie; it ends with a slash.
    static const std::string& HubUIAssetPath();
};
using AppMetadataRef = PemboNetworkCreativesConfiguration::AppMetadataRef;
}
