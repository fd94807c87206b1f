/*
 * Follows a configuration document from the package, the cache and the data server into a
 * configuration object, and checks which of them counts at each moment. A small shop configuration
 * stands for the real ones; the fixture serves signed answers and counts how often the shop was
 * updated or answered. Further tests cover filters, which lay overrides on a document when their
 * condition holds, and the merging of partial answers. Others cover version metadata and single
 * values read by name. The order of opening the shop and beginning the server matters, since a
 * configuration must work before there is a client.
 */
#include "core/json/PemboJson.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Http.h"
#include "persistence/configuration/ConfigurationManager.h"
#include "persistence/configuration/FilterableConfiguration.h"
#include "persistence/configuration/Metadata.h"
#include "persistence/configuration/PackDefinitionConfiguration.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/dataserver/DataServerClientInitializer.h"
#include "persistence/device/NetworkConfiguration.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/ABTest.h"
#include "tests/persistence/DataServerTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace game
{
// The smallest configuration that shows each step: it keeps two numbers from the document and
// notes the last change of version, so a test can read from its fields which document was applied.
class ShopConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(ShopConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "Shop"; }
    void LoadFromJsonFile(const JSONFile& document) override
    {
        // A document without a price gives 0, while the field starts at -1. A price of -1
        // therefore means that no document was ever applied.
        m_Price = document.Values().GetValue("Price", 0);
        // Read after the price, so a document with a wrong "Shelves" is met when m_Price has
        // already been assigned. AMistakeIsNoNews depends on this order.
        m_Shelves = document.Values().GetValue("Shelves", 0);
    }
    void OnVersionChanged(const Version& previous, const Version& current) override
    {
        m_Change = previous.Text() + " to " + current.Text();
    }

    bool IsCacheEnabled() const override { return m_IsCacheEnabled; }

    int m_Price = -1, m_Shelves = 0;
    std::string m_Change;
    // Lets a test turn the cache off for one instance; it has to be set before Load.
    bool m_IsCacheEnabled = true;
};
ENGINE_FIELDS(ShopConfiguration)

class DynamicConfigurationTest : public DataServerTest
{
protected:
    DynamicConfigurationTest()
    {
        BelieveServer("https://server.test/");
        // Unless a test replaces it, a price of 1 means that the packaged document counts.
        ReplaceResource("Configs/Shop.json", R"({ "Price": 1 })");
        GoOnline();
    }

    // Listens before loading, so the update that the first load brings is counted too: m_Updates
    // is 1 after opening one shop. The listeners are tied to the shop they belong to, which lets a
    // released shop drop out of the counting.
    Held<ShopConfiguration> OpenShop()
    {
        const auto shop = MakeAsset<ShopConfiguration>();
        shop->Updated.Add(&*shop, [this](const auto&) { ++m_Updates; });
        shop->ServerResponseReceived.Add(&*shop, [this](const auto&) { ++m_Answers; });
        shop->Load();
        return shop;
    }
    // From now on the data server has this to say of the shop.
    void Serve(const std::string& document)
    {
        // The document is signed once, up front. Requests whose address doesn't mention "Shop" get
        // an empty document with status 200, so the client's other questions succeed without
        // saying anything.
        Http::AnswerWith(
            [answer = SignedAnswer({{"Shop", document}})](const sHttpRequest& request)
            { return sHttpAnswer{.m_Status = 200, .m_Body = request.m_Url.find("Shop") != request.m_Url.npos ? answer : "{}"}; });
    }
    // Separate from the fixture's constructor, so that a test can open its shop before or after
    // the client exists.
    void BeginServer()
    {
        ABTest::Initialize();
        MakeAsset<DataServerClientInitializer>()->Initialize();
    }

    // Shared by all the shops a test opens, so with several shops these are sums.
    int m_Updates = 0, m_Answers = 0;
};

