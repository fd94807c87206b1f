/*
 * Puts questions to DataServerClient and checks what the asker hears, what is kept on the disk and
 * what the server gets to see. Ask returns at once with the document the device has, the batch
 * goes out some 20 frames later, and the answer comes in a callback that fills m_Errors and
 * m_Answers. Begin comes before the first Ask and, called again within a test, stands for another
 * start of the game. Some tests run a TestServer that can be slow or break off, others let
 * Http::AnswerWith reply in its place.
 */
#include "persistence/dataserver/DataServerClient.h"

#include "core/json/PemboJson.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/net/Uri.h"
#include "engine/resources/ResourceFolders.h"
#include "persistence/dataserver/DataServerClientInitializer.h"
#include "persistence/time/ValidatedTimeConfiguration.h"
#include "telemetry/ABTest.h"
#include "tests/engine/net/TestServer.h"
#include "tests/persistence/DataServerTest.h"

#include <gmock/gmock.h>

#include <future>
#include <mutex>

using testing::Contains;
using testing::Each;
using testing::HasSubstr;
using testing::StartsWith;

namespace game
{
namespace
{
using eRequestError = DataServerRequest::eRequestError;

// The list under "query" and "s" tells which keys this answer settles. A listed key without a
// usable document ends as INVALID, while a question that the answer doesn't list stays open, as
// with a bare "{}".
std::string Reply(std::vector<std::string> keys, Hashtable members)
{
    members["query"] = Hashtable{{"s", keys}};
    return PemboJson::toJson(members);
}
}

class DataServerClientTest : public DataServerTest
{
protected:
    // The packaged documents hold 1, and the servers below send 2 or more, so a number tells where
    // a document came from.
    DataServerClientTest()
    {
        BelieveServer("");
        ReplaceResource("Configs/Tray.json", R"({ "Toys": 1 })");
        ReplaceResource("Configs/Ads.json", R"({ "Ads": 1 })");
        GoOnline();
    }

    // An empty url means that there is no server. With areExperimentsKnown false, questions to a
    // server are held back until the test calls ABTest::Initialize itself.
    void Begin(const std::string& url, bool areExperimentsKnown = true)
    {
        if (areExperimentsKnown)
            ABTest::Initialize();
        DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), url, DataServerClient::eDataServerCallbackMode::Single);
    }
    // What the device has of it. Answers are noted down.
    JSONFile Ask(const std::string& key)
    {
        // The result is what the device has now, and the callback runs later, after this function
        // has returned. That is why the key is captured as a copy.
        return DataServerClient::GetJSONFileForKey(key,
                                                   [this, key](const DataServerRequest& request)
                                                   {
                                                       m_Errors.push_back(request.ErrorType());
                                                       m_Answers[key] = request.ProcessedJSONFile().ToJson();
                                                       // Without spaces the text can be compared with
                                                       // compact literals, however it was laid out. Spaces
                                                       // inside of values go as well, so expected texts
                                                       // can't have any.
                                                       std::erase(m_Answers[key], ' ');
                                                   });
    }
    // Sends the batch first.
    void WaitForAnswers(std::size_t count)
    {
        // One frame more than the 20 for which questions are gathered.
        Run(21);
        WaitUntil([&] { return m_Errors.size() >= count; });
        // Fails on one callback too many as well as on one too few. The count includes earlier
        // answers of the same test, unless m_Errors was cleared. A failure ends only this helper,
        // and the test goes on.
        ASSERT_EQ(m_Errors.size(), count);
    }

    // One entry for each callback in the order of arrival, successes included as OK, so its size
    // is the number of callbacks.
    std::vector<eRequestError> m_Errors;
    // Holds the latest answer for a key, and a later one replaces it.
    std::map<std::string, std::string> m_Answers;
};

