/*
 * Checks how players come into test groups: what the client says of itself, which answers it
 * accepts, what it reports and what outlasts a run. The first tests feed documents straight into
 * the configuration through Answer and read the outcome from the next question, the recorded
 * telemetry and the configuration itself. PlainWebServerTest lets a TestServer hand out the group
 * together with its settings, then starts again with nobody behind the address, so that the values
 * can come only from what was kept.
 */
#include "telemetry/ABTest.h"

#include "core/json/PemboJson.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/net/Uri.h"
#include "news/PemboNetworkInitializer.h"
#include "persistence/cloud/PersistentData.h"
#include "persistence/configuration/ConfigurationManager.h"
#include "persistence/dataserver/DataServerClientInitializer.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/ABTestInitializer.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/experiments/ABTestConfiguration.h"
#include "tests/engine/net/TestServer.h"
#include "tests/persistence/DataServerTest.h"
#include "tests/support/RecordedTelemetry.h"

#include <gmock/gmock.h>

namespace game
{
using testing::Contains;
using testing::ElementsAre;

class ABTestTest : public DataServerTest
{
protected:
    static constexpr const char* GROUP =
        R"({"UserGroups": [{"Name": "MoreSlots", "Variant": "B", "Configs": ["Configurations", "Tray"]}]})";

    ABTestTest() : m_Telemetry(TelemetryServiceManager::CreateService<RecordedTelemetry>()) { SaveManager::PrewarmInstance(); }

    // Undoes the percent-encoding before parsing, so that tests compare values and not their
    // escaped text.
    static Hashtable Question() { return PemboJson::hashtableFromJson(PercentDecode(ABTest::ParameterURIContent())); }
    // Clears the events first, so that what a test finds afterwards was caused by this document.
    // The properties stay as they were.
    void Answer(std::string_view document)
    {
        m_Telemetry->m_Events.clear();
        ABTest::Configuration()->LoadFromJsonString(document);
    }

    std::shared_ptr<RecordedTelemetry> m_Telemetry;
};

TEST_F(ABTestTest, EachQuestionSaysWhoAsks)
{
    EXPECT_EQ(ABTest::ParameterURIContent(), "") << "nobody has begun";
    EXPECT_FALSE(ABTest::IsInitialized());
    ABTest::Initialize();
    EXPECT_EQ(JsonValue(Question()), PemboJson::jsonDecode(R"({"StoreLocation": "XXX", "Language": "XX", "IsUserNew": true,
        "IsUserEligible": true, "IsInternal": false, "IsUserReinstall": false, "UserGroups": []})"));
    Answer(GROUP);
    EXPECT_EQ(*Question().Find("UserGroups"), *PemboJson::hashtableFromJson(GROUP).Find("UserGroups"));
    EXPECT_EQ(m_Telemetry->m_Events.back().GetParameters().at("ConfigsAffected"), "Configurations,Tray");
    // Asking again with unchanged groups must add no event, so the count is taken before the
    // second question.
    const std::size_t events = m_Telemetry->m_Events.size();
    Question();
    EXPECT_EQ(m_Telemetry->m_Events.size(), events) << "the same is reported once";
}

// Initialize is never called here. Settings with m_IsEnabled false are enough for IsInitialized to
// say true, and whoever waits for it can go on.
TEST_F(ABTestTest, AModuleThatIsSwitchedOffKeepsNobodyWaiting)
{
    StartAnew();
    ReplaceResource("Initialization/FrameworkSettings.asset",
                    R"({ "type": "FrameworkSettings", "m_Settings": ["Initialization/Settings/Experiments"] })");
    ReplaceResource("Initialization/Settings/Experiments.asset", R"({ "type": "ABTestSettings", "m_IsEnabled": false })");
    EXPECT_TRUE(ABTest::IsInitialized());
}

TEST_F(ABTestTest, AGroupIsJoinedOnceAndLasts)
{
    ABTest::Initialize();
    Answer(GROUP);
    EXPECT_THAT(m_Telemetry->Names(), ElementsAre("ABTest_DetailsUpdated"));
    EXPECT_EQ(m_Telemetry->m_Properties["ABTEST_NAME"], "MoreSlots");
    EXPECT_EQ(m_Telemetry->m_Properties["CONFIG_TRAY"], "abTest");
    // Same name and variant, but fewer configs: no event this time, though the shorter list is
    // taken over, as the reading back below shows.
    Answer(R"({"New": 1, "UserGroups": [{"Name": "MoreSlots", "Variant": "B", "Configs": ["Tray"]}]})");
    EXPECT_THAT(m_Telemetry->Names(), ElementsAre());
    Answer(R"({"Language": "fr"})");
    EXPECT_THAT(m_Telemetry->Names(), ElementsAre("ABTest_DetailsUpdated"));
    Answer(R"({"UserGroups": []})");
    EXPECT_TRUE(ABTest::Configuration()->UserGroups().empty());

    // A second configuration stands in for the next run. It finds the group with "Tray" alone, so
    // the second answer was saved, and the empty list that came last emptied the groups in memory
    // but not the saved ones. ClearSavedData is what removes them.
    ABTestConfiguration& next = *MakeAsset<ABTestConfiguration>();
    next.SetLocalValues();
    ASSERT_EQ(next.UserGroups().size(), 1u);
    EXPECT_EQ(next.UserGroups().front().ConfigsAffected(), std::vector<std::string>{"Tray"});
    next.ClearSavedData();
    EXPECT_FALSE(ABTestUserGroup::HasExistingData());
}

TEST_F(ABTestTest, WhatAServerCanSay)
{
    ABTest::Initialize();
    const Ref<ABTestConfiguration> player = ABTest::Configuration();
    // Nothing usable for the texts: a store location of two letters and a language that is a
    // number leave the defaults "XXX" and "XX", together five X. Each of the four groups fails on
    // its own: not an object, no variant, no configs, a variant that is no text.
    Answer(R"({"StoreLocation": "XX", "Language": 5, "IsUserEligible": false, "IsInternal": true,
               "UserGroups": [5, {"Name": "A"}, {"Name": "A", "Variant": "B", "Configs": []}, {"Name": "A", "Variant": 3, "Configs": ["C"]}]})");
    EXPECT_EQ(player->StoreLocation() + player->Language(), "XXXXX");
    EXPECT_TRUE(player->UserGroups().empty());
    // Eligibility can be lost but not regained, and being internal stays once set, while the store
    // location follows the newer document. A text in place of the group list is passed over.
    Answer(R"({"StoreLocation": "EUR", "IsUserEligible": true, "IsInternal": false, "UserGroups": "none"})");
    EXPECT_EQ(player->StoreLocation(), "EUR");
    EXPECT_FALSE(player->IsUserEligible()) << "taken away for good";
    EXPECT_TRUE(player->IsInternal());
    // The group is joined even so; the extra event, which comes first, is how one learns of it.
    Answer(GROUP);
    EXPECT_THAT(m_Telemetry->Names(), ElementsAre("ABTest_JoinedWhileNotEligible", "ABTest_DetailsUpdated"));
    Answer(R"({"IsUserNew": false, "UserGroups": []})");
    EXPECT_EQ(m_Telemetry->m_Properties["ABTEST_NAME"], "N/A");
    EXPECT_EQ(m_Telemetry->m_Properties["ABTEST_LANGUAGE"], "N/A");
}

