/*
 * Checks the client that gathers events and user details into batches, keeps them as files and
 * sends them, and the product analytics built upon it. No real network is involved: Listen answers
 * in place of the server, notes each address asked for and keeps each accepted body once, and Form
 * takes single fields out of a body. Restart begins a new world on the same folder, so tests can
 * follow a batch from one run into the next. Time passes only through Run and the clock, which
 * makes the pauses between tries measurable.
 */
#include "core/json/PemboJson.h"
#include "engine/data/Bytes.h"
#include "engine/data/Cryptography.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/net/Uri.h"
#include "persistence/cloud/PersistentData.h"
#include "persistence/dataserver/DataServerClientLocale.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/ProductAnalyticsInitializer.h"
#include "telemetry/collector/CollectorClient.h"
#include "telemetry/collector/ProductAnalyticsConfiguration.h"
#include "telemetry/collector/ProductAnalyticsTelemetryService.h"
#include "telemetry/collector/ProductAnalyticsWrapper.h"
#include "telemetry/services/TelemetryServiceManager.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

#include <numeric>

namespace game
{
using testing::ElementsAre;
using testing::HasSubstr;

// A collector that counts each batch once, however often it comes.
class CollectorTest : public GameTest
{
protected:
    CollectorTest()
    {
        SetDataRoot(m_Root);
        Listen(true);
    }
    // The world has to end first, or it could still write into the folder that is being deleted.
    ~CollectorTest() override
    {
        m_World.reset();
        DeleteFolder(m_Root);
    }

    void Listen(bool isOnline)
    {
        // m_Addresses grows with each try, m_Bodies only with a new body that was answered with
        // 200. Comparing the two tells tries from arrivals. m_Status is read at each request, so a
        // test can change it in the middle of a run.
        Http::AnswerWith(
            [this](const sHttpRequest& request)
            {
                m_Addresses.push_back(request.m_Url);
                if (m_Status == 200 && std::ranges::find(m_Bodies, request.m_Body) == m_Bodies.end())
                    m_Bodies.push_back(request.m_Body);
                return sHttpAnswer{.m_Status = m_Status, .m_Body = R"({"result":"Success"})"};
            });
        GoOnline(isOnline);
        Run(25);
    }
    // Another run of the same game on the same device, after a minute.
    void Restart(bool isOnline = true)
    {
        // Taken from the old world, since StartAnew replaces it. What has arrived so far stays in
        // the fixture, so bodies and addresses add up over the runs.
        const UtcTime now = Clock().Utc() + std::chrono::minutes(1);
        StartAnew();
        Clock().SetUtc(now);
        SetDataRoot(m_Root);
        Listen(isOnline);
    }
    std::string Form(std::size_t batch, std::string_view name) const
    {
        const std::string& body = m_Bodies.at(batch);
        // The "&" put in front lets the first field be found like the others and keeps a name from
        // matching the end of a longer one. It also shifts the text by one, so the position found
        // is that of the name in the body itself: "app_key=k" gives 0, and the value begins at 0 +
        // 7 + 1 = 8. A field that isn't there gives "none", an empty one gives "".
        const std::size_t begin = ("&" + body).find("&" + std::string(name) + "=");
        if (begin == body.npos)
            return "none";
        const std::size_t value = begin + name.size() + 1;
        return PercentDecode(body.substr(value, body.find('&', value) - value));
    }
    // Of all that has arrived.
    std::vector<std::string> EventNames() const
    {
        std::vector<std::string> names;
        for (std::size_t batch = 0; batch < m_Bodies.size(); ++batch)
            for (const JsonValue& event : PemboJson::arrayListFromJson(Form(batch, "events")).value_or(ArrayList()))
                names.push_back(event.As<Hashtable>()->GetValue("key", ""));
        return names;
    }
    // Batches not yet delivered or given up lie here as files, so 0 means that nothing is left to
    // send.
    static std::size_t NumberOfFiles() { return ListFiles(DataFolder() / "Telemetry").size(); }