TEST_F(DataServerClientTest, ASignedAnswerCountsAndIsKept)
{
    // The handler runs beside the test's own thread, so what it notes down needs a lock.
    std::mutex mutex;
    std::vector<std::string> queries;
    const std::string tray = SignedDocument(R"({":hash":"h1","Toys":2})");
    TestServer server(
        [&](TestCaller& caller)
        {
            // One connection can bring several requests; an empty text means that no more will
            // come.
            for (std::string request; !(request = caller.ReadRequest()).empty();)
            {
                const std::lock_guard lock(mutex);
                queries.push_back(request.substr(0, request.find(" HTTP")));
                // The client sends the hash of the document it has along with the key. A request
                // with h1 therefore gets ":hash:same" instead of the document.
                const bool isKnown = request.find("h1") != request.npos, isAsked = request.find("Tray") != request.npos;
                caller.Send(
                    AnswerWith(Reply(isAsked ? std::vector<std::string>{"Tray", "Ads"} : std::vector<std::string>(),
                                     {{"Tray", isKnown ? ":hash:same" : tray},
                                      {"Ads", SignedDocument(R"({":hash":"h2","Ads":2})")},
                                      {"IPLocationInfo", Hashtable{{"country_iso_code", "FR"}, {"subdivision_1_name", "../../Île"}}}})));
            }
        });
    Begin(server.Address("/"));
    // Nothing is kept yet, so the packaged 1 comes first, and the 2 of the server follows in the
    // callback.
    EXPECT_EQ(Ask("Tray").GetIntValue("Toys"), 1);
    Ask("Ads");
    WaitForAnswers(2);
    EXPECT_EQ(m_Answers["Tray"], R"({":hash":"h1","Toys":2})");
    // This rests on the FR in IPLocationInfo, since the answer has no ClientCountryCode.
    EXPECT_TRUE(DataServerClient::IsGdprComplianceRequired("Tray"));
    EXPECT_EQ(DataServerClient::ClientCountryCode(), "FR");
    // A name from outside never leads out of its folder.
    for (const auto& file : ListFiles(DataFolder(), "*.json"))
        EXPECT_TRUE(file.string().starts_with((DataFolder() / "DataServerClient/1.0.0").string())) << file;

    EXPECT_EQ(Ask("Tray").GetIntValue("Toys"), 2) << "the last answer is what the next start begins with";
    // The two answers from before still count, so the third is the one to the question just asked.
    WaitForAnswers(3);
    // The server said only ":hash:same" this time, yet the asker gets the whole document, taken
    // from what was kept.
    EXPECT_EQ(m_Answers["Tray"], R"({":hash":"h1","Toys":2})");
    // The game's own configurations ask too.
    EXPECT_THAT(queries, Each(StartsWith("GET /query?v=1.0.0&b=Pembo%20%26%20Co&a=Toys&p=GooglePlay&s=%5B%22")));
    EXPECT_THAT(queries, Contains(HasSubstr(PercentEncode(R"("Tray","Ads"])") + "&ab="))) << "both keys go out together";
    // The second question carries the hash of the kept document behind a colon.
    EXPECT_THAT(queries, Contains(HasSubstr(PercentEncode(R"("Tray:h1")"))));

    Begin(server.Address("/"));
    EXPECT_EQ(Ask("Tray").GetIntValue("Toys"), 2) << "another start of the same version keeps it";

    // Changed on the disk, it counts no more.
    const auto file = DataServerClient::Cache().GetFilePath("Tray");
    std::string altered = ReadFile(file);
    // The number changes from 2 to 9 and the length stays. Neither the 9 nor the 2 may come back
    // after this, only the packaged 1.
    altered.replace(altered.find("2}"), 1, "9");
    WriteFile(file, altered);
    EXPECT_EQ(Ask("Tray").GetIntValue("Toys"), 1);
    // Another version begins anew.
    AppFacts().m_Version = "1.1.0";
    Begin(server.Address("/"));
    // Files are kept in a folder named after the version, and the start of 1.1.0 leaves nothing of
    // 1.0.0 behind.
    EXPECT_TRUE(DataServerClient::Cache().GetAllFilePaths("Tray").empty());
    EXPECT_EQ(ListFiles(DataFolder(), "*.json").size(), 0u);
}