// As a plain web server hands out folders: half of the players get other settings, and it looks at nothing but who asks.
class PlainWebServerTest : public ABTestTest
{
protected:
    PlainWebServerTest() : m_Server([this](TestCaller& caller) { Serve(caller); }) {}

    void Serve(TestCaller& caller)
    {
        // Several requests may come over one connection; an empty one ends the loop.
        for (std::string request; !(request = caller.ReadRequest()).empty();)
        {
            // The tag "&uuid=" is six characters long, so id + 6 is the first letter of the
            // player's id: "&uuid=b-player" gives 'b' and variant B. A request without the tag
            // gets variant A.
            const std::size_t id = request.find("&uuid=");
            const bool isInB = id != request.npos && request[id + 6] == 'b';
            caller.Send(AnswerWith(SignedAnswer(
                {{"ABTest", isInB ? R"({"UserGroups": [{"Name": "MoreSlots", "Variant": "B", "Configs": ["Configurations"]}]})"
                                  : R"({"UserGroups": [{"Name": "MoreSlots", "Variant": "A", "Configs": ["Configurations"]}]})"},
                 {"Configurations", isInB ? R"({"MaxNumberOfSaves": 8})" : R"({"MaxNumberOfSaves": 5})"}})));
        }
    }

    // The id is saved before the clients are initialized, because Serve picks the group by the id
    // in the request.
    void Start(const std::string& player, const std::string& server)
    {
        BelieveServer(server);
        GoOnline();
        SaveManager::Instance()->Save(PersistentData::PRIVATE_SAVE_KEY, player);
        MakeAsset<DataServerClientInitializer>()->Initialize();
        Load<ABTestInitializer>("Initialization/Modules/ABTest")->Initialize();
        ConfigurationManager::PrewarmInstance();
    }
    static int Slots() { return ConfigurationManager::Instance()->GetIntValue("MaxNumberOfSaves", 0); }
    static std::string Variant()
    {
        const auto& groups = ABTest::Configuration()->UserGroups();
        return groups.empty() ? "" : groups.front().Variant();
    }

    TestServer m_Server;
};

TEST_F(PlainWebServerTest, TwoGroupsOfPlayersGetOtherSettingsAndKeepThem)
{
    for (const auto& [player, variant, slots] : {std::tuple("a-player", "A", 5), std::tuple("b-player", "B", 8)})
    {
        // The process id and the variant keep the two players, and tests running side by side, out
        // of each other's folder.
        const auto root = std::filesystem::path(testing::TempDir()) / ("slots" + std::to_string(getpid()) + variant);
        const auto startAnew = [&]
        {
            StartAnew();
            SetDataRoot(root);
        };
        DeleteFolder(root);
        startAnew();
        Start(player, m_Server.Address("/"));
        Run(25);
        // The answer comes from a real server and not within a fixed number of frames, hence the
        // wait after Run.
        WaitUntil([] { return !Variant().empty(); });
        EXPECT_EQ(Variant(), variant);
        EXPECT_EQ(Slots(), slots);

        // Same folder, new world, and a port where nobody listens. There is no waiting here:
        // variant and slots must be right as soon as Start returns.
        startAnew();
        Start(player, "http://127.0.0.1:" + std::to_string(UnusedPort()) + "/");
        EXPECT_EQ(Variant(), variant) << "though the server is gone";
        EXPECT_EQ(Slots(), slots);
        // The world goes before its folder, so that it can't write there any more.
        m_World.reset();
        DeleteFolder(root);
    }
    StartAnew();
    TakeLogged();
}
}