    const std::filesystem::path m_Root = std::filesystem::path(testing::TempDir()) / ("collector" + std::to_string(getpid()));
    std::int64_t m_Status = 200;
    std::vector<std::string> m_Bodies, m_Addresses;
};

class CollectorClientTest : public CollectorTest
{
protected:
    Ref<CollectorClient> Begin(sCollector collector = {.m_Address = "https://count.test/", .m_AppKey = "k&y", .m_PlayerId = "someone"})
    {
        const Ref<CollectorClient> client = CollectorClient::Make("Test");
        client->Start(std::move(collector));
        return client;
    }
};

TEST_F(CollectorClientTest, ReportsLeaveTogetherAndGoWhenTheyHaveArrived)
{
    const Ref<CollectorClient> client = Begin();
    client->LogEvent("Play", {{"age", "5"}, {"who", "Zoë & Tom"}});
    client->LogEvent("Stop", {});
    client->ChangeUser(
        {{"RUNS", Hashtable{{"$inc", 1}}}, {"SINCE", Hashtable{{"$setOnce", "today"}}}, {"TOYS", Hashtable{{"$push", "bear"}}}});
    // Changes to the same property are merged before they leave: 1 + 2 becomes one $inc of 3,
    // $setOnce keeps the first value, and $push gathers both into a list.
    client->ChangeUser(
        {{"RUNS", Hashtable{{"$inc", 2}}}, {"SINCE", Hashtable{{"$setOnce", "later"}}}, {"TOYS", Hashtable{{"$push", "duck"}}}});
    client->SetUser({{"LANGUAGE", "de"}});
    // A batch waits for company: nothing has left after 9 seconds, and after 12 it has.
    Run(9, 1);
    EXPECT_TRUE(m_Bodies.empty()) << "more may follow";
    Run(3, 1);
    ASSERT_EQ(m_Bodies.size(), 1u);
    EXPECT_EQ(m_Addresses[0], "https://count.test/i");
    EXPECT_EQ(Form(0, "app_key") + " " + Form(0, "device_id"), "k&y someone");
    EXPECT_EQ(Form(0, "location"), "") << "nobody is to look up where the device is";
    EXPECT_EQ(Form(0, "metrics"), R"({"_os":"Linux", "_app_version":"1.0.0"})");
    EXPECT_EQ(Form(0, "begin_session"), "none");
    EXPECT_EQ(Form(0, "user_details"),
              R"({"custom":{"RUNS":{"$inc":3}, "SINCE":{"$setOnce":"today"}, "TOYS":{"$push":["bear", "duck"]}, "LANGUAGE":"de"}})");
    EXPECT_THAT(Form(0, "events"), testing::StartsWith(R"([{"key":"Play", "count":1, "timestamp":17156)"));
    EXPECT_THAT(Form(0, "events"), HasSubstr(R"("segmentation":{"age":"5", "who":"Zo\u00eb & Tom"}},)"));
    EXPECT_EQ(NumberOfFiles(), 0u);

    client->SetUser({{"LANGUAGE", "de"}});
    Run(20, 1);
    EXPECT_EQ(m_Bodies.size(), 1u) << "that is no news";
    // Both pairs are news now, AGE for being new and LANGUAGE for its other value.
    client->SetUser({{"LANGUAGE", "fr"}, {"AGE", "5"}});
    Run(20, 1);
    ASSERT_EQ(m_Bodies.size(), 2u);
    EXPECT_EQ(Form(1, "user_details"), R"({"custom":{"AGE":"5", "LANGUAGE":"fr"}})");
    EXPECT_EQ(Form(1, "metrics"), "none") << "once a run";
}

TEST_F(CollectorClientTest, ABusyServerGetsTheSameAgainEachTimeLater)
{
    const Ref<CollectorClient> client = Begin();
    client->LogEvent("Play", {});
    m_Status = 503;
    std::vector<double> times;
    // Steps of one second, noting the time whenever a new try was made. The pause doubles from 20
    // seconds up to 900, so the tries fall near seconds 10, 30, 70, 150, 310, 630, 1270, 2170,
    // 3070 and 3970: ten within 4000.
    for (int second = 0; second < 4000; ++second)
    {
        const std::size_t before = m_Addresses.size();
        Run(1, 1);
        if (m_Addresses.size() > before)
            times.push_back(World::Current().RealNow());
    }
    // Turns times into pauses. The first entry stays a time, which is why the checks begin at
    // index 1.
    std::adjacent_difference(times.begin(), times.end(), times.begin());
    ASSERT_EQ(times.size(), 10u);
    EXPECT_NEAR(times[1], 20, 2);
    EXPECT_NEAR(times[2], 40, 2);
    EXPECT_NEAR(times[8], 900, 2);
    m_Status = 200;
    // Longer than the longest pause, so the next try is sure to fall into it.
    Run(1000, 1);
    EXPECT_THAT(EventNames(), ElementsAre("Play"));
}

// Unlike a 503, a 400 isn't tried again: the batch is deleted at once and an error is logged,
// which the test takes out of the log itself.
TEST_F(CollectorClientTest, WhatTheServerRefusesGoes)
{
    const Ref<CollectorClient> client = Begin();
    client->LogEvent("Play", {});
    m_Status = 400;
    Run(15, 1);
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("refuses what it gets")));
    EXPECT_EQ(NumberOfFiles(), 0u);
}