// Some take nothing but its answers.
TEST_F(DataServerClientTest, WithoutAnAddressThePackagedDocumentsAreTheAnswers)
{
    // With no connection and no address, answers can come only from the package.
    Network::SetConnection(eNetwork::NONE);
    Run(21);
    Begin("");
    Ask("Tray");
    Ask("Nothing");
    WaitForAnswers(2);
    EXPECT_EQ(m_Answers["Tray"], R"({"Toys":1})");
    // "Nothing" has no packaged document and still gets its callback, so that nobody waits
    // forever.
    EXPECT_EQ(m_Errors, (std::vector{eRequestError::OK, eRequestError::INVALID}));

    ReplaceResource("Configs/ValidatedTime.json", R"({ "RefreshInterval": 5 })");
    const auto settings = MakeAsset<ValidatedTimeConfiguration>();
    settings->Load();
    // The configuration counts as answered although there was no server, and its location says
    // "Local".
    EXPECT_TRUE(RunUntil([&] { return settings->DidReceiveServerResponse(); }));
    EXPECT_EQ(settings->Location(), "Local") << "reports would speak of a server";
}

TEST_F(DataServerClientTest, EachDocumentOfThePackageHasItsAnswer)
{
    // The experiments stay unknown here, which holds back only questions to a server, not answers
    // from the package.
    Begin("", false);
    std::size_t count = 0;
    for (const auto& file : ListFiles(ResourceFolders().front() / "Configs", "*.json"))
        if (file.parent_path().filename() == "Configs" && ++count)
            Ask(file.stem());
    // Without this, a wrong or empty folder would pass with no question asked at all.
    EXPECT_GT(count, 20u);
    WaitForAnswers(count);
    EXPECT_THAT(m_Errors, Each(eRequestError::OK));
    // An empty document is "{}", which has 2 characters.
    for (const auto& [key, answer] : m_Answers)
        EXPECT_GT(answer.size(), 2u) << key << ".json is empty, which counts as no document";
}