TEST_F(DynamicConfigurationTest, BeginsWithThePackagedDocumentAndTakesTheServersNews)
{
    Serve(R"({":hash": "h", "Price": 2})");
    const auto shop = OpenShop();
    EXPECT_EQ(shop->m_Price, 1) << "nobody waits for the network";
    EXPECT_EQ(m_Updates, 1);
    // Beginning the client gives the waiting shop its document again. Since it equals what is
    // already applied, Updated isn't raised.
    BeginServer();
    EXPECT_EQ(m_Updates, 1) << "the same document is no news";
    Run(25);
    EXPECT_EQ(shop->m_Price, 2);
    EXPECT_EQ(m_Updates, 2);
    EXPECT_EQ(m_Answers, 1);
    EXPECT_TRUE(shop->DidReceiveServerResponse());

    // The next start begins with that answer, if nobody has touched it.
    DestroyNow(DataServerClient::Instance()->Owner());
    EXPECT_EQ(OpenShop()->m_Price, 2);
    const auto file = DataServerClient::Cache().GetFilePath("Shop");
    std::string text = ReadFile(file);
    // Changes the price from 2 to 0 in the cached file while its signature stays as it was. The
    // file then no longer matches, and the shop falls back to the packaged 1 instead of showing 0.
    text.replace(text.find("2}"), 1, "0");
    WriteFile(file, text);
    EXPECT_EQ(OpenShop()->m_Price, 1);
}

TEST_F(DynamicConfigurationTest, AnAnswerThatSaysTheSameIsNoNews)
{
    // Only the hash and the order of the keys differ from the package. Neither counts as a
    // difference, so the answer is noted but there is no second update.
    Serve(R"({"Price": 1, ":hash": "other"})");
    const auto shop = OpenShop();
    BeginServer();
    Run(25);
    EXPECT_EQ(m_Updates, 1);
    EXPECT_EQ(m_Answers, 1);
}

TEST_F(DynamicConfigurationTest, AServerThatFailsChangesNothing)
{
    Http::AnswerWith([](const sHttpRequest&) { return sHttpAnswer{.m_Status = 500}; });
    const auto shop = OpenShop();
    BeginServer();
    Run(25);
    EXPECT_EQ(shop->m_Price, 1);
    // A failed request isn't counted as an answer, yet DidReceiveServerResponse turns true: it
    // says that the waiting is over, not that it went well.
    EXPECT_EQ(m_Answers, 0);
    EXPECT_TRUE(shop->DidReceiveServerResponse());
}

TEST_F(DynamicConfigurationTest, ChangesLeaveTheNewsOfALaterVersion)
{
    ReplaceResource("Configs/Shop.json", R"({"Price": 1, "Name": "Toys", "Open": ["Monday", "Sunday"],
                                            "Shelves": {"Low": {"Size": 1, "Colour": "red"}, "High": {"Size": 2}}})");
    // With ":changes" the answer is laid over the packaged document instead of replacing it.
    // "Open+" appends what the list lacks, so Friday is added and Monday isn't doubled; "Closed+"
    // starts a list that wasn't there. Objects are merged key by key, so "Low" gets size 3 and
    // keeps its colour, and null takes "High" out.
    Serve(R"({":changes": true, ":hash": "h", "Price": 2, "Open+": ["Friday", "Monday"], "Closed+": ["May"],
              "Shelves": {"Low": {"Size": 3}, "High": null, "New": {"Size": 4}}})");
    // The hash of the answer stays in the merged document, while the ":changes" mark doesn't.
    const std::string expected = R"({"Price": 2, "Name": "Toys", "Open": ["Monday", "Sunday", "Friday"], "Closed": ["May"],
                                     "Shelves": {"Low": {"Size": 3, "Colour": "red"}, "New": {"Size": 4}}, ":hash": "h"})";
    BeginServer();
    std::vector<JsonValue> documents;
    // Each call can give a document in two ways: at once as the return value, and later through
    // the callback, which collects it.
    const auto ask = [&]
    {
        return DataServerClient::GetJSONFileForKey("Shop", [&](const auto& answer)
                                                   { documents.emplace_back(answer.ProcessedJSONFile().Values()); });
    };
    ask();
    Run(25);
    // The first document came through the callback during the run. By now the merged one is
    // returned at once, and the callback of this second question has added nothing, so there are
    // exactly two.
    documents.emplace_back(ask().Values());
    EXPECT_THAT(documents, testing::ElementsAre(PemboJson::jsonDecode(expected), PemboJson::jsonDecode(expected)));
}