TEST_F(CollectorClientTest, AnHourWithoutNetworkAndASuddenEndLoseNothing)
{
    Restart(false);
    Ref<CollectorClient> client = Begin();
    std::vector<std::string> logged;
    const auto log = [&](int count)
    {
        // Each event is followed by a frame of ten seconds, so 360 of them make the hour.
        for (int i = 0; i < count; ++i)
        {
            logged.push_back("E" + std::to_string(logged.size()));
            client->LogEvent(logged.back(), {});
            Run(1, 10);
        }
    };
    // A file holds 50 events, so 130 fill two and begin a third. The half line added to the last
    // one is what a sudden end leaves behind; it must cost neither the events before it nor those
    // of the next run.
    log(130);
    // In the middle of a line.
    AppendToFile(ListFiles(DataFolder() / "Telemetry").back(), R"({"key":"Half)");
    EXPECT_TRUE(m_Addresses.empty());
    EXPECT_EQ(NumberOfFiles(), 3u);
    Restart(false);
    client = Begin({.m_Address = "https://count.test", .m_AppKey = "key", .m_PlayerId = "another"});
    log(360);
    EXPECT_TRUE(m_Addresses.empty());
    Network::SetConnection(eNetwork::LOCAL);
    // At 50 to a batch the 490 events need at least ten requests, so a waiting batch must follow
    // soon after the one before. The comparison also checks their order across both runs.
    Run(40, 1);
    EXPECT_EQ(EventNames(), logged);
    EXPECT_EQ(Form(0, "device_id"), "someone") << "a batch belongs to the player that it was begun for";
    EXPECT_EQ(NumberOfFiles(), 0u);
}

TEST_F(CollectorClientTest, WithoutAnAddressNothingIsKeptOrSentAnyMore)
{
    Restart(false);
    Begin()->LogEvent("Play", {});
    EXPECT_EQ(NumberOfFiles(), 1u);
    Restart();
    // Starting without an address also deletes what the run before had kept.
    const Ref<CollectorClient> client = Begin({});
    client->LogEvent("Play", {});
    client->SetUser({{"AGE", "5"}});
    Run(60, 1);
    EXPECT_EQ(NumberOfFiles(), 0u);
    EXPECT_THAT(m_Addresses, ElementsAre());
}

TEST_F(CollectorClientTest, OfVeryManyTheOldestGo)
{
    Restart(false);
    const Ref<CollectorClient> client = Begin();
    // 5200 events make 104 batches, of which 100 are kept. The four oldest go, numbers 0 to 199,
    // and 5000 events remain up to "5199".
    for (int i = 0; i < 5200; ++i)
        client->LogEvent(std::to_string(i), {});
    EXPECT_EQ(NumberOfFiles(), 100u);
    Network::SetConnection(eNetwork::LOCAL);
    Run(300, 1);
    EXPECT_EQ(EventNames().size(), 5000u);
    EXPECT_EQ(EventNames().back(), "5199");
}

