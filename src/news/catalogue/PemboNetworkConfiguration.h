#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// The maker's games by the ids that the device knows them by, each with its code of three letters. "RTK" is this one.
struct PemboStudiosAndroidPackageIds
{
    using Map = std::map<std::string, std::string, std::less<>>;
    // Documents add to it for the rest of the run.
    static Map& DEFAULT_PACKAGE_MAPPING();
};

// Where the maker's network has its pictures and films, and a few measures of its own.
class PemboNetworkConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(PemboNetworkConfiguration, FilterableConfiguration)

public:
    static constexpr const char* CONFIG_FILENAME = "PemboNetwork";

    std::string Key() const override { return CONFIG_FILENAME; }
    void LoadFromJsonFile(const JSONFile& document) override;

    bool Enabled() const { return m_Enabled; }
    // For the links of one of the stores.
    const std::string& ProviderToken() const { return m_ProviderToken; }
    // "{0}" stands for the name of a picture or film.
    const std::string& BaseURI() const { return m_BaseUri; }
    // Seconds in the background, after which the return counts as a start.
    double ResumeLaunchInterval() const { return m_ResumeLaunchInterval; }
    // Empty before the first document.
    static const PemboStudiosAndroidPackageIds::Map& PackageIdMap();

    // This game among its sisters, and how its store links begin.
    static std::string ProjectID();
    static std::string CampaignTokenPrefix() { return "PN_" + ProjectID(); }

private:
    bool m_Enabled = false;
    std::string m_ProviderToken, m_BaseUri;
    double m_ResumeLaunchInterval = 3600;
};
}