TEST_F(DynamicConfigurationTest, ADocumentWithAMistakeLeavesWhatCountedBefore)
{
    Serve(R"({"Price": "expensive"})");
    const auto shop = OpenShop();
    // Puts a third price into play: after the unusable answer the shop is neither at this 3 nor at
    // the server's text, but back at the packaged 1.
    shop->LoadFromJsonString(R"({"Price": 3})");
    BeginServer();
    Run(25);
    EXPECT_EQ(shop->m_Price, 1) << "what the device has";
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("\"Shop\" can't be used")));
    // The answer was kept, and is still no better at the next start.
    DestroyNow(DataServerClient::Instance()->Owner());
    EXPECT_EQ(OpenShop()->m_Price, 1);
    // One message again: the kept answer was tried and refused once more, and then the package was
    // used.
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(DynamicConfigurationTest, AMistakeIsNoNews)
{
    const auto shop = OpenShop();
    // The 7 is valid and is read first, but "Shelves" fails after it. The whole document is
    // dropped, so the price goes back to 1 and no update is told.
    shop->LoadFromJsonString(R"({"Price": 7, "Shelves": "many"})");
    EXPECT_EQ(shop->m_Price, 1) << "nor is what stands before it";
    EXPECT_EQ(m_Updates, 1);
    EXPECT_EQ(TakeLogged().size(), 1u);

    // Neither is one that a condition brings in later.
    SaveManager::Instance()->Save("Gears", 0);
    shop->LoadFromJsonString(R"({"Price": 3, "Filters": {"SaveManagerFilter": {"Content": [{
        "AnyKeyValuePairs": [{"Key": "Gears", "ExpectedValue": 5}], "Overrides": {"Price": "expensive"}}]}}})");
    SaveManager::Instance()->Save("Gears", 5);
    // Now that Gears is 5 the override would apply, but its price can't be read. The last good
    // state stays and the mistake is logged once.
    FilterableConfiguration::UpdateFilterStatuses();
    EXPECT_EQ(shop->m_Price, 3);
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(DynamicConfigurationTest, TheOneThatAsksLaterHearsTheAnswerToo)
{
    Serve(R"({"Price": 2})");
    auto shop = OpenShop();
    // This handler throws between the turns of the first and the second shop. The error has to be
    // logged and the remaining listeners still served, or the second shop would never get its 2.
    DataServerClient::OnDataServerInitialized().Add(&*shop, [] { throw std::runtime_error("somebody's mistake"); });
    const auto second = OpenShop();
    BeginServer();
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("somebody's mistake")));
    // Opened when the client has begun but no answer has arrived yet, so it joins a question
    // already under way.
    const auto third = OpenShop();
    // Releases the first shop before the answer comes. Its listeners must not be called any more,
    // which leaves one answer each for the second and the third.
    shop = {};
    Run(25);
    EXPECT_EQ(second->m_Price, 2);
    EXPECT_EQ(third->m_Price, 2);
    EXPECT_EQ(m_Answers, 2) << "nobody is left of the first";
}

TEST_F(DynamicConfigurationTest, TellsWhenItsVersionChanges)
{
    const auto shop = OpenShop();
    shop->LoadFromJsonString(R"({"Metadata": {"Version": "1.0"}})");
    // A first version has nothing to be compared with, since the packaged document names none, so
    // no change is told.
    EXPECT_EQ(shop->m_Change, "");
    shop->LoadFromJsonString(R"({"Metadata": {"Version": "1.1"}})");
    EXPECT_EQ(shop->m_Change, "1.0 to 1.1");
    shop->LoadFromJsonString("{}");
    shop->LoadFromJsonString("broken");
    // One update for opening and one for each of the two versions. Neither the empty document nor
    // the text that isn't JSON adds to it.
    EXPECT_EQ(m_Updates, 3) << "what says nothing changes nothing";
}