TEST_F(CollectorClientTest, ItTellsWhenTheGameIsPlayedOnlyIfAsked)
{
    // With m_IsCityWelcome the location field is left out altogether, hence "none"; otherwise it
    // is sent empty, as the first test shows.
    Begin({.m_Address = "https://count.test", .m_IsCityWelcome = true, .m_TracksSessions = true});
    Run(100, 1);
    // Pausing closes the session, here after the 100 seconds just played, and coming back opens
    // another. Each has a batch of its own.
    m_World->SetPaused(true);
    m_World->SetPaused(false);
    Run(40, 1);
    ASSERT_EQ(m_Bodies.size(), 3u);
    EXPECT_EQ(Form(0, "begin_session") + Form(0, "location"), "1none");
    EXPECT_EQ(Form(1, "end_session") + " " + Form(1, "session_duration"), "1 100");
    EXPECT_EQ(Form(2, "begin_session"), "1");
}

// Product analytics

class ProductAnalyticsTest : public CollectorTest
{
protected:
    // Without the braces, so that a test can add further fields; Start puts them around it.
    static constexpr const char* ON =
        R"("Enabled": true, "TelemetryEnabled": true, "ServerUrlOverride": "https://count.test", "ApiKey": "key")";

    // An empty document leaves the packaged one in place. One event is logged before Initialize,
    // to show that it is held back until somebody can take it.
    void Start(const std::string& document)
    {
        if (!document.empty())
            ReplaceResource("Configs/ProductAnalytics.json", "{" + document + "}");
        PemboTelemetry::LogEvent("BeforeTheStart");
        PemboTelemetry::Initialize();
        for (const char* const module : {"ProductAnalytics", "ABTest", "DataServerClient"})
            Load<ModuleInitializer>(std::string("Initialization/Modules/") + module)->Initialize();
    }
    // After a start, some play and a while.
    void Play(const std::string& document)
    {
        Start(document);
        PemboTelemetry::LogEvent("Play", {{"pemboID", PemboTelemetry::PLAYER}});
        PemboTelemetry::SetUserProperty("pembo_id", PemboTelemetry::PLAYER);
        // Also by the clock of the game, which never jumps.
        Run(60, 0.5f);
    }
};

