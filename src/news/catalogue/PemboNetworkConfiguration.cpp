/*
 * Reads the network's settings from a document and keeps the table from package ids to game codes.
 * The settings belong to the object, while the table and the mark that a document was read are
 * shared. The table has its defaults from the start, but PackageIdMap shows it only once a
 * document with values has been loaded.
 */
#include "news/catalogue/PemboNetworkConfiguration.h"

#include "news/PemboNetworkInitializer.h"
#include "persistence/configuration/ReadSetting.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkConfiguration)

namespace
{
using Map = PemboStudiosAndroidPackageIds::Map;

constexpr const char* PROVIDER_TOKEN = "915064";
constexpr const char* BASE_URI = "https://packaged.invalid/prod/{0}";
constexpr double RESUME_LAUNCH_INTERVAL = 3600;

PerRun<Map> s_Packages(
    []
    {
        return Map{{"com.pembo.railtots", "RTK"}, {"com.pembo.froggalosh", "FGL"},  {"com.pembo.tumblebake", "TBK"},
                   {"com.pembo.cluckaby", "CKB"}, {"com.pembo.rocketoddle", "RKD"}, {"com.pembo.zinquack", "ZNQ"},
                   {"com.pembo.blubwick", "BLW"}, {"com.pembo.trundlemole", "TRM"}};
    });
PerRun<bool> s_IsLoaded;
}

Map& PemboStudiosAndroidPackageIds::DEFAULT_PACKAGE_MAPPING() { return *s_Packages; }

const Map& PemboNetworkConfiguration::PackageIdMap()
{
    // Static, since a reference to it is returned.
    static const Map NONE;
    return *s_IsLoaded ? *s_Packages : NONE;
}

std::string PemboNetworkConfiguration::ProjectID() { return PemboNetworkSettings::Get()->ProjectID(); }

void PemboNetworkConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document changes nothing: the network stays off, if it was, and the table hidden.
    if (values.empty())
        return;
    // On unless the document says otherwise, though the member is false until one is read.
    m_Enabled = ReadSetting(values, "Enabled", true);
    m_ProviderToken = values.GetText("ProviderToken", PROVIDER_TOKEN);
    m_BaseUri = values.GetText("BaseURI", BASE_URI);
    m_ResumeLaunchInterval = ReadSetting(values, "ResumeLaunchInterval", RESUME_LAUNCH_INTERVAL);

    *s_IsLoaded = true;
    // Entries are added or replaced, not removed, so those of an earlier document stay. Empty ids,
    // empty codes and codes that are no text are skipped.
    if (const auto* const packages = values.FindAs<Hashtable>("PackageIdMap"))
        for (const auto& [package, code] : *packages)
            if (const auto* const text = code.As<std::string>(); text && !text->empty() && !package.empty())
                (*s_Packages)[package] = *text;
}
}