TEST_F(DynamicConfigurationTest, FiltersSayWhenAValueCounts)
{
    // The version is taken out of this text as 10. It satisfies "at least 10" but not "at least
    // 10.0.0", because a version with fewer parts ranks below one that spells them out.
    DeviceFacts().m_System = "Android OS 10 / API-29";
    // With 5 saved, the list of 4 and 5 holds under "Any" and fails under "All", as one key can't
    // have both values.
    SaveManager::Instance()->Save("Gears", 5);
    SaveManager::Instance()->Save("Flag", false);
    SaveManager::Instance()->Save("Nothing", std::string());
    // The clock stands at 10:00 on 14 May 2024.
    const struct
    {
        // The entry is the inside of a JSON object, pasted into the document below. The cases also
        // fix some edges: a null pair is passed over, a key that was never saved doesn't equal
        // false, a pair without an expected value doesn't hold, and two empty pack lists don't
        // count as unlocked. OS versions may be written as numbers, and the country "*" fits
        // although no location is known.
        const char *m_Kind, *m_Entry;
        bool m_Counts;
    } cases[] = {
        {"DateTimeFilter", R"("StartTime": "05/14/2024 09:59:59", "EndTime": "05/14/2024 10:30:00")", true},
        {"DateTimeFilter", R"("EndTime": "05/14/2024 09:00:00")", false},
        {"DateTimeFilter", R"("StartTime": "05/15/2024 00:00:00")", false},
        {"OSVersionFilter", R"("GreaterThanOrEqual": "10")", true},
        {"OSVersionFilter", R"("GreaterThanOrEqual": "10.0.0")", false},
        {"OSVersionFilter", R"("AnyOSVersion": ["9", "10"], "LessThan": "11")", true},
        {"OSVersionFilter", R"("AnyOSVersion": ["9"])", false},
        {"OSVersionFilter", R"("AnyOSVersion": [9, 10])", true},
        {"RegionFilter", R"("Countries": ["*"], "Regions": ["Quebec"])", true},
        {"RegionFilter", R"("Countries": ["XX"])", false},
        {"SaveManagerFilter", R"("AnyKeyValuePairs": [{"Key": "Gears", "ExpectedValue": 4}, {"Key": "Gears", "ExpectedValue": 5}])", true},
        {"SaveManagerFilter", R"("AllKeyValuePairs": [{"Key": "Gears", "ExpectedValue": 4}, {"Key": "Gears", "ExpectedValue": 5}])", false},
        {"SaveManagerFilter", R"("AllKeyValuePairs": [null, {"Key": "Flag", "ValueType": "BOOL", "ExpectedValue": false}])", true},
        {"SaveManagerFilter", R"("AllKeyValuePairs": [{"Key": "Never", "ValueType": "BOOL", "ExpectedValue": false}])", false},
        {"SaveManagerFilter", R"("AllKeyValuePairs": [{"Key": "Nothing", "ValueType": "STRING", "ExpectedValue": ""}])", true},
        {"SaveManagerFilter", R"("AllKeyValuePairs": [{"Key": "Nothing", "ValueType": "STRING"}])", false},
        {"PackUnlockedFilter", R"("AnyPack": [], "AllPacks": [])", false},
        {"PackUnlockedFilter", R"("AnyPack": ["AQUA_PARK"])", true},
        {"InternalDeviceFilter", R"("Note": "no device of the maker")", false},
    };
    const auto shop = OpenShop();
    for (const auto& [kind, entry, counts] : cases)
    {
        // The same shop is reloaded for each case. Every document brings its own base price of 3,
        // so a 4 from the case before can't linger.
        shop->LoadFromJsonString(std::string(R"({"Price": 3, "Filters": {")") + kind + R"(": {"Content": [{)" + entry +
                                 R"(, "Overrides": {"Price": 4}}]}}})");
        EXPECT_EQ(shop->m_Price, counts ? 4 : 3) << kind << " " << entry;
    }
}

TEST_F(DynamicConfigurationTest, AValueMayCountInOneProvinceOnly)
{
    Http::AnswerWith(
        [](const sHttpRequest&)
        {
            // Each request gets this place as its answer, so the region filter knows country and
            // province once the run is over.
            return sHttpAnswer{.m_Status = 200,
                               .m_Body = R"({"IPLocationInfo": {"country_iso_code": "CA", "subdivision_1_name": "Quebec"}})"};
        });
    const auto shop = OpenShop();
    BeginServer();
    Run(25);
    // The country fits in all four cases, so the province alone decides. An empty list of regions
    // sets no limit, just as "*" does.
    for (const auto& [regions, counts] : {std::pair(R"(["Quebec"])", true), {R"(["Ontario"])", false}, {R"(["*"])", true}, {"[]", true}})
    {
        shop->LoadFromJsonString(std::string(R"({"Price": 3, "Filters": {"RegionFilter": {"Content": [{"Countries": ["CA"], "Regions": )") +
                                 regions + R"(, "Overrides": {"Price": 4}}]}}})");
        EXPECT_EQ(shop->m_Price, counts ? 4 : 3) << regions;
    }
}

TEST_F(DynamicConfigurationTest, WhatIsOnlyForTheServerToSayIsNotKept)
{
    Serve(R"({"Price": 2})");
    BeginServer();
    // Makes a new instance for each question, so the second result can't be left over from the
    // first.
    const auto ask = [this]
    {
        const auto shop = MakeAsset<ShopConfiguration>();
        shop->m_IsCacheEnabled = false;
        shop->Load();
        Run(25);
        return shop->m_Price;
    };
    EXPECT_EQ(ask(), 2);
    EXPECT_NE(DataServerClient::GetLastAnswer("Shop"), "");
    Http::AnswerWith([](const sHttpRequest&) { return sHttpAnswer{.m_Status = 500}; });
    // The -1 is the field's initial value: with the cache off, LoadFromJsonFile wasn't called at
    // all, not even with the packaged price.
    EXPECT_EQ(ask(), -1) << "neither its last answer nor the package stands for it";
    // The failure also clears the answer that was remembered from the first question.
    EXPECT_EQ(DataServerClient::GetLastAnswer("Shop"), "");
}

TEST_F(DynamicConfigurationTest, TheMakersOwnDevicesAreFoundByTheirNetwork)
{
    // Adds the device settings to the list of settings, so that the office address below is known.
    ReplaceResource(
        "Initialization/FrameworkSettings.asset",
        R"({ "type": "FrameworkSettings", "m_Settings": ["Initialization/Settings/DataServerClient", "Initialization/Settings/Device"] })");
    ReplaceResource("Initialization/Settings/Device.asset", R"({ "type": "DeviceSettings", "m_HostUrls": ["https://office.test/"] })");
    ReplaceResource("Configs/Shop.json",
                    R"({ "Price": 1, "Filters": {"InternalDeviceFilter": {"Content": [{"Overrides": {"Price": 9}}]}} })");
    Http::AnswerWith([](const sHttpRequest&) { return sHttpAnswer{.m_Status = 200, .m_Body = "{}"}; });
    // Where their network is may depend on things, too.
    const auto network = MakeAsset<NetworkConfiguration>();
    // A date filter without start or end always holds, so "Enabled" is overridden at once. The
    // override of the addresses waits for the device to be recognised as the maker's own, which
    // hasn't happened yet, so the one address stays.
    network->LoadFromJsonString(R"({"Filters": {"DateTimeFilter": {"Content": [{"Overrides": {"Enabled": false}}]},
                                                "InternalDeviceFilter": {"Content": [{"Overrides": {"HostUrls": []}}]}}})");
    EXPECT_FALSE(network->Enabled());
    EXPECT_EQ(network->HostUrls().size(), 1u);
    const auto shop = OpenShop();
    // Nothing has answered yet, so the device counts as an ordinary one and the filter's 9 is held
    // back.
    EXPECT_EQ(shop->m_Price, 1);
    Run(5);
    // Once the office address has answered, the filters are looked at again. The server's own
    // documents are empty, so the 9 comes from the packaged override, and that is the second
    // update.
    EXPECT_EQ(shop->m_Price, 9);
    EXPECT_EQ(m_Updates, 2);
    EXPECT_TRUE(FileExists(DataServerClient::GetDebugFilePath("Shop")));
}