TEST_F(ProductAnalyticsTest, AsPackagedNothingIsKeptAndNothingLeaves)
{
    // In turn: as packaged, without an address, with telemetry off, and switched off as a whole.
    const std::string off[] = {"", R"("Enabled": true, "TelemetryEnabled": true, "ApiKey": "key")",
                               R"("Enabled": true, "TelemetryEnabled": false, "ServerUrlOverride": "https://count.test")",
                               R"("Enabled": false, "TelemetryEnabled": true, "ServerUrlOverride": "https://count.test")"};
    for (const std::string& document : off)
    {
        Restart();
        Play(document);
        EXPECT_EQ(NumberOfFiles(), 0u) << document;
        EXPECT_THAT(m_Addresses, ElementsAre()) << document;
    }
}

TEST_F(ProductAnalyticsTest, AnOwnerHearsHowTheGameIsPlayed)
{
    SaveManager::PrewarmInstance();
    PersistentData::LoadData();
    Play(ON);
    ASSERT_GE(m_Bodies.size(), 1u);
    const std::vector<std::string> names = EventNames();
    // Exactly one of each: the early event must be neither lost nor reported a second time when
    // the service begins.
    for (const char* const name : {"FirstLaunch", "BeforeTheStart", "Play"})
        EXPECT_EQ(std::ranges::count(names, name), 1) << name;
    EXPECT_THAT(Form(0, "user_details"), HasSubstr(R"("INSTALL_DATE":{"$setOnce":"14/05/2024"})"));
    EXPECT_THAT(Form(0, "user_details"), HasSubstr(R"("TOTAL_NB_SESSIONS":{"$inc":1})"));
    EXPECT_THAT(Form(0, "user_details"), HasSubstr(R"("PLATFORM":"Google")"));
    // The placeholder PLAYER leaves as the same id that names the device, in events and in
    // properties alike.
    EXPECT_THAT(Form(0, "events"), HasSubstr("\"pemboID\":\"" + Form(0, "device_id")));
    EXPECT_THAT(Form(0, "user_details"), HasSubstr("\"PEMBO_ID\":\"" + Form(0, "device_id")));
    for (const std::string& body : m_Bodies)
        EXPECT_EQ(body.find(PersistentData::PrivateId()), body.npos) << "it opens the child's account";
}

TEST_F(ProductAnalyticsTest, AListChoosesEvents)
{
    // There is no restart between the calls, so each result also shows that the list of the
    // document before is no longer in force. An entry that is no text is skipped, and a list that
    // is no list hides nothing.
    const auto accepts = [](const std::string& document)
    {
        ProductAnalyticsWrapper::Configuration();
        const auto service = TelemetryServiceManager::GetService<ProductAnalyticsTelemetryService>();
        ProductAnalyticsWrapper::Configuration()->LoadFromJsonString(document);
        return std::string(service->CanLogEvent("A") ? "A" : "") + (service->CanLogEvent("B") ? "B" : "");
    };
    EXPECT_EQ(accepts(R"({"TelemetryWhitelist": ["A"]})"), "A");
    EXPECT_EQ(accepts(R"({"TelemetryBlacklist": ["A", 5]})"), "B");
    EXPECT_EQ(accepts(R"({"TelemetryBlacklist": "A"})"), "AB");
}

TEST_F(ProductAnalyticsTest, TheFirstDocumentThatSwitchesItOnCounts)
{
    Start(R"("Enabled": false)");
    EXPECT_FALSE(ProductAnalyticsWrapper::Initialized());
    const Ref<ProductAnalyticsConfiguration> configuration = ProductAnalyticsWrapper::Configuration();
    // This one starts the service, with "key". The document after it is also enabled, but its
    // "other" key no longer reaches the running client.
    configuration->LoadFromJsonString(std::string("{") + ON + R"(, "TrackingOptions": {"disableCity": false}})");
    configuration->LoadFromJsonString(R"({"Enabled": true, "ApiKey": "other"})");
    PemboTelemetry::LogEvent("Play");
    Run(60, 0.5f);
    ASSERT_GE(m_Bodies.size(), 1u);
    EXPECT_EQ(Form(0, "app_key") + " " + Form(0, "location"), "key none");
    EXPECT_FALSE(configuration->TrackingOptions().at("disableCity")) << "no document has said otherwise";
}

TEST_F(ProductAnalyticsTest, WhereTheLawAsksForItNobodyIsKnownAgain)
{
    // The country is saved before the restart, so that the new run finds it when it chooses the
    // id. Older bodies are cleared, which makes batch 0 the first of this run.
    const auto idFrom = [&](const char* country)
    {
        SaveManager::Instance()->Save(DataServerClientLocale::SaveManagerKeys::LAST_KNOWN_COUNTRY_CODE, country);
        Restart();
        m_Bodies.clear();
        Play(ON);
        return Form(0, "device_id");
    };
    // For FR two runs get different ids; for XX and US the id stays the same.
    EXPECT_NE(idFrom("FR"), idFrom("FR"));
    EXPECT_EQ(idFrom("XX"), idFrom("XX")) << "a plain server says nothing, and its owner decides";
    EXPECT_EQ(idFrom("US"), idFrom("US"));
    const std::string id = idFrom("US");
    // "key" is the ApiKey in ON. Whoever has it and the private id can work out the device id, but
    // the private id can't be read from the device id.
    EXPECT_EQ(id, ToHex(Sha256("key" + PersistentData::PrivateId()))) << "by which an owner finds it when parents ask him to";
}

TEST_F(CollectorClientTest, WhoeverAsksToWaitGetsItLaterAndTroubleIsForgotten)
{
    const Ref<CollectorClient> client = Begin();
    // None of these answers may cost the event. 300 seconds of trouble leave a long pause behind,
    // and 1000 more are enough to get past it.
    for (const int status : {429, 408, 503})
    {
        client->LogEvent("Play" + std::to_string(status), {});
        m_Status = status;
        Run(300, 1);
        m_Status = 200;
        Run(1000, 1);
    }
    EXPECT_THAT(EventNames(), ElementsAre("Play429", "Play408", "Play503"));
    client->LogEvent("Last", {});
    // The first try falls near second 10 and fails, the next comes some 20 seconds later, within
    // the 37 played here. Had the long pauses from before been kept, it would come too late.
    m_Status = 503;
    Run(12, 1);
    m_Status = 200;
    Run(25, 1);
    EXPECT_EQ(EventNames().back(), "Last") << "a new hiccup costs seconds, not minutes";
}
}
