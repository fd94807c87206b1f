/*
 * Reads the catalogue of games, with their creatives and texts, and fits film names to the
 * player's country. LoadFromJsonFile fills the tiers first and then builds each game, whose films
 * ApplyQualityTier renames before any is drawn. Games, tiers and the hub's path are shared by all
 * objects of the class. Games are handed out as shared pointers, so one stays usable after a new
 * document has replaced it.
 */
#include "news/catalogue/PemboNetworkCreativesConfiguration.h"

#include "core/extensions/StringExtensions.h"
#include "persistence/configuration/ReadSetting.h"
#include "persistence/dataserver/DataServerClient.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkCreativesConfiguration)

namespace
{
constexpr const char* HUB_UI_ASSET_PATH = "https://packaged.invalid/PemboNetworkHub/";

PerRun<std::vector<AppMetadataRef>> s_AppMetadata;
PerRun<std::map<std::string, PemboNetworkCreativesConfiguration::Tier>> s_Tiers;
PerRun<std::string> s_HubUIAssetPath([] { return std::string(HUB_UI_ASSET_PATH); });

// A missing key, or one that is no list, gives an empty list, from which nothing is drawn.
ConfigURIs UrisIn(const Hashtable& table, std::string_view key)
{
    const auto* const list = table.FindAs<ArrayList>(key);
    return list ? ConfigURIs(*list) : ConfigURIs();
}

// In "Trailer_720.mp4" the part before the ending says how large it is.
std::string WithResolution(const std::string& uri, const std::string& resolution)
{
    std::string_view rest = uri;
    const std::size_t end = rest.find_last_of("_.");
    // A name with neither sign has no size to change.
    if (end == rest.npos)
        return uri;
    rest = rest.substr(0, end);
    // With "480", "Trailer_720.mp4" is cut to "Trailer_720", then to "720", and becomes
    // "Trailer_480.mp4". The size is replaced wherever it stands in the name.
    return ReplaceAll(uri, rest.substr(rest.find_last_of("_.") + 1), resolution);
}
}

void PemboNetworkCreativesConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document leaves the earlier catalogue as it is.
    if (values.empty())
        return;
    *s_HubUIAssetPath = values.GetText("HubUIAssetPath", HUB_UI_ASSET_PATH);
    // Before the games, whose films go by them.
    if (const auto* const tiers = values.FindAs<Hashtable>("Tiers"))
        for (const auto& [name, tier] : *tiers)
            if (const auto* const table = tier.As<Hashtable>())
                (*s_Tiers)[name] = Tier::FromHashTable(*table);
    // Games are replaced as a whole, even by a document without "Creatives", while tiers of
    // earlier documents stay unless one of the same name comes.
    s_AppMetadata->clear();
    if (const auto* const apps = values.FindAs<Hashtable>("Creatives"))
        for (const auto& [name, app] : *apps)
            if (const auto* const table = app.As<Hashtable>())
            {
                s_AppMetadata->push_back(std::make_shared<AppMetadata>(AppMetadata::FromHashTable(*table)));
                // The name is the key in the document and not part of the game's own table, so
                // FromHashTable can't set it.
                s_AppMetadata->back()->Name = name;
            }
}

AppMetadataRef PemboNetworkCreativesConfiguration::GetAppMetadata(std::string_view app)
{
    // Names must match exactly, case included; an unknown one gives a null pointer.
    const auto found = std::ranges::find(*s_AppMetadata, app, [](const AppMetadataRef& one) -> std::string_view { return one->Name; });
    return found == s_AppMetadata->end() ? nullptr : *found;
}

// This is the live list: the next document changes it under whoever keeps the reference.
const std::vector<AppMetadataRef>& PemboNetworkCreativesConfiguration::AppNames() { return *s_AppMetadata; }
const std::string& PemboNetworkCreativesConfiguration::HubUIAssetPath() { return *s_HubUIAssetPath; }

// One game

PemboNetworkCreativesConfiguration::AppMetadata PemboNetworkCreativesConfiguration::AppMetadata::FromHashTable(const Hashtable& table)
{
    AppMetadata app;
    app.Brand = table.GetText("Brand");
    app.VideoURIInfo = UrisIn(table, "VideoURI");
    // The country is read at this moment. If it becomes known or changes later, films already
    // loaded keep their names.
    Tier::ApplyQualityTier(app.VideoURIInfo);
    app.IconURIInfo = UrisIn(table, "IconURI");
    app.ImageURIInfo = UrisIn(table, "ImageURI");
    app.BannerURIInfo = UrisIn(table, "BannerURI");
    app.LogoURIInfo = UrisIn(table, "LogoURI");
    app.ScreenshotURIInfo = UrisIn(table, "ScreenshotURI");
    app.CheckUserInterest = ReadSetting(table, "CheckUserInterest", false);
    app.StoreKey = table.GetText("StoreKey");
    app.EndCardText = table.GetText("EndCardText");
    app.HidePemboBranding = ReadSetting(table, "HidePemboBranding", false);
    app.AppNameLine1 = table.GetText("AppNameLine1");
    app.AppNameLine2 = table.GetText("AppNameLine2");
    app.Url = table.GetText("Url");
    return app;
}

// Draws anew with each call. The reference is to the list's own text, so the next draw changes it;
// an empty list gives the text from before.
const std::string& PemboNetworkCreativesConfiguration::AppMetadata::SetWeightSelectedURI(ConfigURIs& info)
{
    info.CalculateWeightedCreative();
    return info.WeightSelectedURI;
}

// Film sizes

PemboNetworkCreativesConfiguration::Tier PemboNetworkCreativesConfiguration::Tier::FromHashTable(const Hashtable& table)
{
    return {table.GetText("Resolution"), table.GetTexts("Countries")};
}

void PemboNetworkCreativesConfiguration::Tier::ApplyQualityTier(ConfigURIs& videos)
{
    const std::string& country = DataServerClient::ClientCountryCode();
    // Tiers go by the order of their names, and the first with the country wins: "High" comes
    // before "Low" if both have it.
    for (const auto& [name, tier] : *s_Tiers)
        if (std::ranges::find(tier.Countries, country) != tier.Countries.end())
        {
            // A tier without a resolution leaves the films as they are, but still ends the search.
            if (!tier.Resolution.empty())
                for (ConfigURIs::CreativeInfo& video : videos.Creatives)
                    video.URI = WithResolution(video.URI, tier.Resolution);
            return;
        }
}
}