TEST_F(DynamicConfigurationTest, WhoeverWritesADocumentKnowsItsVersion)
{
    ReplaceResource("Metadata/ProjectMetadata.asset", R"({ "type": "ProjectMetadata", "m_ModulesMetadata": [
        { "m_Name": "PackDefinition", "m_Version": { "m_Value": "1.4" }, "m_SdkVersion": { "m_Value": "7" } }] })");
    // The class is matched with the module named "PackDefinition". Both of its versions are handed
    // on as plain text.
    EXPECT_EQ(Metadata::CreateHashtable(PackDefinitionConfiguration::StaticClass()), (Hashtable{{"Version", "1.4"}, {"SdkVersion", "7"}}));
    // A module that isn't listed gives version "0" and no SDK version, with a message in the log.
    // Only a class that is no configuration, as below, is refused with an exception.
    EXPECT_EQ(Metadata::CreateHashtable(ShopConfiguration::StaticClass()), (Hashtable{{"Version", "0"}}));
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("Unable to locate module name \"ShopConfiguration\"")));
    EXPECT_THROW(Metadata::CreateHashtable(SceneObject::StaticClass()), std::invalid_argument);
}

TEST_F(DynamicConfigurationTest, AnOutsidePlatformComesOnTopOfTheServer)
{
    using enum DynamicConfiguration::eLocation;
    const auto shop = OpenShop();
    EXPECT_EQ(shop->Location(), "Local");
    // The steps build on one another, so their order matters. Swrve joins a data server that is
    // already there, and the data server joins Swrve in the last step, with the same name either
    // way. ABTest replaces both, and is itself replaced by the Swrve that follows.
    for (const auto& [set, expected] : {std::pair(DataServer, "DataServer"),
                                        {Swrve, "SwrveAndDataServer"},
                                        {ABTest, "ABTest"},
                                        {Swrve, "Swrve"},
                                        {DataServer, "SwrveAndDataServer"}})
    {
        shop->SetLocation(set);
        EXPECT_EQ(shop->Location(), expected);
    }
}