TEST_F(DataServerClientTest, WhatCannotBeTrustedOrReadChangesNothing)
{
    // The text is changed after it was signed, so the signature belongs to a 2 while the document
    // says 9.
    std::string forged = SignedDocument(R"({"Toys":2})");
    forged.replace(forged.find('2'), 1, "9");
    // Three kinds of failure, in this order: the document comes as text but its signature is
    // missing or doesn't fit, the key is settled without a document, or the reply as a whole can't
    // be used. The third text needs its length of 14 (2 for the braces, 1 for the zero, 11 for the
    // rest), or it would end at the zero. The order matters to the count of callbacks in the loop
    // below.
    const struct
    {
        std::string m_Answer;
        eRequestError m_Error;
    } cases[] = {
        {AnswerWith(Reply({"Tray"}, {{"Tray", forged}})), eRequestError::VERIFICATION_ERROR},
        {AnswerWith(Reply({"Tray"}, {{"Tray", R"({"Toys":9})"}})), eRequestError::VERIFICATION_ERROR},
        {AnswerWith(Reply({"Tray"}, {{"Tray", std::string("{}\0not base64!", 14)}})), eRequestError::VERIFICATION_ERROR},
        {AnswerWith(Reply({"Tray"}, {{"Tray", Hashtable{{"error", "no such key"}}}})), eRequestError::INVALID},
        {AnswerWith(Reply({"Tray"}, {{"Tray", 5}})), eRequestError::INVALID},
        {AnswerWith(Reply({"Tray"}, {})), eRequestError::INVALID},
        {AnswerWith("<html>Please log in</html>"), eRequestError::SERVER_ERROR},
        {AnswerWith(R"({"query": {"s": ["Tray"]}, "Tray": "{)"), eRequestError::SERVER_ERROR},
        {AnswerWith("{}", "500 Internal Server Error"), eRequestError::SERVER_ERROR},
        {"HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n{\"query\":", eRequestError::SERVER_ERROR},
        {"", eRequestError::SERVER_ERROR},
    };
    // The test moves it on while the server's handler reads it, hence atomic.
    std::atomic<std::size_t> current = 0;
    TestServer server(
        [&](TestCaller& caller)
        {
            // Others ask at the start, too. What they hear late would count for the next case.
            const bool isOurs = caller.ReadRequest().find("Tray") != std::string::npos;
            caller.Send(isOurs ? cases[current].m_Answer : AnswerWith("{}"));
        });
    Begin(server.Address("/"));
    for (current = 0; current < std::size(cases); ++current)
    {
        m_Errors.clear();
        m_Answers.clear();
        // One that failed with the whole query is still open, and goes out again when it is asked for.
        Ask("Tray");
        // Case 6 is the first to fail as a whole and leaves its question open. Cases 0 to 6 thus
        // bring one callback and cases 7 to 10 bring two, of which the last has the error of the
        // case itself.
        WaitForAnswers(1 + (current > 6));
        EXPECT_EQ(m_Errors.back(), cases[current].m_Error) << current;
        // A failed answer hands over an empty document, not the packaged one.
        EXPECT_EQ(m_Answers["Tray"], "{}") << current;
    }
    EXPECT_TRUE(DataServerClient::Cache().GetAllFilePaths("Tray").empty());
    // Three of the cases fail at the signature, but the message is logged a single time.
    EXPECT_THAT(TakeLogged(), testing::ElementsAre(HasSubstr("not signed with the key that this game knows"))) << "once";
}

TEST_F(DataServerClientTest, ASlowServerIsNotWaitedForAndStillHeard)
{
    // Declared before the server and so destroyed after it, as the handler still uses it while the
    // server ends.
    std::atomic<bool> isSlow = true;
    TestServer server(
        [&](TestCaller& caller)
        {
            caller.ReadRequest();
            // Blocks as long as the value is true. It takes both the change to false and
            // notify_all to let the handler go on.
            isSlow.wait(true);
            caller.Send(AnswerWith(Reply({"Tray"}, {{"Tray", SignedDocument(R"({"Toys":2})")}})));
        });
    Begin(server.Address("/"));
    Ask("Tray");
    // 20 frames until the question is sent, then 195 of the about 200 that an answer may take. The
    // next 10 go beyond that, and the asker hears UNKNOWN.
    Run(20 + 195);
    EXPECT_TRUE(m_Errors.empty());
    Run(10);
    EXPECT_EQ(m_Errors, std::vector{eRequestError::UNKNOWN});
    isSlow = false;
    isSlow.notify_all();
    // The question stayed open after its time was up, so the late answer is the second callback.
    WaitForAnswers(2);
    EXPECT_EQ(m_Answers["Tray"], R"({"Toys":2})");

    isSlow = true;
    Ask("Ads");
    Run(20 + 195);
    // The count is still the 2 from before, so "Ads" hasn't run out of time. Time left over from
    // "Tray" would have ended it by now.
    EXPECT_EQ(m_Errors.size(), 2u) << "after an answer it has its time again";
    isSlow = false;
    // The handler must get free, or it would still be waiting when the server is destroyed.
    isSlow.notify_all();
}

TEST_F(DataServerClientTest, AQueryFailsOnlyOnce)
{
    std::promise<void> end;
    std::shared_future<void> ended = end.get_future().share();
    std::atomic<bool> isOver = false;
    TestServer server(
        [&](TestCaller& caller)
        {
            caller.ReadRequest();
            // Holds the connection until the test is through with the timeout, then returns
            // without sending an answer.
            ended.wait();
            isOver = true;
        });
    Begin(server.Address("/"));
    Ask("Tray");
    Run(20 + 205);
    EXPECT_EQ(m_Errors, std::vector{eRequestError::UNKNOWN});
    end.set_value();
    EXPECT_TRUE(WaitUntil([&] { return isOver.load(); }));
    // Leaves time for the broken connection to be noticed. The question has failed by its timeout
    // already, and a second callback would make the count 2.
    WaitFor(100);
    EXPECT_EQ(m_Errors.size(), 1u);
}

TEST_F(DataServerClientTest, WhatAnAnswerLeavesOutCanBeAskedForAgain)
{
    std::string answer = "{}";
    // The answer is captured by reference, so the new text given to it below is what the next
    // request gets.
    Http::AnswerWith([&](const sHttpRequest&) { return sHttpAnswer{.m_Status = 200, .m_Body = answer}; });
    Begin("https://server.test/");
    Ask("Tray");
    Run(50);
    // "{}" lists no key as settled, so the question stays open, without a callback as yet.
    EXPECT_TRUE(m_Errors.empty());
    answer = Reply({"Tray"}, {{"Tray", SignedDocument(R"({"Toys":2})")}});
    Ask("Tray");
    Run(25);
    EXPECT_EQ(m_Answers["Tray"], R"({"Toys":2})");
}

TEST_F(DataServerClientTest, WhatIsStillCurrentIsKeptInAnotherCountryToo)
{
    // The third visit is the interesting one. Canada was left with h2 and 2, France then brought
    // h3 and 3, and back in Canada the current document is h3. If the query names h3, the server
    // answers only ":hash:same", and the 3 from France has to win over the older 2 from Canada.
    const struct
    {
        const char *m_Country, *m_Hash;
        int m_Toys;
    } visits[] = {{"CA", "h2", 2}, {"FR", "h3", 3}, {"CA", "h3", 3}};
    for (const auto& [country, hash, toys] : visits)
    {
        Http::AnswerWith(
            [country, hash, toys](const sHttpRequest& request)
            {
                const bool isKnown = request.m_Url.find(hash) != request.m_Url.npos;
                const std::string tray = SignedDocument(PemboJson::toJson(Hashtable{{":hash", hash}, {"Toys", toys}}));
                return sHttpAnswer{.m_Status = 200,
                                   .m_Body = Reply({"Tray"}, {{"ClientCountryCode", country}, {"Tray", isKnown ? ":hash:same" : tray}})};
            });
        Begin("https://server.test/");
        Ask("Tray");
        Run(25);
        // Reads what the answer to the first question has left on the device.
        EXPECT_EQ(Ask("Tray").GetIntValue("Toys"), toys) << country;
        // Lets the second question get its answer before the next round changes the country.
        Run(25);
    }
}

TEST_F(DataServerClientTest, WhatTheDeviceHasIsNotWrittenAgain)
{
    int toys = 2;
    Http::AnswerWith(
        [&](const sHttpRequest&)
        {
            return sHttpAnswer{.m_Status = 200,
                               .m_Body = Reply({"Tray"}, {{"Tray", SignedDocument(PemboJson::toJson(Hashtable{{"Toys", toys}}))}})};
        });
    Begin("https://server.test/");
    Ask("Tray");
    Run(25);
    const std::filesystem::path file = DataServerClient::Cache().GetFilePath("Tray");
    // Goes with the file when another is written in its place.
    std::filesystem::create_hard_link(file, DataFolder() / "link");
    // In the first round the server sends the same 2 again, the file isn't touched and keeps both
    // of its names. Then toys becomes 3, a new file takes the place of the old one and has a
    // single name, while "link" still holds the old content.
    for (const std::uintmax_t links : {2, 1})
    {
        Ask("Tray");
        Run(25);
        EXPECT_EQ(std::filesystem::hard_link_count(file), links);
        ++toys;
    }
}

TEST_F(DataServerClientTest, QuestionsWaitForTheInternetAndForExperiments)
{
    std::vector<std::string> queries;
    Http::AnswerWith(
        [&](const sHttpRequest& request)
        {
            queries.push_back(request.m_Url);
            return sHttpAnswer{.m_Status = 200, .m_Body = "{}"};
        });
    Begin("https://server.test/", false);
    // More keys than one query takes: they go out in three.
    for (int i = 0; i < 450; ++i)
        Ask("Key " + std::to_string(i));
    Ask("Key 7");
    // The second question for an open key is turned down at once, before any frame has run.
    EXPECT_EQ(m_Errors, std::vector{eRequestError::DUPLICATE});
    // Three times as long as a batch is gathered, so only the unknown experiments can be holding
    // the queries back.
    Run(60);
    EXPECT_TRUE(queries.empty());
    ABTest::Initialize();
    Run(22);
    ASSERT_EQ(queries.size(), 3u);
    EXPECT_NE(queries[0].find("&ab=%7B"), std::string::npos);
    // The space in "Key 449" is gone in the query.
    EXPECT_NE(queries[2].find("%22Key449%22"), std::string::npos) << queries[2];

    m_Errors.clear();
    Network::SetConnection(eNetwork::NONE);
    Run(25);
    Ask("Tray");
    Run(100);
    // The 450 keys are still open, since "{}" settled none of them, and "Tray" makes 451. The
    // second "Key 7" was never added.
    EXPECT_EQ(m_Errors.size(), 451u) << "all that is open failed once, and nothing is tried again by itself";
    EXPECT_EQ(m_Errors.back(), eRequestError::NO_INTERNET);
    EXPECT_EQ(queries.size(), 3u);
    // A local network counts as a connection. Its return alone sends the open questions again, in
    // three more queries, without another Ask.
    Network::SetConnection(eNetwork::LOCAL);
    Run(70);
    EXPECT_EQ(queries.size(), 6u);
}

TEST_F(DataServerClientTest, WithoutANameTheModuleDoesNotStart)
{
    // Only the brand is given here, and the initializer then leaves the module off with one
    // message.
    ReplaceResource("Initialization/Settings/DataServerClient.asset", R"({ "type": "DataServerClientSettings", "m_BrandName": "Pembo" })");
    const auto module = MakeAsset<DataServerClientInitializer>();
    module->Initialize();
    EXPECT_FALSE(module->IsInitialized());
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(DataServerClientTest, WhereTheEuropeanRulesHold)
{
    const struct
    {
        // A country that is empty or unknown, like XX, counts as one where the rules hold. Norway
        // (NO) doesn't, though it is in Europe, and French Guiana (GF) does, though it isn't.
        const char* m_Country;
        bool m_IsRequired;
    } cases[] = {{"", true}, {"XX", true}, {"US", false}, {"NO", false}, {"GF", true}, {"DE", true}};
    DataServerClientLocale locale;
    for (const auto& [country, isRequired] : cases)
    {
        // ":hash:same" brings no document, but the country of the answer counts all the same.
        Http::AnswerWith(
            [country = std::string(country)](const sHttpRequest&)
            { return sHttpAnswer{.m_Status = 200, .m_Body = Reply({"Tray"}, {{"ClientCountryCode", country}, {"Tray", ":hash:same"}})}; });
        Begin("https://server.test/");
        Ask("Tray");
        Run(25);
        EXPECT_EQ(DataServerClient::IsGdprComplianceRequired("Tray"), isRequired) << country;
    }
    // What was kept in France stays under its rules.
    locale.SetCountryCode("FR");
    DataServerClientCache(DataFolder() / "DataServerClient", locale).Write("Tray", "{}");
    // The device is in another country now, but the cache goes by the one under which the file was
    // written.
    locale.SetCountryCode("US");
    EXPECT_EQ(DataServerClientCache(DataFolder() / "DataServerClient", locale).GetUsedCountryCodes("Tray"), std::vector<std::string>{"FR"});
}
}
