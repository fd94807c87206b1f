/*
 * Feeds documents to the catalogue, the network's configuration and the rules of distribution, and
 * checks what they make of good and of wrong entries. What a catalogue has loaded is reached
 * through static methods, so a test loads its document first and then asks the class, not the
 * asset. An address is chosen in two steps: loading keeps the list, and drawing by weight picks
 * one entry of it.
 */
#include "engine/device/DeviceCalls.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/AppFilter.h"
#include "news/catalogue/CachedDownloadRequest.h"
#include "news/catalogue/PemboNetworkDistribution.h"
#include "persistence/dataserver/DataServerClientLocale.h"
#include "persistence/saving/SaveManager.h"
#include "tests/news/NetworkTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace game
{
class NetworkCatalogueTest : public NetworkTest
{
protected:
    // Keeps the order of AppNames, which the tests compare as well.
    static std::vector<std::string> Codes()
    {
        std::vector<std::string> codes;
        for (const AppMetadataRef& app : PemboNetworkCreativesConfiguration::AppNames())
            codes.push_back(app->Name);
        return codes;
    }
};

TEST_F(NetworkCatalogueTest, AllPicturesAndFilmsOfTheSisterGamesArePackaged)
{
    StartNetwork();
    LoadCatalogue();
    EXPECT_THAT(Codes(), ElementsAre("FGL", "TBK", "CKB", "RKD", "ZNQ", "BLW", "TRM", "PemboIcon"));
    std::vector<std::string> uris;
    for (const AppMetadataRef& app : PemboNetworkCreativesConfiguration::AppNames())
        for (const ConfigURIs& info : {app->IconURIInfo, app->ImageURIInfo, app->LogoURIInfo, app->VideoURIInfo})
            URIExtensions::BuildAssetURI(info, uris);
    // Seven games with an icon, a picture, a logo and a film each, and PemboIcon with a single
    // one: 29. BuildAssetURI appends to the list, so the banners of the nine languages join them
    // below.
    EXPECT_EQ(uris.size(), 7 * 4 + 1u);
    for (const char* const tag : {"EN", "DE", "FR", "ES", "PT", "JA", "ZH", "RU", "HI"})
        uris.push_back(PemboNetworkCreativesConfiguration::HubUIAssetPath() + "Localization/MorePemboBanner/MorePemboMagic_" + tag +
                       ".png");
    for (const std::string& uri : uris)
        EXPECT_TRUE(CachedDownloadRequest::FindLocalFile(uri)) << uri;
}

TEST_F(NetworkCatalogueTest, ANewCatalogueReplacesTheOldOneAndWhoeverHasAGameKeepsIt)
{
    // Wrong entries are passed over one at a time: the 5 in the list leaves a.png usable, the 7
    // leaves Url empty, and the 3 does not keep FGL from being loaded.
    LoadCatalogue(
        R"({"Creatives": {"FGL": {"StoreKey": "frog", "IconURI": [{"URI": "a.png"}, 5], "Url": 7, "CheckUserInterest": true}, "TBK": 3}})");
    const AppMetadataRef frog = PemboNetworkCreativesConfiguration::GetAppMetadata("FGL");
    ASSERT_TRUE(frog);
    EXPECT_EQ(frog->IconURI(), "") << "nothing is drawn yet";
    EXPECT_EQ(frog->SetWeightSelectedURI(frog->IconURIInfo), "a.png");
    // Joined, the two are empty only if each of them is.
    EXPECT_EQ(frog->Url + frog->LogoURI(), "");
    EXPECT_TRUE(frog->CheckUserInterest);
    // A document without Creatives empties the list. The reference taken before still holds its
    // game, so whoever shows it at that moment is not left with nothing.
    LoadCatalogue(R"({"HubUIAssetPath": "https://host/hub/"})");
    EXPECT_THAT(Codes(), ElementsAre());
    EXPECT_EQ(PemboNetworkCreativesConfiguration::HubUIAssetPath(), "https://host/hub/");
    EXPECT_EQ(frog->StoreKey, "frog");
}

TEST_F(NetworkCatalogueTest, OfSeveralPicturesThoseWithMoreWeightComeMoreOften)
{
    const auto draw = [](std::vector<float> weights)
    {
        ConfigURIs set;
        // Each address is simply its place in the list, "0", "1" and so on, which makes the counts
        // below easy to look up.
        for (const float weight : weights)
            set.Creatives.push_back({std::to_string(set.Creatives.size()), weight});
        std::map<std::string, int> counts;
        for (int i = 0; i < 4000; ++i)
        {
            set.CalculateWeightedCreative();
            ++counts[set.WeightSelectedURI];
        }
        return counts;
    };
    // The weights add up to 400, so the first should come in 4000 * 100 / 400 = 1000 draws and the
    // second in none. Chance alone strays by about 27, so a margin of 150 hardly ever fails
    // without a reason.
    auto counts = draw({100, 0, 300});
    EXPECT_EQ(counts["1"], 0);
    EXPECT_NEAR(counts["0"], 1000, 150);
    EXPECT_EQ(draw({0, 0})[""], 4000) << "nothing can be drawn";
    EXPECT_EQ(draw({})[""], 4000);
}

TEST_F(NetworkCatalogueTest, FilmsComeInTheSizeForThePlayersCountry)
{
    // What stands between the last underscore and the ending is the size, and it is replaced
    // wherever it occurs, in the folder's name too: high/App_high becomes 1080/App_1080. Without
    // an underscore the whole name gives way, so clip.mp4 becomes 1080.mp4. The address stays as
    // it is without an ending, with nothing behind the underscore, for a country in no tier such
    // as FR, and for a tier without a Resolution such as that of CH.
    const struct
    {
        std::string m_Country, m_Uri, m_Expected;
    } cases[] = {
        {"IN", "videos/App_Trailer_720.mp4", "videos/App_Trailer_480.mp4"},
        {"US", "high/App_high.mp4", "1080/App_1080.mp4"},
        {"US", "clip.mp4", "1080.mp4"},
        {"FR", "clip.mp4", "clip.mp4"},
        {"US", "plain", "plain"},
        {"US", "App__.mp4", "App__.mp4"},
        {"CH", "clip.mp4", "clip.mp4"},
    };
    for (const auto& [country, uri, expected] : cases)
    {
        StartAnew();
        // The player's country comes from the save, so it is put there before the catalogue is
        // loaded.
        SaveManager::Instance()->Save(DataServerClientLocale::SaveManagerKeys::LAST_KNOWN_COUNTRY_CODE, country);
        const std::string list = R"([{"URI": ")" + uri + "\"}]";
        LoadCatalogue(
            R"({"Tiers": {"low": {"Resolution": "480", "Countries": ["BR", "IN"]}, "high": {"Resolution": "1080", "Countries": ["US"]},
                          "none": {"Countries": ["CH"]}}, "Creatives": {"A": {"VideoURI": )" +
            list + R"(, "ImageURI": )" + list + "}}}");
        const AppMetadataRef app = PemboNetworkCreativesConfiguration::GetAppMetadata("A");
        EXPECT_EQ(app->SetWeightSelectedURI(app->VideoURIInfo), expected) << country;
        EXPECT_EQ(app->SetWeightSelectedURI(app->ImageURIInfo), uri) << "only films have sizes";
    }
}

TEST_F(NetworkCatalogueTest, MistakesInTheNetworksDocumentLeaveTheDefaults)
{
    // Nothing is known before the start; even the built-in packages come with it.
    EXPECT_TRUE(PemboNetworkConfiguration::PackageIdMap().empty());
    // A number as BaseURI is ignored, but a number written as text is accepted for the interval.
    // In the map an empty package, an empty code and a code that is no text are left out.
    StartNetwork(
        R"({"BaseURI": 5, "ResumeLaunchInterval": "900", "PackageIdMap": {"a.b": "ABC", "": "X", "c.d": "", "e.f": 4, "com.pembo.zinquack": "ZZZ"}})");
    const Ref<PemboNetworkConfiguration> configuration = PemboNetworkService::Configuration();
    EXPECT_EQ(URIExtensions::BuildAssetURI("frog.png"), "https://packaged.invalid/prod/frog.png");
    EXPECT_EQ(configuration->ResumeLaunchInterval(), 900);
    EXPECT_TRUE(configuration->Enabled());
    EXPECT_EQ(PemboNetworkConfiguration::CampaignTokenPrefix(), "PN_RTK");
    const auto& packages = PemboNetworkConfiguration::PackageIdMap();
    // The document adds to the built-in packages: a.b is new, zinquack gets another code, and
    // railtots, which isn't mentioned, keeps its own.
    EXPECT_EQ(packages.at("a.b") + packages.at("com.pembo.zinquack") + packages.at("com.pembo.railtots"), "ABCZZZRTK");
    EXPECT_FALSE(packages.contains("") || packages.contains("c.d") || packages.contains("e.f"));
}

TEST_F(NetworkCatalogueTest, GamesOnTheDeviceAreKnownByTheirCodes)
{
    // The list ends with a comma and has an app that no code belongs to. Neither may leave an
    // empty entry in the result.
    DeviceCalls::Set("com.NativeUtilities.Utils.Utils", "GetInstalledApps",
                     [](const auto&) { return Value("com.pembo.zinquack,other.app,my.frog,com.pembo.froggalosh,"); });
    StartNetwork(R"({"PackageIdMap": {"my.frog": "FGL"}})");
    // Two packages stand for FGL here, my.frog and froggalosh, but the code is listed once. The
    // order is that of the device.
    EXPECT_EQ(PemboNetworkService::ListOfInstalledApps(), "ZNQ,FGL");
    EXPECT_TRUE(AppFilter::IsAppInstalled("FGL"));
    // Whole codes are compared. A mere search in the text would find FG, and the empty code as
    // well.
    EXPECT_FALSE(AppFilter::IsAppInstalled("FG") || AppFilter::IsAppInstalled(""));
}

TEST_F(NetworkCatalogueTest, SomeBrandsAreNotOfferedInSomeCountries)
{
    const auto rules = MakeAsset<PemboNetworkDistributionConfiguration>();
    EXPECT_TRUE(rules->IsAppAvailable("A", "CA"));
    rules->LoadFromJsonString(
        R"({"APP_BRANDS": {"A": "Toy", "B": "", "C": 4, "D": "Free"}, "BRAND_BLOCKED": {"Toy": ["CA", 3], "": ["CA"]}})");
    EXPECT_FALSE(rules->IsAppAvailable("A", "CA"));
    // Each pair misses for another reason: the country in small letters, a country that isn't
    // blocked, an empty brand despite the rule for "", a brand that is no text, a brand without a
    // rule, and an unknown game.
    for (const auto& [app, country] :
         std::vector<std::pair<const char*, const char*>>{{"A", "ca"}, {"A", "XX"}, {"B", "CA"}, {"C", "CA"}, {"D", "CA"}, {"E", "CA"}})
        EXPECT_TRUE(rules->IsAppAvailable(app, country)) << app << country;
    rules->LoadFromJsonString(R"({"BRAND_BLOCKED": {}})");
    EXPECT_TRUE(rules->IsAppAvailable("A", "CA")) << "the brands stay, the rules are others";
}
}