TEST_F(DynamicConfigurationTest, TheFilterOfHigherPriorityWins)
{
    const auto shop = OpenShop();
    // Gives one filter two entries that both hold, the first with price 0. Reading the given price
    // shows that the later entry wins within a filter.
    const auto entries = [](int price)
    { return R"([{"Overrides": {"Price": 0}}, {"Overrides": {"Price": )" + std::to_string(price) + "}}]"; };
    // Both filters hold here, and the 5 comes from the one with the higher number, not from the
    // one that stands last.
    shop->LoadFromJsonString(R"({"Filters": {"PaidUserFilter": {"Priority": 5, "Content": )" + entries(5) +
                             R"(}, "DateTimeFilter": {"Priority": 1, "Content": )" + entries(1) + "}}}");
    EXPECT_EQ(shop->m_Price, 5);
    // A filter without a priority is still applied, and an unknown one is skipped; each leaves one
    // message, in this order.
    shop->LoadFromJsonString(R"({"Filters": {"PaidUserFilter": )" + entries(6) + R"(, "Misspelt": {"Content": []}}})");
    EXPECT_EQ(shop->m_Price, 6);
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("has no priority"), HasSubstr("there is no filter \"Misspelt\"")));
}

TEST_F(DynamicConfigurationTest, SingleValuesAreReadByName)
{
    ReplaceResource(
        "Configs/Configurations.json",
        R"({"MaxNumberOfSaves": 7, "SeasonalPackID": "AQUA_PARK", "UseMessageBox": "maybe", "FTUXCompletionFlowOption": null})");
    const Ref<ConfigurationManager> values = ConfigurationManager::Instance();
    EXPECT_EQ(values->GetIntValue("MaxNumberOfSaves", 5), 7);
    EXPECT_EQ(values->GetStringValue("SeasonalPackID", ""), "AQUA_PARK");
    // Text that is no truth value, a missing key and a null, as in the next lines, all lead to the
    // caller's default.
    EXPECT_TRUE(values->GetBoolValue("UseMessageBox", true)) << "what can't be read leaves the default";
    EXPECT_EQ(values->GetFloatValue("PaidGearSpawnTimer", 2.5f), 2.5f);
    EXPECT_EQ(values->GetStringValue("FTUXCompletionFlowOption", "A"), "A");

    values->UseCustomConfigFile(true);
    // The custom file is switched on but has no content yet, so the packaged 7 is still read, not
    // the default 5.
    EXPECT_EQ(values->GetIntValue("MaxNumberOfSaves", 5), 7);
    values->UpdateCustomFile(R"({"MaxNumberOfSaves": 9})");
    EXPECT_EQ(values->GetIntValue("MaxNumberOfSaves", 5), 9);
    // Switching back leaves no trace of the custom 9.
    values->UseCustomConfigFile(false);
    EXPECT_EQ(values->GetIntValue("MaxNumberOfSaves", 5), 7);
}
}
